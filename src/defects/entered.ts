import { Global } from '@/core/Global';
import { pendingRows } from '@/core/storage/queue';
import { asList, type Id, type IssueRecord, type PhotoRecord } from '@/core/records';
import { readRecord, storeRecord } from '@/core/storage/store';
import { isWebAddress } from '@/core/helpers/webAddress';
import { fileName } from '@/platform/fileNames';
import { findPhoto, removePhoto } from '@/platform/photoFiles';
import { choicesOf, nothingChosen, type Choices } from './choices';

/** What the owner enters in the issue form. */
export interface Entered extends Choices {
  strComment: string;
  /** The photos in their order: those that the server holds have its address and an id. */
  arrayImage: PhotoRecord[];
  /** The server's photos that were removed. */
  arrayImage_RemoveID: Id[];
}

/** How the form begins: empty, or as the issue is that is edited. */
export const enteredOf = (issue?: IssueRecord): Entered => ({
  ...(issue ? choicesOf(issue) : nothingChosen),
  strComment: issue?.remarks ?? '',
  arrayImage: asList(issue?.first).filter(({ image }) => !!image),
  arrayImage_RemoveID: [],
});

// --- Photos ---

/** A photo that only this phone has. */
export const isNew = ({ image }: PhotoRecord): boolean => !isWebAddress(image);

/** The photos where they lie now; those whose files are gone are left out. */
export async function findPhotos(photos: PhotoRecord[]): Promise<PhotoRecord[]> {
  const found = photos.map(async (photo) => {
    const image = isNew(photo) ? await findPhoto(photo.image) : photo.image;
    return image ? [{ ...photo, image }] : [];
  });
  return (await Promise.all(found)).flat();
}

/** Deletes the files of photos that the form needs no more, unless they wait in the queue. */
export async function deletePhotos(photos: PhotoRecord[]): Promise<void> {
  try {
    const queued = new Set((await pendingRows()).flatMap((row) => row.photos.map(fileName)));
    for (const { image } of photos.filter(isNew)) if (!queued.has(fileName(image))) await removePhoto(image);
  } catch (error) {
    console.warn('Photos were not deleted', error);
  }
}

// --- Drafts ---

/**
 * A form that was neither submitted nor given up: the app was closed, or the session ended. What was
 * entered outlives both, and is offered to its user when the form is opened again.
 */
const draftsKey = 'ISSUE_DRAFTS';

const readDrafts = () => readRecord<Record<string, Entered>>(draftsKey) ?? {};

/** Tells drafts apart: by user, and by the issue that is edited or the plan that gets a new one. */
export const draftName = (plan_id?: Id, issue?: IssueRecord): string =>
  [Global.USER_ID, issue ? `issue ${issue.id}` : `plan ${plan_id}`].join(' ');

export const readDraft = (name: string): Entered | undefined => readDrafts()[name];

export function keepDraft(name: string, entered: Entered): void {
  try {
    storeRecord(draftsKey, { ...readDrafts(), [name]: entered });
  } catch (error) {
    // The form itself still has everything.
    console.warn('The draft was not kept', error);
  }
}

export function dropDraft(name: string): void {
  const { [name]: dropped, ...others } = readDrafts();
  if (dropped) storeRecord(draftsKey, others);
}
