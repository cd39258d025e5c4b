import { safeFileName } from './fileNames';
import { send } from './http.web';

/** The browser saves documents into its own downloads. */

export const mayDownload = async (_question: { title: string; message: string }): Promise<boolean> => true;

export async function downloadPdf(address: string, name: string): Promise<void> {
  saveAs(await fetchPdf(address, name), `${safeFileName(name)}.pdf`);
}

export async function fetchPdf(address: string, _name: string): Promise<string> {
  const reply = await send(address, {});
  if (!reply.ok) throw new Error(`The document was not there (${reply.status})`);
  return URL.createObjectURL(await reply.blob());
}

export function saveAs(uri: string, name: string): void {
  Object.assign(document.createElement('a'), { href: uri, download: name }).click();
  // The browser needs the file until it has begun to save it.
  setTimeout(() => URL.revokeObjectURL(uri), 10_000);
}
