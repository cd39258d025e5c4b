import { asList, sameId, type Id, type IssueRecord } from '@/core/records';
import { findArrived } from '@/core/server/lostAnswers';
import type { WriteResult } from '@/core/storage/database';
import { pendingRows, updateServerID, type QueuedRow } from '@/core/storage/queue';
import { deleteUnlessQueued } from '@/core/storage/queuedPhotos';
import { newPhotos } from './rowRequest';

/** What the server has leaves the queue, whether it said so itself or its lists show it. */

export async function markTaken(row: QueuedRow, issue_id?: Id): Promise<WriteResult> {
  const marked = await updateServerID(row, issue_id);
  if (marked === 'OK') await deleteUnlessQueued(newPhotos(row));
  return marked;
}

/** Marks what went out without an answer and has arrived all the same. */
export async function settleArrived(issuesOf: (unit: Id) => Promise<IssueRecord[]>): Promise<void> {
  for (const row of await pendingRows().catch(() => [])) {
    if (!row.unanswered || row.action === 'Add_Info') continue;
    const id = await findArrived(row.data, issuesOf, row.action === 'Edit_Issue' ? isAsEdited(row) : undefined);
    if (id) await markTaken(row, id);
  }
}

/** An edit that goes out twice would add its photos twice. */
const isAsEdited =
  ({ issue_id, photos, change }: QueuedRow) =>
  ({ id, issue_reference_id, first }: IssueRecord): boolean =>
    sameId(issue_reference_id || id, issue_id) &&
    (!change || asList(first).length === photos.length) &&
    !asList(first).some((photo) => change?.image_remove.some((removed) => sameId(removed, photo.id)));
