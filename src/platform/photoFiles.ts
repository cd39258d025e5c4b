import { Directory, File, Paths } from 'expo-file-system';
import { fileName, newPhotoName, toUri } from './fileNames';

/**
 * The photos that wait to be sent. They lie in a folder of the app's own that no clean-up empties.
 * An update of the app may move that folder, so a photo is always found again by its name.
 */
const folder = () => new Directory(Paths.document, 'LUMO');

/** Copies a photo into the folder and tells where it lies there. One of the folder stays where it is. */
export async function keepPhoto(uri: string): Promise<string> {
  const kept = await findPhoto(uri);
  if (kept) return kept;
  folder().create({ intermediates: true, idempotent: true });
  const ending = /\.(\w+)$/.exec(uri)?.[1] ?? 'jpg';
  const target = new File(folder(), newPhotoName(ending));
  await new File(toUri(uri)).copy(target);
  return target.uri;
}

/** Where a photo of the folder lies now, whatever path was stored for it. */
export async function findPhoto(pathOrName: string): Promise<string | undefined> {
  const name = fileName(pathOrName);
  if (!name) return undefined;
  const file = new File(folder(), name);
  return file.exists ? file.uri : undefined;
}

/**
 * Phones hand the app a whole copy of each photo, some 4 MB, and leave it in its cache. The user's own stays where it is.
 * The others beside it are those of an app that Android has closed for the camera.
 */
export function removePicked(uri: string, which: 'it' | 'others' = 'it'): void {
  if (!uri.startsWith(Paths.cache.uri)) return;
  try {
    for (const copy of new File(uri).parentDirectory.list())
      if ((copy.name === fileName(uri)) === (which === 'it')) copy.delete();
  } catch (error) {
    console.warn('A copy of a photo stays in the cache', error);
  }
}

export async function photoNames(): Promise<string[]> {
  return folder().exists
    ? folder()
        .list()
        .map(({ name }) => name)
    : [];
}

export async function removePhoto(pathOrName: string): Promise<void> {
  const found = await findPhoto(pathOrName);
  if (found) new File(found).delete();
}
