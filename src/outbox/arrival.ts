import { sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import { asSent, lookFor, type Arrival } from './lostAnswers';
import type { WriteResult } from '@/core/storage/database';
import { newPhotos, pendingRows, readTraces, updateServerID, type QueuedRow } from './queue';
import { deleteUnlessQueued } from './photos';

/** What the server has leaves the queue, whether it said so itself or its lists show it. */

export async function markTaken(row: QueuedRow, issue_id?: Id, twice?: boolean): Promise<WriteResult> {
  const marked = await updateServerID(row, issue_id, twice);
  if (marked === 'OK') await deleteUnlessQueued(newPhotos(row));
  return marked;
}

/** Looks for all rows that went out without an answer. Of those that haven't arrived it tells how they stand. */
export async function settleArrived(issuesOf: (unit: Id) => Promise<IssueRecord[] | undefined>): Promise<Map<number, Arrival>> {
  const left = new Map<number, Arrival>();
  const traces = await readTraces();
  for (const row of await pendingRows()) {
    if (!row.unanswered || row.action === 'Add_Info') continue;
    const arrival = await lookFor(row.unanswered, asSent(row), traces, issuesOf);
    if (arrival.issue) traces.ids.add(String(serverId(arrival.issue)));
    if (arrival.state === 'arrived') await markTaken(row, serverId(arrival.issue));
    else left.set(row.id, arrival);
  }
  return left;
}

/** What went out without an answer and is in a unit's list has left the phone: it would stand there twice. */
export const settleListed = (issues: IssueRecord[], id: Id): Promise<unknown> =>
  settleArrived(async (unit) => (sameId(unit, id) ? issues : undefined)).catch(() => undefined);
