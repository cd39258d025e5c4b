import { File, Paths } from 'expo-file-system';
import type { RefObject } from 'react';
import type { View } from 'react-native';
import Share from 'react-native-share';
import { captureRef, releaseCapture } from 'react-native-view-shot';
import { safeFileName, toUri } from './fileNames';

/** What leaves the app by the phone's share sheet. */

export interface Shared {
  /** A local file. */
  uri: string;
  type: 'image/png' | 'application/pdf';
  title: string;
  /** Goes along where the chosen app takes a text. */
  message?: string;
}

/** Done when the sheet has closed, whether or not the user chose an app. */
export async function share({ uri, title, ...rest }: Shared): Promise<void> {
  await Share.open({ url: uri, title, subject: title, failOnCancel: false, ...rest });
}

/** Makes a picture of what a view shows. Android finds only a view with `collapsable={false}`. */
export async function takePicture(view: RefObject<View | null>, name: string): Promise<string> {
  const capture = await captureRef(view, { format: 'png' });
  // Other apps may read what lies in this folder, and they show its name.
  const file = new File(Paths.cache, `${safeFileName(name)}.png`);
  if (file.exists) file.delete();
  await new File(toUri(capture)).copy(file);
  releaseCapture(capture);
  return file.uri;
}
