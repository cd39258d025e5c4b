import { sameId, type Id, type IssueRecord } from '@/core/records';
import { callServer, fateOf, type Fate, type Outcome, type ServerCall } from '@/core/server/call';
import { sendNews } from '@/core/unit/data';
import { fileName } from '@/platform/fileNames';
import {
  aMinute,
  asEdit,
  asSent,
  lookFor,
  nextTry,
  type Arrival,
  type IssuesOf,
  type IssueToSend,
  type Try,
} from './lostAnswers';
import { deleteUnlessQueued, findNewPhotos, mostPhotos, newPhotos } from './issuePhotos';
import { noteSent, pendingRows, readTraces, updateServerID, updateServerID_Fail, wasRefused, type QueuedRow } from './queue';
import { requestFor } from './issueRequest';
import { noteEdited, unitsWith } from './keptIssues';
import { mustSucceed } from './syncRun';

/**
 * The one way of an issue to the server, from the open form as from the queue. Each try is noted on the phone
 * before it goes out. While nobody has answered, the server's lists are looked through before the next one:
 *
 * - The issue is there as it is now: nothing goes out.
 * - It is there, but was changed since: it goes out as an edit.
 * - It isn't there: it goes out again. A slow server may still be storing it, so the queue leaves it a minute;
 *   whoever stands before the form isn't kept waiting.
 * - Nobody can tell: it waits, but not for ever. After three such looks twice is better than never.
 */

/** An issue that wants to go out: what a form holds, or a row of the queue. */
export interface Entry {
  issue: IssueToSend;
  /** What went out of it without an answer. */
  unanswered?: Try;
  row?: QueuedRow;
  /** Keeps on the phone what goes out, or what is known of it. */
  note(sent?: Try): void | Promise<void | 'GONE'>;
  /** The server has it; it may even have it `twice`. */
  taken(issue_id?: Id, twice?: boolean): void | Promise<void>;
  refused?(): Promise<void>;
}

export const entryOf = (row: QueuedRow): Entry => ({
  issue: row,
  unanswered: row.unanswered,
  row,
  note: async (sent) => {
    const noted = await noteSent(row, sent);
    return noted === 'GONE' ? noted : mustSucceed(noted);
  },
  taken: async (issue_id, twice) => {
    mustSucceed(await updateServerID(row, issue_id, twice));
    await deleteUnlessQueued(newPhotos(row));
  },
  refused: async () => mustSucceed(await updateServerID_Fail(row)),
});

/** Who sends: an open form, or an upload of the queue. */
export interface Sender {
  issuesOf: IssuesOf;
  /** How its requests are made, and what the user is told of them. */
  call: Partial<ServerCall>;
  /** Of an upload, which has time: its last moment before something goes out. */
  pause?: () => Promise<void>;
}

export interface Sending {
  fate: Fate | 'waits';
  /** Missing when nothing went out. */
  outcome?: Outcome<{ id?: Id; issue_id?: Id }>;
  /** Photos were left out whose files are gone. */
  incomplete?: boolean;
}

const patience = 3;

/** Whether the next look is the last one: whatever it tells, the issue goes out then. */
export const isLastLook = (sent?: Try): boolean => (sent?.looks ?? 0) >= patience;

/** Edits of one issue go out one after another, whoever sends them. */
export async function sendIssue(entry: Entry, sender: Sender): Promise<Sending> {
  const { action, issue_id } = entry.issue;
  if (!issue_id || action === 'Add_Info') return send(entry, sender);
  const key = String(issue_id);
  const sending = (underWay.get(key) ?? Promise.resolve()).then(() => sendInOrder(entry, sender));
  underWay.set(
    key,
    sending.catch(() => undefined),
  );
  return sending;
}

const underWay = new Map<string, Promise<unknown>>();

/** What was submitted before goes first. What the server refused of it gives way, and leaves its photos to this one. */
async function sendInOrder(entry: Entry, sender: Sender): Promise<Sending> {
  const { issue, row } = entry;
  const isEarlier = ({ id, action, issue_id }: QueuedRow) =>
    action !== 'Add_Info' && sameId(issue_id, issue.issue_id) && (!row || id < row.id);
  const refused: QueuedRow[] = [];
  for (const earlier of (await pendingRows().catch(() => [])).filter(isEarlier)) {
    const sending = wasRefused(earlier) ? undefined : await send(entryOf(earlier), sender);
    if (sending && !['taken', 'refused'].includes(sending.fate)) return sending;
    if (sending?.fate !== 'taken') refused.push(earlier);
  }
  const sending = await send({ ...entry, issue: withPhotosOf(refused, issue) }, sender);
  if (sending.fate === 'taken') for (const earlier of refused) await entryOf(earlier).taken(issue.issue_id);
  return sending;
}

function withPhotosOf(refused: QueuedRow[], issue: IssueToSend): IssueToSend {
  const { photos, change } = issue;
  const names = photos.map(fileName);
  const more = refused.flatMap(newPhotos).filter((photo) => !names.includes(fileName(photo)));
  more.splice(Math.max(0, mostPhotos - photos.length));
  const all = [...photos, ...more];
  return { ...issue, photos: all, change: change && { ...change, image_add: [...change.image_add, ...more], image_full: all } };
}

async function send(entry: Entry, sender: Sender): Promise<Sending> {
  const arrival = await settle(entry, sender.issuesOf);
  if (arrival?.state === 'arrived') return { fate: 'taken' };
  const known = arrival?.sent;
  const inDoubt = arrival && stillInDoubt(arrival, !!sender.pause);
  if (inDoubt) {
    await entry.note(inDoubt);
    return { fate: 'waits' };
  }

  // Once a list has shown it, it is never lodged anew because the next one can't be had.
  const isThere = arrival?.issue || arrival?.state === 'unknown';
  const issue = isThere && known?.issue_id ? asEdit(entry.issue, known.issue_id, known.ours) : entry.issue;
  const photos = await findNewPhotos(issue);
  await sender.pause?.();
  const sent = nextTry(issue, photos.length, known, arrival?.issue);
  if ((await entry.note(sent)) === 'GONE') return { fate: 'taken' };
  const request = { ...requestFor(issue, photos, !!entry.row), ...sender.call };
  const outcome = await sendNews('issues', unitsWith(sent), () => callServer<{ id?: Id; issue_id?: Id }>(request));

  const fate = fateOf(outcome);
  if (fate === 'taken') {
    noteEdited(sent);
    await entry.taken(issue.action === 'Add_Issue' ? newId(outcome) : issue.issue_id, arrival?.state === 'unknown');
  } else {
    // What was known before it went out still holds. With large photos the phone has waited for longer than a minute, and the
    // server may store it only now.
    await entry.note(fate === 'unanswered' ? { ...sent, at: Date.now() } : known);
  }
  if (fate === 'refused') await entry.refused?.();
  return { fate, outcome, incomplete: photos.length < newPhotos(issue).length };
}

/** Looks for what went out without an answer. What has arrived is done. */
export async function settle(entry: Entry, issuesOf: IssuesOf): Promise<Arrival | undefined> {
  const { issue, unanswered, row } = entry;
  if (!unanswered) return undefined;
  // No list shows added information.
  if (issue.action === 'Add_Info') return { state: 'missing', sent: unanswered };
  const traces = await readTraces(row).catch(() => ({ ids: new Set<string>(), unanswered: [] }));
  const arrival = await lookFor(unanswered, asSent(issue), traces, issuesOf);
  if (arrival.state === 'arrived') {
    noteEdited(arrival.sent, arrival.issue);
    await entry.taken(arrival.sent.issue_id);
  }
  // From now on it goes by its id, and lists show it once.
  else if (arrival.issue && !unanswered.issue_id) await entry.note(arrival.sent);
  return arrival;
}

/** How it is noted while it waits; nothing when it may go out. */
function stillInDoubt({ state, sent }: Arrival, hasTime: boolean): Try | undefined {
  const now = Date.now();
  const { at = now, looks = 0 } = sent;
  // A time that is missing or can't be counts from this look.
  const noted = { ...sent, at: Math.min(at, now) };
  if (hasTime && state !== 'changed' && now - noted.at < aMinute) return noted;
  return state === 'unknown' && looks < patience ? { ...noted, looks: looks + 1 } : undefined;
}

/** The server's id of a new issue. Its reply may be the whole record, where `issue_id` is something else. */
const newId = ({ reply }: Outcome<{ id?: Id; issue_id?: Id }>): Id | undefined => reply?.Data?.id ?? reply?.Data?.issue_id;

/** What went out without an answer and is in a unit's list has left the phone: it would stand there twice. */
export async function settleListed(issues: IssueRecord[], id: Id): Promise<void> {
  const rows = await pendingRows().catch(() => []);
  for (const row of rows.filter(({ unanswered }) => unanswered))
    await settle(entryOf(row), async (unit) => (sameId(unit, id) ? issues : undefined)).catch(() => undefined);
}
