import { File, Paths } from 'expo-file-system';
import { encodeAddress, newPhotoName, toUri } from './fileNames';

/** A file inside a multipart form. One that lies on the server is fetched first, and sent again whole. */
export interface FilePart {
  uri: string;
  type: string;
  name: string;
}

/** Sends a request. The browser's stand-in can cut the line for tests. */
export const send = (address: string, options: RequestInit): Promise<Response> => fetch(address, options);

/**
 * Puts a file into a form and tells its size in bytes. The phone's fetch asks each part of a form for its
 * bytes; a bare reference to a file would fail.
 */
export async function appendFile(form: FormData, field: string, { uri, type, name }: FilePart): Promise<number> {
  const fetched = () => downloadFile(uri, new File(Paths.cache, newPhotoName('part')));
  const file = new File(/^https?:/i.test(uri) ? await fetched() : toUri(uri));
  form.append(field, { type, name, bytes: () => file.bytes() } as unknown as Blob);
  return file.size ?? 0;
}

/**
 * Downloads a file. It takes its place once it is whole: Android leaves a part when the line breaks. Each download has a part
 * of its own, as two may fetch the same file, where the system clears away what an ended app leaves.
 */
export async function downloadFile(address: string, target: File): Promise<string> {
  const part = new File(Paths.cache, newPhotoName('part'));
  // While Android fetches a file that can't be called off, every request of the app waits, a call for help too.
  const { signal } = new AbortController();
  try {
    await File.downloadFileAsync(encodeAddress(address), part, { signal });
  } catch (error) {
    if (part.exists) part.delete();
    throw error;
  }
  await part.move(target, { overwrite: true });
  return target.uri;
}
