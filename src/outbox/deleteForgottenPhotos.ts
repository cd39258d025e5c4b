import { fileName, photoAge } from '@/platform/fileNames';
import { photoNames } from '@/platform/photoFiles';
import { photosOfForms } from '@/core/keptForms';
import { readDrafts } from './draftStore';
import { deleteUnlessQueued } from './issuePhotos';

const longest = 90 * 24 * 60 * 60 * 1000;

/**
 * Deletes what has lain here for months and belongs to nothing: the app was closed before it could do so. What a draft or
 * another form holds stays: a clock that was wrong makes a photo old that was just taken.
 */
export async function deleteForgottenPhotos(): Promise<void> {
  const inDrafts = Object.values(readDrafts()).flatMap(({ arrayImage }) => arrayImage.map(({ image }) => image));
  const drafted = new Set([...inDrafts, ...photosOfForms()].map(fileName));
  await deleteUnlessQueued((await photoNames()).filter((name) => photoAge(name) > longest && !drafted.has(name)));
}
