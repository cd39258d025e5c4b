import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { Directory, File, Paths } from 'expo-file-system';
import { downloadFile } from './http';

/** Web pictures that were fetched for good, so that they show without a connection. */

const folder = () => new Directory(Paths.document, 'pictures');
const fileOf = (url: string) => new File(folder(), bytesToHex(sha256(utf8ToBytes(url))));

/** Fetches a picture and keeps it in place of an earlier copy, which stays when this fails. */
export async function cachePicture(url: string): Promise<void> {
  folder().create({ intermediates: true, idempotent: true });
  await downloadFile(url, fileOf(url));
}

/** The local copy of a picture, if it was kept. */
export async function cachedPicture(url: string): Promise<string | undefined> {
  const file = fileOf(url);
  return file.exists ? file.uri : undefined;
}

export async function forgetPicture(url: string): Promise<void> {
  const file = fileOf(url);
  if (file.exists) file.delete();
}

export async function forgetAllPictures(): Promise<void> {
  if (folder().exists) folder().delete();
}
