import { fileName } from '@/platform/fileNames';
import { Global } from '@/core/Global';
import { words } from '@/core/helpers/text';
import { asList, sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import { callServer, type Outcome, type ServerCall } from '@/core/server/call';
import { mayBeEmpty } from '@/core/unit/data';
import type { QueuedRow, Traces, QueuedIssueData } from './queue';
import { photosSince, photosThere, unitsWith, type PhotosThere } from './keptIssues';

/**
 * An issue may reach the server although no answer comes back. Here stands what the phone notes of each try,
 * and how it finds it again among the server's issues. What follows from that says `sendIssue.ts`.
 */

/** A new issue, or an edit of one, as its form or its row of the queue holds it. */
export type IssueToSend = Pick<QueuedRow, 'action' | 'project_id' | 'issue_id' | 'data' | 'photos' | 'change'>;

const told = ['plan_id', 'location_id', 'issue_setting_id', 'position_x', 'position_y', 'comment'] as const;

/** An issue as it went out. An edit names its issue, and the photos that it takes away. */
export interface SentIssue extends Pick<QueuedIssueData, (typeof told)[number]> {
  project_id: Id;
  /** Their names: where they lie may change with each start of the app. */
  photos: string[];
  issue_id?: Id;
  image_remove?: Id[];
}

/** A try to send it that nobody has answered, with what the phone has learnt of it since. */
export interface Try extends SentIssue {
  /** How many photos came with it. */
  added?: number;
  /** What an edit found there. */
  there?: PhotosThere;
  /** The photos there that came with a try, by the last list. Nobody knows them where somebody else has added some too. */
  ours?: Id[];
  /** When it went out or, as no answer came, was given up. By the phone's clock. */
  at?: number;
  /** How often nobody could say since whether it has arrived. */
  looks?: number;
  /** The tries before it that nobody has answered either, with what was entered then. */
  earlier?: Try[];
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
export function nextTry(issue: IssueToSend, added: number, before?: Try, present?: IssueRecord): Try {
  const sent: Try = asSent(issue);
  if (sent.issue_id)
    Object.assign(sent, { added, ours: before?.ours, there: (!present && before?.there) || photosThere(sent, issue, present) });
  const { earlier = [], ...last } = before ?? {};
  const isOther = (one: Try) => !isSame(one, sent) && !one.issue_id === !sent.issue_id;
  const others = before ? [last as Try, ...earlier].filter(isOther) : [];
  return { ...sent, at: Date.now(), ...(others.length && { earlier: others }) };
}

/** So long a slow server may take to store what its lists don't show yet. */
export const aMinute = 60_000;

/** Gives a unit's issues, to look for what went out at that time, or nothing when they can't be had. */
export type IssuesOf = (unit: Id, at?: number) => Promise<IssueRecord[] | undefined>;

/** Asks for the issues of each unit once, and again where the list is too early to tell that something is missing. */
export function askForIssues(call: Partial<ServerCall>, judge?: (outcome: Outcome<IssueRecord[]>) => void): IssuesOf {
  const lists = new Map<string, { issues?: IssueRecord[]; asked: number }>();
  let failed = false;
  return async (unit, at = 0) => {
    const key = String(unit);
    const list = lists.get(key);
    const asked = Date.now();
    const isEarly = !!list && list.asked < at + aMinute && asked >= at + aMinute;
    // Whoever waits on a screen is told of one failure, and kept no longer.
    if ((list && !isEarly) || (failed && call.screen)) return list?.issues;
    const mayBeNone = mayBeEmpty('issues', unit);
    const outcome = await callServer<IssueRecord[]>({
      path: Global.GET_ISSUES,
      lists: 'Data',
      fields: { drawing_plan_id: unit },
      rules: mayBeNone ? { refusal: 'silent' } : { empty: 'refusal' },
      ...call,
    });
    judge?.(outcome);
    const none = !outcome.ok && outcome.why === 'refused' && mayBeNone ? [] : undefined;
    const issues = outcome.ok ? asList(outcome.data) : none;
    lists.set(key, { issues, asked });
    failed ||= !issues;
    return issues;
  };
}

export interface Arrival {
  /**
   * The last try has `arrived`, and nothing was entered since; it is there, but was `changed` since; it is `missing`,
   * although the issue may be there from before; or that is `unknown`, since the server couldn't be asked.
   */
  state: 'arrived' | 'changed' | 'missing' | 'unknown';
  /** The issue as the server has it. */
  issue?: IssueRecord;
  /** What is known now of what went out. */
  sent: Try;
}

/**
 * Looks for what went out. Two defects of one kind may lie on one spot: an issue that another has become is not
 * this one. Where it may be another that went out without an answer, nobody knows whose photos it has, and they
 * count as changed.
 */
export async function lookFor(sent: Try, now: SentIssue, { ids, unanswered }: Traces, issuesOf: IssuesOf): Promise<Arrival> {
  const isIt = (one: SentIssue) => (issue: IssueRecord) =>
    one.issue_id ? sameId(serverId(issue), one.issue_id) : isAlike(issue, one) && !ids.has(String(serverId(issue)));
  const tries = [sent, ...(sent.earlier ?? [])];
  const looksLikeIt = (other: Try) =>
    tellsTheSame(other, sent) && !isSame(other, sent) && other.there?.ids.join() === sent.there?.ids.join();
  const isSure = ![...tries, ...(sent.issue_id ? [] : unanswered)].some(looksLikeIt);
  let answered = true;
  for (const unit of unitsWith(sent)) {
    const issues = await issuesOf(unit, sent.at);
    answered &&= !!issues;
    for (const one of tries) {
      const issue = issues?.find(isIt(one));
      if (!issue) continue;
      const found = {
        issue,
        sent: {
          ...sent,
          issue_id: serverId(issue),
          added: addedBy(sent),
          ours: photosOfTries(tries, issue),
          photos: isSure ? sent.photos : [],
        },
      };
      if (one !== sent || !isAlike(issue, sent)) return { state: 'missing', ...found };
      return { state: isSame(found.sent, now) ? 'arrived' : 'changed', ...found };
    }
  }
  return { state: answered ? 'missing' : 'unknown', sent };
}

const tellsTheSame = (a: SentIssue, b: SentIssue): boolean => told.every((name) => String(a[name]) === String(b[name]));
const isSame = (a: SentIssue, b: SentIssue): boolean => tellsTheSame(a, b) && a.photos.join() === b.photos.join();

const addedBy = ({ added, photos }: Try): number => added ?? photos.length;

function photosOfTries(tries: Try[], issue: IssueRecord): Id[] {
  const isWhole = (each: Try) => !each.there?.added && photosSince(each.there, issue).length <= addedBy(each);
  const arrived = tries.find((each) => isAlike(issue, each) && isWhole(each));
  if (arrived) return photosSince(arrived.there, issue).flatMap(({ id }) => id ?? []);
  // No later try has arrived: the photos that were known as this phone's still are.
  return asList(tries[0]?.ours).filter((ours) => asList(issue.first).some(({ id }) => sameId(id, ours)));
}

const near = (a: Id | undefined, b: Id) => Math.abs(Number(a) - Number(b)) <= 1;

/** A pin is where a finger was, to a fraction of a pixel. Some servers keep whole ones. */
const isAlike = (issue: IssueRecord, sent: Try): boolean =>
  sameId(issue.issue_id, sent.issue_setting_id) &&
  near(issue.pos_x, sent.position_x) &&
  near(issue.pos_y, sent.position_y) &&
  words(issue.remarks) === words(sent.comment) &&
  (!sent.image_remove ||
    (photosSince(sent.there, issue).length >= addedBy(sent) + (sent.there?.added ?? 0) &&
      !asList(issue.first).some(({ id }) => sent.image_remove?.some((removed) => sameId(removed, id)))));

/**
 * A new issue as an edit of what the server has of it already. The photos that came there with a try whose answer was lost give
 * way to those that this phone has now. Somebody else's stay.
 */
export function asEdit(issue: IssueToSend, issue_id: Id, ours: Id[] = []): IssueToSend {
  const { photos, change = { image_remove: [], image_keep: [], image_add: photos } } = issue;
  const { image_remove, image_keep, image_add } = change;
  const isStrange = (photo: Id) => !!image_keep && ![...image_keep, ...image_remove].some((each) => sameId(each, photo));
  return {
    ...issue,
    action: 'Edit_Issue',
    issue_id,
    change: { image_remove: [...image_remove, ...ours.filter(isStrange)], image_add, image_full: photos, image_keep },
  };
}
