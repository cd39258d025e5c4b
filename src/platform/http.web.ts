import { photoAt } from './photoFiles.web';
import { connectionIsCut } from './reachability.web';
import type { FilePart } from './http';

export type { FilePart };

export const send = (address: string, options: RequestInit): Promise<Response> =>
  connectionIsCut() ? Promise.reject(new TypeError('Network request failed')) : fetch(address, options);

export async function appendFile(form: FormData, field: string, file: FilePart): Promise<number> {
  const content = photoAt(file.uri) ?? (await fetchFile(file.uri));
  form.append(field, new Blob([content], { type: file.type }), file.name);
  return content.size;
}

async function fetchFile(uri: string): Promise<Blob> {
  const reply = await send(uri, {});
  if (!reply.ok) throw new Error(`The file was not there (${reply.status})`);
  return reply.blob();
}
