import React from 'react';
import { ActivityIndicator } from 'react-native';
import Pdf from 'react-native-pdf';
import { encodeAddress } from '@/platform/fileNames';
import { isWebAddress } from '@/core/helpers/webAddress';
import { NotLoaded } from './NotLoaded';
import { brandColours } from './theme';

export interface PdfProps {
  /** What is no web address leaves it blank. */
  uri: string;
  /** The user's own file, which lies on the phone. */
  own?: boolean;
  /** The document changes under its address: the phone keeps no copy for the next look. */
  changes?: boolean;
}

/** The pages of a document. */
export class PdfView extends React.Component<PdfProps, { failed?: string; again?: true }> {
  state: { failed?: string; again?: true } = {};

  private noteFailure = (error: object) => {
    console.warn('The document could not be shown', error);
    this.setState({ failed: this.props.uri });
  };

  render() {
    const { uri, own, changes } = this.props;
    if (!own && !isWebAddress(uri)) return null;
    const { failed, again } = this.state;
    if (failed === uri)
      return (
        <NotLoaded text="The document could not be shown." onRetry={() => this.setState({ failed: undefined, again: true })} />
      );
    return (
      <Pdf
        // What couldn't be shown may be the phone's copy: the next try fetches it anew.
        source={{ uri: own ? uri : encodeAddress(uri), cache: !changes && !again }}
        trustAllCerts={false}
        onError={this.noteFailure}
        renderActivityIndicator={() => <ActivityIndicator size="large" color={brandColours().accent} />}
        style={{ flex: 1 }}
      />
    );
  }
}
