import { deleteFile, fileNames, readFile, writeFile } from './browserFiles.web';
import { send } from './http.web';

export async function cachePicture(url: string): Promise<void> {
  const reply = await send(url, { cache: 'no-store' });
  if (!reply.ok) throw new Error(`The picture was not there (${reply.status})`);
  await writeFile('pictures', url, await reply.blob());
}

export const cachedPicture = (url: string): Promise<string | undefined> => readFile('pictures', url);

export const forgetPicture = (url: string): Promise<void> => deleteFile('pictures', url);

export async function forgetAllPictures(): Promise<void> {
  await Promise.all((await fileNames('pictures')).map((url) => forgetPicture(url)));
}
