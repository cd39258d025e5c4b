import React from 'react';
import { Page } from '@/core/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { openOptions } from '@/core/viewers/documents';
import { PdfView } from '@/platform/PdfView';

interface Params {
  pdfLink: string;
  /** Of the bill or payment; the saved copy is called so. */
  reference_num: string;
}

/** An invoice or a receipt over the whole screen, to read and to take along. */
export class ViewInvoiceScreen extends Screen<Params, ScreenState> {
  protected pageName = 'Payment Details';
  state: ScreenState = {};

  private download = () =>
    this.oneAtATime(() => openOptions(this, { url: this.params.pdfLink ?? '', name: this.params.reference_num ?? '' }));

  render() {
    const { pdfLink = '', reference_num = '' } = this.params;
    return (
      <Page
        title={`#${reference_num}`}
        left="back"
        onLeft={this.back}
        right={{ icon: 'download', label: 'Download', onPress: this.download }}
        loading={this.state.bln_Loading}
      >
        <PdfView uri={pdfLink} />
      </Page>
    );
  }
}
