import { Global } from '@/core/Global';
import type { SentIssue } from '@/core/server/lostAnswers';
import { deleteUnlessQueued } from '@/core/storage/queuedPhotos';
import { asList, type Id, type IssueRecord, type PhotoRecord } from '@/core/records';
import { readRecord, storeRecord } from '@/core/storage/store';
import { isWebAddress } from '@/core/helpers/webAddress';
import { fileName, photoAge } from '@/platform/fileNames';
import { findPhoto, photoNames } from '@/platform/photoFiles';
import { choicesOf, nothingChosen, type Choices } from './choices';

/** What the owner enters in the issue form. */
export interface Entered extends Choices {
  strComment: string;
  /** The photos in their order: those that the server holds have its address and an id. */
  arrayImage: PhotoRecord[];
  /** The server's photos that were removed. */
  arrayImage_RemoveID: Id[];
  /** What went out of it without an answer: the server may have the issue all the same. */
  unanswered?: SentIssue;
  /** The name of its draft, see below. It stays the same when the owner goes back for another location. */
  draft: string;
  /** When the form was begun. */
  begun: number;
}

/** How the form begins: empty, or as the issue is that is edited. */
export const enteredOf = (plan_id?: Id, issue?: IssueRecord): Entered => ({
  ...(issue ? choicesOf(issue) : nothingChosen),
  strComment: issue?.remarks ?? '',
  arrayImage: asList(issue?.first).filter(({ image }) => !!image),
  arrayImage_RemoveID: [],
  draft: [Global.USER_ID, issue ? `issue ${issue.id}` : `plan ${plan_id}`].join(' '),
  begun: Date.now(),
});

// --- Drafts ---

/**
 * A form that was neither submitted nor given up: the app was closed, or the session ended. What was
 * entered outlives both, and is offered to its user when the form is opened again.
 */
const draftsKey = 'ISSUE_DRAFTS';

const readDrafts = () => readRecord<Record<string, Entered>>(draftsKey) ?? {};

export const readDraft = (name: string): Entered | undefined => readDrafts()[name];

/** Whether a new issue of a unit was begun that neither went out nor was given up. */
export const hasDraft = (unit: Id): boolean => !!readDraft(enteredOf(unit).draft);

/** Tells a draft from all others, earlier ones of its name included. */
export const draftId = ({ draft, begun }: Entered): string => `${draft} ${begun}`;

export function keepDraft(entered: Entered): void {
  try {
    storeRecord(draftsKey, { ...readDrafts(), [entered.draft]: entered });
  } catch (error) {
    // The form itself still has everything.
    console.warn('The draft was not kept', error);
  }
}

export function dropDraft({ draft }: Entered): void {
  const { [draft]: dropped, ...others } = readDrafts();
  if (dropped) storeRecord(draftsKey, others);
}

/** The issue was sent or called off: nothing of the form stays on the phone. */
export function giveUp(entered: Entered): void {
  dropDraft(entered);
  void deletePhotos(entered.arrayImage);
}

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

/** Deletes the files of photos that are needed no more, unless they wait in the queue. */
export const deletePhotos = (photos: PhotoRecord[]): Promise<void> =>
  deleteUnlessQueued(photos.filter(isNew).map(({ image }) => image));

const longest = 90 * 24 * 60 * 60 * 1000;

/**
 * Deletes what has lain here for months and belongs to nothing: the app was closed before it could do so. What is
 * in a draft stays. A clock that was wrong when a photo was taken makes it old, even in the form that is open.
 */
export async function deleteForgottenPhotos(): Promise<void> {
  const drafted = new Set(
    Object.values(readDrafts()).flatMap(({ arrayImage }) => arrayImage.map(({ image }) => fileName(image))),
  );
  await deleteUnlessQueued((await photoNames()).filter((name) => photoAge(name) > longest && !drafted.has(name)));
}
