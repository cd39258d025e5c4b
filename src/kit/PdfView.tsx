import React from 'react';
import { ActivityIndicator } from 'react-native';
import Pdf from 'react-native-pdf';
import { isWebAddress } from '@/core/helpers/webAddress';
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
export class PdfView extends React.Component<PdfProps> {
  render() {
    const { uri, own, changes } = this.props;
    if (!own && !isWebAddress(uri)) return null;
    return (
      <Pdf
        source={{ uri, cache: !changes }}
        trustAllCerts={false}
        renderActivityIndicator={() => <ActivityIndicator size="large" color={brandColours().accent} />}
        style={{ flex: 1 }}
      />
    );
  }
}
