import type { RefObject } from 'react';
import type { View } from 'react-native';
import { safeFileName } from './fileNames';
import { saveAs } from './pdfFiles.web';
import type { Shared } from './sharing';

/** The browser saves the file in place of sharing it. A test looks at the rest in `phone.shareSheet`. */
export const shareSheet: { last?: Shared } = {};

export async function share(shared: Shared): Promise<void> {
  shareSheet.last = shared;
  saveAs(shared.uri, `${safeFileName(shared.title)}.${shared.type.split('/')[1]}`);
}

/** What draws it is large: the page loads it with the first picture. */
export async function takePicture(view: RefObject<View | null>, _name: string): Promise<string> {
  const { captureRef } = await import('react-native-view-shot');
  return captureRef(view, { format: 'png', result: 'data-uri' });
}
