import { fileName } from '@/platform/fileNames';
import { findPhoto, removePhoto } from '@/platform/photoFiles';
import { isWebAddress } from '@/core/helpers/webAddress';
import { asList, type PhotoRecord } from '@/core/records';
import { inDatabase } from '@/core/storage/database';
import { photosOf, type Images, type QueuedRow } from './queue';
import type { OfflineQueueRow } from '@/core/storage/tables';

/**
 * The photos that wait on this phone until the server has them. `takePhoto` has shrunk them to the size that
 * `Global.UPLOADIMAGE_SIZE` allows.
 */

/** An issue has no more. */
export const mostPhotos = 3;

/** A photo that there is. Servers send records without one. */
export type Photo = PhotoRecord & { image: string };

export const photosIn = (records: PhotoRecord[] | undefined): Photo[] =>
  asList(records).filter((photo): photo is Photo => !!photo.image);

/** A photo that only this phone has. */
export const isOnPhone = ({ image }: PhotoRecord): boolean => !isWebAddress(image);

/** The photos where they lie now; those whose files are gone are left out. */
export async function findPhotos(photos: Photo[]): Promise<Photo[]> {
  const found = photos.map(async (photo) => {
    const image = isOnPhone(photo) ? await findPhoto(photo.image) : photo.image;
    return image ? [{ ...photo, image }] : [];
  });
  return (await Promise.all(found)).flat();
}

/** The photos that the server doesn't have yet. */
export const newPhotos = ({ change, photos }: Pick<QueuedRow, 'change' | 'photos'>): string[] =>
  change ? (change.image_add ?? []) : photos;

/**
 * The photos that go out with an issue, where they lie now. Those whose files are gone are left out: what is left of a
 * defect is still worth sending.
 */
export async function findNewPhotos(issue: Pick<QueuedRow, 'change' | 'photos'>): Promise<string[]> {
  const found = await Promise.all(newPhotos(issue).map(findPhoto));
  return found.filter((uri) => uri !== undefined);
}

/** Deletes the files of photos that are needed no more, unless they wait in the queue. */
export const deletePhotos = (photos: Photo[]): Promise<void> =>
  deleteUnlessQueued(photos.filter(isOnPhone).map(({ image }) => image));

/** Deletes photos that the app needs no more. Those that still wait for the server stay, whoever queued them. */
export async function deleteUnlessQueued(photos: string[]): Promise<void> {
  if (!photos.length) return;
  try {
    const rows = await inDatabase((db) =>
      db.all<Pick<OfflineQueueRow, 'image'>>('SELECT image FROM offline WHERE server_id <> 1'),
    );
    const queued = new Set(rows.flatMap(({ image }) => photosOf(JSON.parse(image ?? '[]') as Images)).map(fileName));
    for (const name of photos.map(fileName)) if (!queued.has(name)) await removePhoto(name);
  } catch (error) {
    console.warn('Photos were not deleted', error);
  }
}
