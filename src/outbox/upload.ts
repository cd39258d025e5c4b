import { Global } from '@/core/Global';
import { sameId, type Id, type IssueRecord } from '@/core/records';
import { callServer, fateOf, type Fate } from '@/core/server/call';
import { asEdit, asSent, issuesIn, type Arrival } from './lostAnswers';
import { markTaken, settleArrived } from './arrival';
import type { WriteResult } from '@/core/storage/database';
import { whyNotKept } from '@/core/storage/full';
import { newPhotos, noteSent, pendingRows, updateServerID_Fail, type QueuedRow } from './queue';
import { findPhoto } from '@/platform/photoFiles';
import { getLanguage } from '@/core/getLanguage';
import { rowRequest } from './rowRequest';
import { endIfHopeless, intTimeoutForAPI, intTimeoutForRequestErrorLog, requestPolicy, RunEnded, type Run } from './run';

/** After so many rows without an answer in succession, the server counts as out of reach. */
const patience = 3;

/** How many runs each row has waited since it went out, because nobody could say whether the server has it. */
const waited = new Map<number, number>();

/**
 * Sends the queue, one row after another. A row leaves it only when the server took it; all others go out
 * again with the next upload. Those that went out before without an answer are looked for first, as
 * `lostAnswers.ts` says, and come last, so that they never stand in the way.
 */
export class Upload {
  /** The rows that this run is done with. */
  private readonly handled = new Set<number>();
  /** How the rows stand that went out before. */
  private arrivals = new Map<number, Arrival>();
  private total = 0;
  private silence = 0;
  /** The pause before the next row counts from here. What the phone does meanwhile takes no time of its own. */
  private restsSince = performance.now();

  constructor(private readonly run: Run) {}

  async sendAll(): Promise<void> {
    this.arrivals = await this.lookForArrived();
    this.letWait();
    await this.sendEach(({ unanswered }) => !unanswered);
    await this.sendEach(() => true);
    await this.lookForArrived();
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
        this.restsSince = performance.now();
      }
      if (this.silence === patience) throw new RunEnded(getLanguage('SERVER_ERROR'));
    }
  }

  private async send(row: QueuedRow): Promise<Fate> {
    const arrival = this.arrivals.get(row.id);
    const issue = arrival?.issue ? asEdit(row, arrival.issue) : row;
    const found = await Promise.all(newPhotos(issue).map(findPhoto));
    // What is left of a defect is still worth sending.
    const photos = found.filter((uri) => uri !== undefined);
    if (photos.length < found.length) this.run.notes.add('Photos that are no longer on this phone were left out.');

    await this.run.pause(intTimeoutForAPI - (performance.now() - this.restsSince));
    if (!Global.INTERNET) throw new RunEnded(getLanguage('NO_INTERNET'));
    // A queue that can't be written ends the run here, before the server has what could not be noted.
    const sent = asSent(issue);
    mustSucceed(await noteSent(row, sent));
    waited.delete(row.id);
    const outcome = await callServer<{ issue_id?: Id }>({ ...rowRequest(issue, photos), policy: requestPolicy });
    this.restsSince = performance.now();

    const fate = fateOf(outcome);
    if (fate === 'taken')
      mustSucceed(await markTaken(row, outcome.reply?.Data?.issue_id ?? issue.issue_id, arrival?.state === 'unknown'));
    // What was known before it went out still holds, and the id of the issue that was found.
    else if (fate !== 'unanswered') await noteSent(row, arrival?.issue ? sent : row.unanswered);
    if (fate === 'refused') {
      await updateServerID_Fail(row);
      if (!outcome.ok && outcome.message) this.run.notes.add(outcome.message);
    }
    if (fate !== 'taken') endIfHopeless(outcome);
    return fate;
  }

  private async lookForArrived(): Promise<Map<number, Arrival>> {
    const lists = new Map<Id, IssueRecord[] | undefined>();
    return settleArrived(async (unit) => {
      if (lists.has(unit)) return lists.get(unit);
      const outcome = await callServer<IssueRecord[]>({
        lists: 'Data',
        path: Global.GET_ISSUES,
        fields: { drawing_plan_id: unit },
        policy: requestPolicy,
      });
      endIfHopeless(outcome);
      lists.set(unit, issuesIn(outcome));
      return lists.get(unit);
    }).catch((error: unknown) => {
      throw error instanceof RunEnded ? error : databaseError(error);
    });
  }

  /** What may have arrived waits for the next run. A new issue doesn't do so for ever: twice is better than never. */
  private letWait(): void {
    for (const [id, arrival] of this.arrivals) {
      const runs = waited.get(id) ?? 0;
      if (arrival.state !== 'unknown') waited.delete(id);
      else if (arrival.issue_id || runs < patience) {
        waited.set(id, runs + 1);
        this.handled.add(id);
      }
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
  return new RunEnded(whyNotKept(reason, 'Database Error!'));
}

function mustSucceed(written: WriteResult): void {
  if (written !== 'OK') throw databaseError(written);
}

/** What still waits for the server. A queue that can't be read ends the run. */
export const requestPendingSyncData = (): Promise<QueuedRow[]> =>
  pendingRows().catch((error: unknown) => {
    throw databaseError(error);
  });

/** A row without the id of its issue waits for the new issue that it is linked to; an edit waits for what goes before it. */
function isReady({ id, action, issue_id }: QueuedRow, pending: QueuedRow[]): boolean {
  if (action !== 'Edit_Issue') return action === 'Add_Issue' || (action === 'Add_Info' && !!issue_id);
  const isEarlier = (other: QueuedRow) => other.action !== 'Add_Info' && other.id < id && sameId(other.issue_id, issue_id);
  return !!issue_id && !pending.some(isEarlier);
}
