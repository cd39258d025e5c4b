import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { safeFileName } from './fileNames';
import { saveAs } from './files.web';
import type { Shared } from './sharing';

/** The browser saves the file in place of sharing it. A test looks at the rest in `phone.shareSheet`. */
export const shareSheet: { last?: Shared } = {};

export async function share(shared: Shared): Promise<void> {
  shareSheet.last = shared;
  saveAs(shared.uri, `${safeFileName(shared.title)}.${shared.type.split('/')[1]}`);
}

export const takePicture = (view: RefObject<View | null>, _name: string): Promise<string> =>
  captureRef(view, { format: 'png', result: 'data-uri' });
