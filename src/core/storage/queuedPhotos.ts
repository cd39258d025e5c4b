import { fileName } from '@/platform/fileNames';
import { removePhoto } from '@/platform/photoFiles';
import type { OfflineQueueRow } from '../records';
import { inDatabase } from './database';
import { photosOf, type Images } from './queue';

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
