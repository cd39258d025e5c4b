import { callServer, wasTaken, type ServerCall } from '@/core/call';
import { Global } from '@/core/Global';
import { pendingRows, updateServerID, updateServerID_Fail, type QueuedRow } from '@/core/queue';
import { sameId, type Id, type QueueAction } from '@/core/records';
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

/** Rows that got no answer go out after all others from then on, so that they never stand in the way. */
const unanswered = new Set<number>();

/** Rows that the server has but that could not be marked yet, with the ids of new issues. They must not go out again. */
const unmarked = new Map<number, Id | undefined>();

export async function upload(run: Run): Promise<void> {
  const tried = new Set<number>();
  let silence = 0;
  while (silence < patience) {
    // Read anew for each row: those that are linked to a new issue know its id by then.
    const pending = await readQueue();
    const open = pending.filter(({ id }) => !tried.has(id));
    run.progress(tried.size, tried.size + open.length);
    const ready = open.filter((row) => isReady(row, pending));
    const row = ready.find(({ id }) => !unanswered.has(id)) ?? ready[0];
    if (!row) return;
    await run.pause(intTimeoutForAPI);
    tried.add(row.id);
    const fate = await send(row, run);
    if (fate === 'taken') dropPhotos(row, pending);
    if (fate === 'unanswered') {
      unanswered.add(row.id);
      silence++;
    } else {
      unanswered.delete(row.id);
      silence = 0;
    }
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

async function send(row: QueuedRow, run: Run): Promise<'taken' | 'refused' | 'unanswered'> {
  if (!unmarked.has(row.id)) {
    const photos = await photosOf(row);
    if (photos.length < newPhotos(row).length) run.notes.add('Photos that are no longer on this phone were left out.');
    const outcome = await callServer<{ issue_id?: Id }>({ ...requests[row.action](row, photos), policy: requestPolicy });
    if (!wasTaken(outcome)) {
      endIfHopeless(outcome);
      if (!outcome.ok && outcome.why === 'network') return 'unanswered';
      await updateServerID_Fail(row);
      if (!outcome.ok && outcome.message) run.notes.add(outcome.message);
      return 'refused';
    }
    unmarked.set(row.id, outcome.reply?.Data?.issue_id);
  }
  const marked = await updateServerID(row, unmarked.get(row.id));
  if (marked !== 'OK') throw databaseError(marked);
  unmarked.delete(row.id);
  return 'taken';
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
