import { fileName } from '@/platform/fileNames';
import { Global } from '@/core/Global';
import { words } from '@/core/helpers/text';
import { asList, sameId, serverId, type Id, type IssueRecord, type PhotoRecord } from '@/core/records';
import { callServer, type Outcome, type ServerCall } from '@/core/server/call';
import type { QueuedRow, Traces, QueuedIssueData } from './queue';
import { ownUnits } from '@/core/unit/ownUnits';

/**
 * An issue may reach the server although no answer comes back. Here stands what the phone notes of each try,
 * and how it finds it again among the server's issues. What follows from that says `sendIssue.ts`.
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
  /** When it went out, by the phone's clock. */
  at?: number;
  /** How often nobody could say since whether it has arrived. */
  looks?: number;
  /** The tries before it that nobody has answered either, with what was entered then. */
  earlier?: SentIssue[];
}

/** What goes out now, without its time. */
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

/** One more try: those before it are remembered until the server's issue is known. */
export function nextTry(issue: IssueToSend, before?: SentIssue): SentIssue {
  const sent = asSent(issue);
  const { earlier = [], ...last } = before ?? {};
  const isOther = (one: SentIssue) => !isSame(one, sent) && !one.issue_id === !sent.issue_id;
  const others = before ? [last as SentIssue, ...earlier].filter(isOther) : [];
  return { ...sent, at: Date.now(), ...(others.length && { earlier: others }) };
}

/** Gives a unit's issues, or nothing when they can't be had. */
export type IssuesOf = (unit: Id) => Promise<IssueRecord[] | undefined>;

/** Asks for the issues of each unit once. */
export function askForIssues(call: Partial<ServerCall>, judge?: (outcome: Outcome<IssueRecord[]>) => void): IssuesOf {
  const lists = new Map<string, IssueRecord[] | undefined>();
  let failed = false;
  return async (unit) => {
    const key = String(unit);
    // Whoever waits on a screen is told of one failure, and kept no longer.
    if (lists.has(key) || (failed && call.screen)) return lists.get(key);
    const outcome = await callServer<IssueRecord[]>({
      path: Global.GET_ISSUES,
      lists: 'Data',
      fields: { drawing_plan_id: unit },
      ...call,
    });
    judge?.(outcome);
    lists.set(key, issuesIn(outcome));
    failed ||= !lists.get(key);
    return lists.get(key);
  };
}

/** What a request for a unit's issues tells of them. Servers refuse a list that is empty, or leave it out. */
function issuesIn(outcome: Outcome<IssueRecord[]>): IssueRecord[] | undefined {
  if (outcome.ok) return asList(outcome.data);
  return outcome.why === 'refused' ? [] : undefined;
}

export interface Arrival {
  /**
   * The last try has `arrived`, and nothing was entered since; it is there, but was `changed` since; it is `missing`,
   * although the issue may be there from before; or that is `unknown`, since the server couldn't be asked.
   */
  state: 'arrived' | 'changed' | 'missing' | 'unknown';
  /** The issue as the server has it. */
  issue?: IssueRecord;
  /** It is as one of the tries has made it. Otherwise somebody else has changed it, or none has arrived. */
  isOurs?: boolean;
  /** What is known now of what went out. */
  sent: SentIssue;
}

/**
 * Looks for what went out. Two defects of one kind may lie on one spot: an issue that another has become is not
 * this one. Where it may be another that went out without an answer, nobody knows whose photos it has, and they
 * count as changed.
 */
export async function lookFor(
  sent: SentIssue,
  now: SentIssue,
  { ids, unanswered }: Traces,
  issuesOf: IssuesOf,
): Promise<Arrival> {
  const isIt = (one: SentIssue) => (issue: IssueRecord) =>
    one.issue_id ? sameId(serverId(issue), one.issue_id) : isAlike(issue, one) && !ids.has(String(serverId(issue)));
  const tries = [sent, ...(sent.earlier ?? [])];
  const isSure = !!sent.issue_id || !unanswered.some((other) => tellsTheSame(other, sent) && !isSame(other, sent));
  let answered = true;
  for (const unit of unitsWith(sent)) {
    const issues = await issuesOf(unit);
    answered &&= !!issues;
    for (const one of tries) {
      const issue = issues?.find(isIt(one));
      if (!issue) continue;
      const isOurs = tries.some((each) => isAlike(issue, each));
      const found = { issue, isOurs, sent: { ...sent, issue_id: serverId(issue), photos: isSure ? sent.photos : [] } };
      if (one !== sent || !isAlike(issue, sent)) return { state: 'missing', ...found };
      return { state: isSame(found.sent, now) ? 'arrived' : 'changed', ...found };
    }
  }
  return { state: answered ? 'missing' : 'unknown', sent };
}

/** In whose lists an issue can stand: in its unit's, or that of a common area in those of the user's units there. */
function unitsWith({ project_id, plan_id }: SentIssue): Id[] {
  const units = ownUnits(project_id);
  if (units.some((id) => sameId(id, plan_id))) return [plan_id];
  return units.length ? units : [...new Set([plan_id, Global.UNIT_ID].map(String))].filter(Boolean);
}

const tellsTheSame = (a: SentIssue, b: SentIssue): boolean => told.every((name) => String(a[name]) === String(b[name]));
const isSame = (a: SentIssue, b: SentIssue): boolean => tellsTheSame(a, b) && a.photos.join() === b.photos.join();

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
 * The same as an edit of what the server has already. Where a try whose answer was lost shows there, the photos that
 * this phone doesn't know came with it: those that it has now take their place. Somebody else's stay.
 */
export function asEdit(issue: IssueToSend, known: IssueRecord, isOurs?: boolean): IssueToSend {
  const { photos, change = { image_remove: [], image_keep: [], image_add: photos } } = issue;
  const { image_remove, image_keep, image_add } = change;
  const isStrange = ({ id }: PhotoRecord) =>
    isOurs && id != null && !!image_keep && ![...image_keep, ...image_remove].some((each) => sameId(each, id));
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
