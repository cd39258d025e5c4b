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

/** Downloads a file. It takes its place once it is whole: Android leaves a part there when the line breaks. */
export async function downloadFile(address: string, target: File): Promise<string> {
  const part = new File(`${target.uri}.part`);
  await File.downloadFileAsync(encodeAddress(address), part, { idempotent: true });
  await part.move(target, { overwrite: true });
  return target.uri;
}
