import React from 'react';
import { downloadPdf, fetchPdf, mayDownload, shareFile } from '@/platform/files';
import { PdfView } from '@/platform/PdfView';
import { alertDialog } from '../dialogs/alerts';
import { Page } from '../kit';
import { isIOS } from '../phone/phone';
import { Screen, type ScreenState } from '../Screen';
import { isWebAddress } from '../helpers/webAddress';

interface Params {
  /** The document's title, and the name of the saved copy. */
  name: string;
  url: string;
}

interface State extends ScreenState {
  strTitle: string;
  strUrl: string;
}

/** The text after the last dot of an address, or nothing without a dot. */
export function getExtention(address: string): string | undefined {
  return /\.([^.]*)$/.exec(address)?.[1];
}

/** Leaves what the server has already encoded as it is. */
const encoded = (address: string) => encodeURI(address).replace(/%25([\da-f]{2})/gi, '%$1');

/** A document from the web, to read and to take along. */
export class PDF_Reader extends Screen<Params, State> {
  protected pageName = ['PDF READER', this.params.name || this.params.url || ''] as [string, string];
  state: State = { strTitle: this.params.name ?? '', strUrl: this.params.url ?? '' };

  openOptions = () => (isIOS() ? this.fetchAndShare() : this.downloadPDF());

  private async fetchAndShare() {
    const { strTitle, strUrl } = this.state;
    if (!isWebAddress(strUrl)) {
      console.warn('Invalid or missing URL:', this.state.strUrl);
      return;
    }
    const endOverlay = this.showOverlay();
    try {
      const path = await fetchPdf(encoded(strUrl), strTitle).finally(endOverlay);
      await this.sharePDF(path);
    } catch (error) {
      this.tellFailure(error);
    }
  }

  sharePDF = (path: string) => shareFile(path, this.state.strTitle);

  async downloadPDF() {
    const question = {
      title: 'Storage Permission Required',
      message: 'App needs access to your storage to download Photos',
    };
    try {
      if (await mayDownload(question)) await this.downloadPdfLink(this.state.strUrl);
      else alertDialog('', 'Storage Permission Not Granted');
    } catch (error) {
      this.tellFailure(error);
    }
  }

  /** Only addresses that end as a PDF do are downloaded. */
  async downloadPdfLink(address: string) {
    if (getExtention(address) !== 'pdf') return;
    await downloadPdf(address, this.state.strTitle);
    alertDialog('', 'File Downloaded Successfully.');
  }

  private tellFailure(error: unknown) {
    console.warn('The document could not be saved', error);
    if (!this.gone) alertDialog('Alert', 'The document could not be downloaded. Please try again.');
  }

  render() {
    const { strTitle, strUrl, bln_Loading } = this.state;
    return (
      <Page
        title={strTitle}
        left="back"
        onLeft={this.back}
        right={{ icon: 'download', label: 'Download', onPress: () => void this.openOptions() }}
        loading={bln_Loading}
        loadingMessage="Loading"
      >
        <PdfView uri={strUrl} />
      </Page>
    );
  }
}
