import { deleteFile, fileNames, readFile, writeFile } from './browserFiles.web';
import { fileName, newPhotoName } from './fileNames';

/** The browser keeps the photos in its database. Their addresses change with each visit, their names stay. */

export async function keepPhoto(uri: string): Promise<string> {
  const kept = await findPhoto(uri);
  if (kept) return kept;
  const content = await (await fetch(uri)).blob();
  const ending = content.type === 'image/png' ? 'png' : 'jpg';
  const name = newPhotoName(ending);
  await writeFile('photos', name, content);
  return (await readFile('photos', name)) ?? name;
}

export async function findPhoto(pathOrName: string): Promise<string | undefined> {
  return readFile('photos', fileName(pathOrName));
}

export const photoNames = (): Promise<string[]> => fileNames('photos');

export async function removePhoto(pathOrName: string): Promise<void> {
  await deleteFile('photos', fileName(pathOrName));
}
