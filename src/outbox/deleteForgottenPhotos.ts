import { fileName, photoAge } from '@/platform/fileNames';
import { photoNames } from '@/platform/photoFiles';
import { photosOfForms } from '@/core/keptForms';
import { readDrafts } from './draftStore';
import { deleteUnlessQueued } from './issuePhotos';

const longest = 90 * 24 * 60 * 60 * 1000;

/**
 * Deletes what has lain here for months and belongs to nothing: the app was closed before it could do so. What is
 * in a draft or another open form stays. A clock that was wrong when a photo was taken makes it old, even in the form that is open.
 */
export async function deleteForgottenPhotos(): Promise<void> {
  const inDrafts = Object.values(readDrafts()).flatMap(({ arrayImage }) => arrayImage.map(({ image }) => image));
  const drafted = new Set([...inDrafts, ...photosOfForms()].map(fileName));
  await deleteUnlessQueued((await photoNames()).filter((name) => photoAge(name) > longest && !drafted.has(name)));
}
