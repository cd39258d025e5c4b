import { fileName } from '@/platform/fileNames';
import { Global } from '@/core/Global';
import { asList, sameId, serverId, type Id, type IssueRecord, type PhotoRecord } from '@/core/records';
import type { QueuedRow, Traces, QueuedIssueData } from './queue';
import { ownUnits } from '@/core/unit/own';
import type { Outcome } from '@/core/server/call';

/**
 * An issue may reach the server although no answer comes back. So it is noted as it goes out, and while
 * nobody has told what became of it, the issues on the server are looked through for it before it goes out
 * again. It has `arrived` when it is there as it is now. It is there, but was `changed` since: then it goes
 * out as an edit of that issue. It is `missing`: it goes out again. That is `unknown` while the server can't
 * be asked: it waits. The issue form and the upload of the queue both keep to this.
 */

/** A new issue, or an edit of one, as its form or its row of the queue holds it. */
export type IssueToSend = Pick<QueuedRow, 'action' | 'project_id' | 'issue_id' | 'data' | 'photos' | 'change'>;

const told = ['plan_id', 'location_id', 'issue_setting_id', 'position_x', 'position_y', 'comment'] as const;

/** What went out. An edit names its issue, and the photos that it takes away. */
export interface SentIssue extends Pick<QueuedIssueData, (typeof told)[number]> {
  project_id: Id;
  /** Their names: where they lie may change with each start of the app. */
  photos: string[];
  issue_id?: Id;
  image_remove?: Id[];
}

export function asSent({ action, project_id, issue_id, data, photos, change }: IssueToSend): SentIssue {
  const { plan_id, location_id, issue_setting_id, position_x, position_y, comment } = data;
  return {
    project_id,
    plan_id,
    location_id,
    issue_setting_id,
    position_x,
    position_y,
    comment,
    photos: photos.map(fileName),
    ...(action === 'Edit_Issue' && { issue_id, image_remove: change?.image_remove }),
  };
}

export type Arrival =
  | { state: 'arrived' | 'changed'; issue: IssueRecord }
  | { state: 'missing'; issue?: undefined }
  /** With an id it has been there before, and only its changes are in doubt. */
  | { state: 'unknown'; issue?: undefined; issue_id?: Id };

/**
 * Looks for what went out. `issuesOf` gives a unit's issues, or nothing when they can't be had. Two defects
 * of one kind may lie on one spot: an issue that another has become is not this one. Where it may be
 * another that went out without an answer, nobody knows whose photos it has, and they count as changed.
 */
export async function lookFor(
  sent: SentIssue,
  now: SentIssue,
  { ids, unanswered }: Traces,
  issuesOf: (unit: Id) => Promise<IssueRecord[] | undefined>,
): Promise<Arrival> {
  const isIt = (issue: IssueRecord) =>
    sent.issue_id ? sameId(serverId(issue), sent.issue_id) : isAlike(issue, sent) && !ids.has(String(serverId(issue)));
  const isSure = !!sent.issue_id || !unanswered.some((other) => tellsTheSame(other, sent) && !isSame(other, sent));
  let answered = true;
  for (const unit of unitsWith(sent)) {
    const issues = await issuesOf(unit);
    const issue = issues?.find(isIt);
    if (issue) return { issue, state: isSure && isAlike(issue, sent) && isSame(sent, now) ? 'arrived' : 'changed' };
    answered &&= !!issues;
  }
  return answered ? { state: 'missing' } : { state: 'unknown', issue_id: sent.issue_id };
}

/** What a request for a unit's issues tells of them. A unit that the server refuses has none for this user. */
export function issuesIn(outcome: Outcome<IssueRecord[]>): IssueRecord[] | undefined {
  if (outcome.ok) return asList(outcome.data);
  return outcome.why === 'refused' ? [] : undefined;
}

/** In whose lists an issue can stand: in its unit's, or that of a common area in those of the user's units there. */
function unitsWith({ project_id, plan_id }: SentIssue): Id[] {
  const units = ownUnits(project_id);
  if (units.some((id) => sameId(id, plan_id))) return [plan_id];
  return units.length ? units : [...new Set([plan_id, Global.UNIT_ID].map(String))].filter(Boolean);
}

const tellsTheSame = (a: SentIssue, b: SentIssue): boolean => told.every((name) => String(a[name]) === String(b[name]));
const isSame = (a: SentIssue, b: SentIssue): boolean => tellsTheSame(a, b) && a.photos.join() === b.photos.join();

/** Servers and browsers write blanks and line ends in their own ways. */
const words = (text = '') => text.replace(/\s+/g, ' ').trim();
const near = (a: Id | undefined, b: Id) => Math.abs(Number(a) - Number(b)) <= 0.5;

/** A pin is where a finger was, to a fraction of a pixel. */
const isAlike = ({ issue_id, pos_x, pos_y, remarks, first }: IssueRecord, sent: SentIssue): boolean =>
  sameId(issue_id, sent.issue_setting_id) &&
  near(pos_x, sent.position_x) &&
  near(pos_y, sent.position_y) &&
  words(remarks) === words(sent.comment) &&
  (!sent.image_remove ||
    (asList(first).length === sent.photos.length &&
      !asList(first).some(({ id }) => sent.image_remove?.some((removed) => sameId(removed, id)))));

/**
 * The same as an edit of what the server has already. Photos there that this phone doesn't know came with
 * the request whose answer was lost: those that it has now take their place.
 */
export function asEdit(issue: IssueToSend, known: IssueRecord): IssueToSend {
  const { photos, change = { image_remove: [], image_keep: [], image_add: photos } } = issue;
  const { image_remove, image_keep, image_add } = change;
  const isStrange = ({ id }: PhotoRecord) =>
    id != null && !!image_keep && ![...image_keep, ...image_remove].some((each) => sameId(each, id));
  const strange = asList(known.first)
    .filter(isStrange)
    .map(({ id }) => id ?? '');
  return {
    ...issue,
    action: 'Edit_Issue',
    issue_id: serverId(known),
    change: { image_remove: [...image_remove, ...strange], image_add, image_full: photos, image_keep },
  };
}
