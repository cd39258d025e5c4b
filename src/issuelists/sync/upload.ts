import { callServer, wasTaken, type ServerCall } from '@/core/server/call';
import { Global } from '@/core/Global';
import { markUnanswered, pendingRows, updateServerID, updateServerID_Fail, type QueuedRow } from '@/core/storage/queue';
import { asList, sameId, type Id, type IssueRecord, type QueueAction } from '@/core/records';
import type { FilePart } from '@/platform/http';
import { findPhoto, removePhoto } from '@/platform/photoFiles';
import { getLanguage } from '@/strings/getLanguage';
import { endIfHopeless, intTimeoutForAPI, intTimeoutForRequestErrorLog, requestPolicy, RunEnded, type Run } from './run';

/**
 * Sends the queue, one row after another. A row leaves it only when the server took it. One that was
 * refused is marked, one that got no answer stays as it was: both go out again with the next upload.
 */

/** After so many rows without an answer in succession, the server counts as out of reach. */
const patience = 3;

export async function upload(run: Run): Promise<void> {
  const tried = new Set<number>();
  const lists: IssueLists = new Map();
  let silence = 0;
  while (silence < patience) {
    // Read anew for each row: those that are linked to a new issue know its id by then.
    const pending = await readQueue();
    const open = pending.filter(({ id }) => !tried.has(id));
    run.progress(tried.size, tried.size + open.length);
    const ready = open.filter((row) => isReady(row, pending));
    // Those that got no answer before go last, so that they never stand in the way.
    const row = ready.find(({ unanswered }) => !unanswered) ?? ready[0];
    if (!row) return;
    await run.pause(intTimeoutForAPI);
    tried.add(row.id);
    const fate = await send(row, run, lists).catch((error: unknown): Fate => {
      if (error instanceof RunEnded) throw error;
      console.error('A row could not be sent', error);
      return 'unanswered';
    });
    if (fate === 'taken') dropPhotos(row, pending);
    silence = fate === 'unanswered' ? silence + 1 : 0;
    if (fate !== 'taken') await run.pause(intTimeoutForRequestErrorLog);
  }
  throw new RunEnded(getLanguage('SERVER_ERROR'));
}

const databaseError = (reason: unknown) => {
  console.error('The queue failed', reason);
  return new RunEnded('Database Error!');
};

/** What still waits for the server. A queue that can't be read ends the run. */
export const readQueue = (): Promise<QueuedRow[]> =>
  pendingRows().catch((error: unknown) => {
    throw databaseError(error);
  });

/** A row without the id of its issue waits for the new issue that it is linked to; an edit waits for the earlier ones. */
function isReady({ id, action, issue_id }: QueuedRow, pending: QueuedRow[]): boolean {
  if (action !== 'Edit_Issue') return action === 'Add_Issue' || (action === 'Add_Info' && !!issue_id);
  const isEarlier = (other: QueuedRow) => other.action === action && other.id < id && sameId(other.issue_id, issue_id);
  return !!issue_id && !pending.some(isEarlier);
}

type Fate = 'taken' | 'refused' | 'unanswered';

async function send(row: QueuedRow, run: Run, lists: IssueLists): Promise<Fate> {
  const arrived = row.unanswered && row.action === 'Add_Issue' ? await findArrived(row, lists) : undefined;
  if (arrived) return mark(row, arrived);
  const photos = await photosOf(row);
  if (photos.length < newPhotos(row).length) run.notes.add('Photos that are no longer on this phone were left out.');
  // A queue that can't be written ends the run here, before the server has what could not be marked.
  const noted = await markUnanswered(row);
  if (noted !== 'OK') throw databaseError(noted);
  const outcome = await callServer<{ issue_id?: Id }>({ ...requests[row.action](row, photos), policy: requestPolicy });
  if (wasTaken(outcome)) return mark(row, outcome.reply?.Data?.issue_id);
  endIfHopeless(outcome);
  if (!outcome.ok && outcome.why === 'network') return 'unanswered';
  await updateServerID_Fail(row);
  if (!outcome.ok && outcome.message) run.notes.add(outcome.message);
  return 'refused';
}

async function mark(row: QueuedRow, issue_id?: Id): Promise<Fate> {
  const marked = await updateServerID(row, issue_id);
  if (marked !== 'OK') throw databaseError(marked);
  return 'taken';
}

// --- Issues whose answer was lost ---

/** What the server said of a unit when the run first asked. */
type IssueLists = Map<Id, IssueRecord[]>;

/**
 * The server may have an issue although its answer never came: then it stands in the unit's list. Its pin
 * is where a finger was, to a fraction of a pixel, which no other issue shares. An issue of a common
 * area stands in the list of the chosen unit. When in doubt it goes out again: twice is better than never.
 */
async function findArrived({ data }: QueuedRow, lists: IssueLists): Promise<Id | undefined> {
  const near = (a: Id | undefined, b: Id) => Math.abs(Number(a) - Number(b)) <= 0.5;
  const words = (text?: string) => (text ?? '').trim();
  for (const unit of [data.plan_id, Global.UNIT_ID]) {
    const found = (await issuesOf(unit, lists)).find(
      ({ issue_id, pos_x, pos_y, remarks }) =>
        sameId(issue_id, data.issue_setting_id) &&
        near(pos_x, data.position_x) &&
        near(pos_y, data.position_y) &&
        words(remarks) === words(data.comment),
    );
    if (found) return found.issue_reference_id || found.id;
  }
  return undefined;
}

async function issuesOf(unit: Id, lists: IssueLists): Promise<IssueRecord[]> {
  const known = lists.get(unit);
  if (known || !unit) return known ?? [];
  const fields = { drawing_plan_id: unit };
  const outcome = await callServer<IssueRecord[]>({ path: Global.GET_ISSUES, fields, policy: requestPolicy });
  endIfHopeless(outcome);
  if (!outcome.ok) return [];
  lists.set(unit, asList(outcome.data));
  return asList(outcome.data);
}

// --- Photos ---

const newPhotos = ({ change, photos }: QueuedRow): string[] => (change ? (change.image_add ?? []) : photos);

/** Where the row's photos lie now. Those whose files are gone are left out; the rest of the row is sent. */
async function photosOf(row: QueuedRow): Promise<string[]> {
  const found = await Promise.all(newPhotos(row).map(findPhoto));
  return found.filter((uri) => uri !== undefined);
}

/** The server has them now. Those that another row sends as well stay. */
function dropPhotos(row: QueuedRow, pending: QueuedRow[]): void {
  const needed = new Set(pending.filter(({ id }) => id !== row.id).flatMap(newPhotos));
  for (const photo of newPhotos(row).filter((path) => !needed.has(path)))
    removePhoto(photo).catch((error: unknown) => console.warn('A photo was not deleted', error));
}

const files = (photos: string[], name: string): FilePart[] => photos.map((uri) => ({ uri, type: 'image/jpeg', name }));

// --- Requests ---

const requests: Record<QueueAction, (row: QueuedRow, photos: string[]) => ServerCall> = {
  Add_Issue: requestAddIssue,
  Add_Info: requestAddInfo,
  Edit_Issue: requestEditIssue,
};

const issueFields = ({ data }: QueuedRow) => ({
  plan_id: data.plan_id,
  location_id: data.location_id,
  issue_setting_id: data.issue_setting_id,
  position_x: data.position_x,
  position_y: data.position_y,
  comment: data.comment,
  os: data.os,
  full_response: 'false',
});

function requestAddIssue(row: QueuedRow, photos: string[]): ServerCall {
  return { path: Global.ADDISSUE, form: 'multipart', fields: { ...issueFields(row), image: files(photos, 'issue.jpg') } };
}

function requestAddInfo({ issue_id, data }: QueuedRow, photos: string[]): ServerCall {
  return {
    path: Global.ADDINFO,
    form: photos.length ? 'multipart' : 'json',
    fields: {
      issue_id: String(issue_id),
      remarks: data.remarks as string,
      full_response: 'false',
      image: photos.length ? files(photos, 'AddInfo.jpg') : undefined,
    },
  };
}

function requestEditIssue(row: QueuedRow, photos: string[]): ServerCall {
  const fields = { issue_id: String(row.issue_id), ...issueFields(row) };
  if (!row.change) return { path: Global.UPDATEISSUE, fields };
  return {
    path: Global.UPDATEISSUE,
    form: 'multipart',
    information: false,
    fields: { ...fields, remove: row.change.image_remove, new: files(photos, 'issue.jpg') },
  };
}
