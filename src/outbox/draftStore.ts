import { Global } from '@/core/Global';
import type { Id, IssueRecord } from '@/core/records';
import { readRecord, removeData, storeRecord } from '@/core/storage/store';
import type { Try } from './lostAnswers';
import { deletePhotos, type Photo } from './issuePhotos';

/**
 * What the defect is: a category, one of its types, one of the type's issues. Each is an id as text with
 * its name; the empty text stands for nothing chosen. A choice clears those below it.
 */
export interface Choices {
  strCategory: string;
  strCategoryDisplay: string;
  strType: string;
  strTypeDisplay: string;
  strIssue: string;
  strIssueDisplay: string;
}

/** Where the defect is. */
export interface Spot {
  location_id: Id;
  location_name: string;
  /** The pin in plan pixels. */
  position_x: string;
  position_y: string;
  /** How the plan showed the location: on one that was drawn anew the pin means nothing. */
  drawn?: string;
}

/** What the owner enters in the issue form. */
export interface EnteredIssue extends Choices {
  /** Missing in what an earlier version of the app has kept. */
  spot?: Spot;
  strComment: string;
  /** The photos in their order: those that the server holds have its address and an id. */
  arrayImage: Photo[];
  /** The server's photos that were removed. */
  arrayImage_RemoveID: Id[];
  /** What went out of it without an answer: the server may have the issue all the same. */
  unanswered?: Try;
  /** The name of its draft, see below. It stays the same when the owner goes back for another location. */
  draft: string;
  /** When the form was begun. */
  begun: number;
}

/**
 * A form that was neither submitted nor given up: the app was closed, or the session ended. What was
 * entered outlives both, and is offered to its user when the form is opened again (`offerDraft` in defects/AddIssueScreen.tsx).
 */
const draftsKey = 'ISSUE_DRAFTS';

/** Each user has one for the new issue of a unit, and one for each issue that is edited. */
export const draftName = (plan_id?: Id, issue?: IssueRecord): string =>
  [Global.USER_ID, issue ? `issue ${issue.id}` : `plan ${plan_id}`].join(' ');

export const readDrafts = () => readRecord<Record<string, EnteredIssue>>(draftsKey) ?? {};

export const readDraft = (name: string): EnteredIssue | undefined => readDrafts()[name];

/**
 * Whether a new issue of a unit was begun and not given up, or even went out without an answer. An opened camera alone
 * begins none.
 */
export function hasDraft(unit: Id): boolean | 'unanswered' {
  const { strCategory, strComment, arrayImage = [], unanswered }: Partial<EnteredIssue> = readDraft(draftName(unit)) ?? {};
  return unanswered ? 'unanswered' : !!(strCategory || strComment || arrayImage.length);
}

/** Tells a draft from all others, earlier ones of its name included. */
export const draftId = ({ draft, begun }: EnteredIssue): string => `${draft} ${begun}`;

export function keepDraft(entered: EnteredIssue): void {
  try {
    storeRecord(draftsKey, { ...readDrafts(), [entered.draft]: entered });
  } catch (error) {
    // The form itself still has everything.
    console.warn('The draft was not kept', error);
  }
}

export function dropDraft({ draft }: EnteredIssue): void {
  const { [draft]: dropped, ...others } = readDrafts();
  if (!dropped) return;
  // A full phone has room for that, too: what was sent is never offered again.
  if (Object.keys(others).length) storeRecord(draftsKey, others);
  else removeData(draftsKey);
}

/** The issue was sent or called off: nothing of the form stays on the phone. */
export function giveUp(entered: EnteredIssue): void {
  dropDraft(entered);
  void deletePhotos(entered.arrayImage);
}
