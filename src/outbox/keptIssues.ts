import { Global } from '@/core/Global';
import { asList, sameId, serverId, type Id, type IssueRecord, type PhotoRecord } from '@/core/records';
import { changeKeptIssue, keptData } from '@/core/unit/data';
import { ownUnits } from '@/core/unit/ownUnits';
import type { IssueToSend, SentIssue, Try } from './lostAnswers';

/**
 * What the lists on the phone tell of an issue that is edited: the photos that it had before. By them the phone tells what
 * its edit has brought from what a joint owner has added or removed.
 */
export interface PhotosThere {
  ids: Id[];
  /** How many this phone has added since the list came. They have no ids yet. */
  added: number;
}

/** In whose lists an issue can stand: in its unit's, or that of a common area in those of the user's units there. */
export function unitsWith({ project_id, plan_id }: SentIssue): Id[] {
  const units = ownUnits(project_id);
  if (units.some((id) => sameId(id, plan_id))) return [plan_id];
  return units.length ? units : [...new Set([plan_id, Global.UNIT_ID].map(String))].filter(Boolean);
}

const nameOf = ({ id, image }: PhotoRecord): Id => id ?? image ?? '';

/** By the issue as the server has just told it, or else by what the phone keeps. */
export function photosThere(sent: SentIssue, { change }: IssueToSend, present = issueBefore(sent)): PhotosThere {
  const { image_keep = [], image_remove = [] } = change ?? {};
  return { ids: [...image_keep, ...image_remove, ...asList(present?.first).map(nameOf)], added: present?.photos_added ?? 0 };
}

const issueBefore = (sent: SentIssue): IssueRecord | undefined =>
  unitsWith(sent)
    .flatMap((unit) => keptData('issues', unit) ?? [])
    .find((issue) => sameId(serverId(issue), sent.issue_id));

export const photosSince = (there: PhotosThere | undefined, { first }: IssueRecord): PhotoRecord[] =>
  asList(first).filter((photo) => !there?.ids.some((id) => sameId(id, nameOf(photo))));

/** The server has an edit. The kept lists get the issue as it is there now or, where nobody knows, how many photos came. */
export function noteEdited(sent: Try, present?: IssueRecord): void {
  const { there, added = 0 } = sent;
  if (!there || !(present || added)) return;
  const edited = (issue: IssueRecord) => present ?? { ...issue, photos_added: (issue.photos_added ?? 0) + added };
  for (const unit of unitsWith(sent)) changeKeptIssue(unit, sent.issue_id, edited);
}
