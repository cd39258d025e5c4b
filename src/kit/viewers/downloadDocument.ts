import { downloadPdf, fetchPdf, mayDownload } from '@/platform/pdfFiles';
import { share } from '@/platform/sharing';
import { appDialogs, Left } from '@/core/dialogs';
import { asText, trimText } from '@/core/helpers/text';
import { isWebAddress } from '@/core/helpers/webAddress';
import { isIOS } from '@/core/phone/phone';
import type { Screen } from '@/core/Screen';

/** What the download button beside a document does, in whatever screen shows it. */

export interface PdfFile {
  url: string;
  /** The saved copy is called so. */
  name: string;
}

/** iOS offers the document to other apps; Android saves it among the phone's downloads. */
export async function openOptions(screen: Screen, { url, name }: PdfFile): Promise<void> {
  // A receipt's number may come as one.
  const file = { url: trimText(url), name: asText(name) };
  try {
    // Android's download manager ends the whole app over any other, also over one with a blank before it.
    if (!isWebAddress(file.url)) throw new Error('This is no web address');
    await (isIOS() ? sharePDF(screen, file) : downloadPDF(screen, file));
  } catch (error) {
    if (error instanceof Left) throw error;
    console.warn('The document could not be saved', error);
    if (!screen.gone) screen.alertDialog('Alert', 'The document could not be downloaded. Please try again.');
  }
}

async function sharePDF(screen: Screen, { url, name }: PdfFile): Promise<void> {
  const uri = await screen.readFirst(() => fetchPdf(url, name));
  await share({ uri, type: 'application/pdf', title: name });
}

async function downloadPDF(screen: Screen, { url, name }: PdfFile): Promise<void> {
  const question = {
    title: 'Storage Permission Required',
    message: 'App needs access to your storage to download Photos',
  };
  if (!(await mayDownload(question))) return appDialogs.alertDialog('', 'Storage Permission Not Granted');
  // Only addresses that end as a PDF do are downloaded.
  if (getExtention(url) !== 'pdf') return screen.alertDialog('Alert', "This document can't be downloaded. You can read it here.");
  await downloadPdf(url, name);
  appDialogs.alertDialog('', 'File Downloaded Successfully.');
}

/** The text after the last dot of an address, or nothing without a dot. */
const getExtention = (address: string): string | undefined => /\.([^.]*)$/.exec(address)?.[1];
