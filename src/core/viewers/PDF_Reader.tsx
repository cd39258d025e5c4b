import React from 'react';
import { PdfView } from '@/platform/PdfView';
import { Page } from '../kit';
import { Screen, type ScreenState } from '../Screen';
import { openOptions } from './documents';

interface Params {
  /** The document's title, and the name of the saved copy. */
  name: string;
  url: string;
}

/** A document from the web, to read and to take along. */
export class PDF_Reader extends Screen<Params, ScreenState> {
  protected pageName = ['PDF READER', this.params.name || this.params.url || ''] as [string, string];
  state: ScreenState = {};

  private download = () => this.oneAtATime(() => openOptions(this, { url: this.params.url ?? '', name: this.params.name ?? '' }));

  render() {
    const { name, url = '' } = this.params;
    return (
      <Page
        title={name}
        left="back"
        onLeft={this.back}
        right={{ icon: 'download', label: 'Download', onPress: this.download }}
        loading={this.state.bln_Loading}
        loadingMessage="Loading"
      >
        <PdfView uri={url} />
      </Page>
    );
  }
}
