import { Global } from '@/core/Global';
import { asList, sameId, type Id, type IssueRecord } from '@/core/records';
import { callServer, wasTaken } from '@/core/server/call';
import type { WriteResult } from '@/core/storage/database';
import { markUnanswered, pendingRows, updateServerID_Fail, type QueuedRow } from '@/core/storage/queue';
import { findPhoto } from '@/platform/photoFiles';
import { getLanguage } from '@/strings/getLanguage';
import { markTaken, settleArrived } from './arrival';
import { newPhotos, rowRequest } from './rowRequest';
import { endIfHopeless, intTimeoutForAPI, intTimeoutForRequestErrorLog, requestPolicy, RunEnded, type Run } from './run';

/** After so many rows without an answer in succession, the server counts as out of reach. */
const patience = 3;

/** Rows that waited for a run since they went out, because nobody could say whether the server has them. */
const waited = new Set<number>();

type Fate = 'taken' | 'refused' | 'unanswered';

/**
 * Sends the queue, one row after another. A row leaves it only when the server took it. One that was
 * refused is marked, one that got no answer stays as it was: both go out again with the next upload.
 */
export class Upload {
  /** The rows that this run is done with. */
  private readonly handled = new Set<number>();
  private total = 0;
  private silence = 0;
  /** The pause before the next row counts from here. What the phone does meanwhile takes no time of its own. */
  private restsSince = Date.now();

  constructor(private readonly run: Run) {}

  /** What went out before without an answer comes last, so that it never stands in the way. */
  async sendAll(): Promise<void> {
    await this.sendEach(({ unanswered }) => !unanswered);
    await this.lookForArrived();
    await this.sendEach(() => true);
  }

  private async sendEach(isDue: (row: QueuedRow) => boolean): Promise<void> {
    for (;;) {
      // Read anew for each row: those that are linked to a new issue know its id by then.
      const pending = await requestPendingSyncData();
      const aryPendingOffline = pending.filter(({ id }) => !this.handled.has(id));
      this.total = Math.max(this.total, aryPendingOffline.length);
      this.run.progress(this.total - aryPendingOffline.length, this.total);
      const row = aryPendingOffline.find((each) => isDue(each) && isReady(each, pending));
      if (!row) return;
      this.handled.add(row.id);
      const fate = await this.send(row).catch(keepWaiting);
      this.silence = fate === 'unanswered' ? this.silence + 1 : 0;
      if (fate !== 'taken') {
        await this.run.pause(intTimeoutForRequestErrorLog);
        this.restsSince = Date.now();
      }
      if (this.silence === patience) throw new RunEnded(getLanguage('SERVER_ERROR'));
    }
  }

  private async send(row: QueuedRow): Promise<Fate> {
    const found = await Promise.all(newPhotos(row).map(findPhoto));
    // What is left of a defect is still worth sending.
    const photos = found.filter((uri) => uri !== undefined);
    if (photos.length < found.length) this.run.notes.add('Photos that are no longer on this phone were left out.');
    // A queue that can't be written ends the run here, before the server has what could not be marked.
    mustSucceed(await markUnanswered(row));
    waited.delete(row.id);

    await this.run.pause(intTimeoutForAPI - (Date.now() - this.restsSince));
    const outcome = await callServer<{ issue_id?: Id }>({ ...rowRequest(row, photos), policy: requestPolicy });
    this.restsSince = Date.now();
    if (wasTaken(outcome)) {
      mustSucceed(await markTaken(row, outcome.reply?.Data?.issue_id));
      return 'taken';
    }
    endIfHopeless(outcome);
    if (!outcome.ok && outcome.why === 'network') return 'unanswered';
    await updateServerID_Fail(row);
    if (!outcome.ok && outcome.message) this.run.notes.add(outcome.message);
    return 'refused';
  }

  /** The server may have rows although their answers never came: they must not go out twice. */
  private async lookForArrived(): Promise<void> {
    const lists = new Map<Id, IssueRecord[]>();
    let answered = true;
    await settleArrived(async (unit) => {
      const known = lists.get(unit);
      if (known) return known;
      const outcome = await callServer<IssueRecord[]>({
        path: Global.GET_ISSUES,
        fields: { drawing_plan_id: unit },
        policy: requestPolicy,
      });
      endIfHopeless(outcome);
      if (!outcome.ok && outcome.why === 'network') answered = false;
      const issues = asList(outcome.ok ? outcome.data : []);
      lists.set(unit, issues);
      return issues;
    });
    if (answered) return;
    // They wait for the next run, but only once: twice is better than never.
    for (const { id, unanswered } of await requestPendingSyncData()) {
      if (!unanswered || this.handled.has(id) || waited.has(id)) continue;
      waited.add(id);
      this.handled.add(id);
    }
  }
}

/** A row that can't even be prepared stops no other. */
function keepWaiting(error: unknown): Fate {
  if (error instanceof RunEnded) throw error;
  console.error('A row could not be sent', error);
  return 'unanswered';
}

function databaseError(reason: unknown): RunEnded {
  console.error('The queue failed', reason);
  return new RunEnded('Database Error!');
}

function mustSucceed(written: WriteResult): void {
  if (written !== 'OK') throw databaseError(written);
}

/** What still waits for the server. A queue that can't be read ends the run. */
export const requestPendingSyncData = (): Promise<QueuedRow[]> =>
  pendingRows().catch((error: unknown) => {
    throw databaseError(error);
  });

/** A row without the id of its issue waits for the new issue that it is linked to; an edit waits for the earlier ones. */
function isReady({ id, action, issue_id }: QueuedRow, pending: QueuedRow[]): boolean {
  if (action !== 'Edit_Issue') return action === 'Add_Issue' || (action === 'Add_Info' && !!issue_id);
  const isEarlier = (other: QueuedRow) => other.action === action && other.id < id && sameId(other.issue_id, issue_id);
  return !!issue_id && !pending.some(isEarlier);
}
