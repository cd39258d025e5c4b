import { Global } from '@/core/Global';
import { getLanguage } from '@/core/getLanguage';
import { sameId } from '@/core/records';
import { pendingRows, wasRefused, type QueuedRow } from './queue';
import { askForIssues } from './lostAnswers';
import {
  databaseError,
  endIfHopeless,
  intTimeoutForAPI,
  intTimeoutForRequestErrorLog,
  requestPolicy,
  RunEnded,
  type Run,
} from './syncRun';
import { entryOf, sendIssue, type Sender, type Sending } from './sendIssue';

/** After so many rows without an answer in succession, the server counts as out of reach. */
const patience = 3;

/**
 * Sends the queue, one row after another, in the way that `sendIssue.ts` describes. A row leaves it only when the
 * server took it; all others go out again with the next upload. What went out without an answer comes last, so that
 * it never stands in the way; what has just done so is looked for once in the same upload. How long it rests between two
 * rows stands in `syncRun.ts` (`intTimeoutForAPI`).
 */
export class Upload implements Sender {
  readonly call = { policy: requestPolicy };
  readonly issuesOf = askForIssues(this.call, endIfHopeless);
  /** The rows that this run is done with. */
  private readonly handled = new Set<number>();
  private total = 0;
  private silence = 0;
  /** The pause before the next row counts from here. What the phone does meanwhile takes no time of its own. */
  private restsSince = performance.now();

  constructor(private readonly run: Run) {}

  async sendAll(): Promise<void> {
    await this.sendEach(({ unanswered }) => !unanswered);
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
      const sending = await sendIssue(entryOf(row), this).catch(keepWaiting);
      if (row.unanswered || sending.fate !== 'unanswered') this.handled.add(row.id);
      if (sending.outcome) await this.judge(row, sending);
    }
  }

  async pause(): Promise<void> {
    await this.run.pause(intTimeoutForAPI - (performance.now() - this.restsSince));
    if (!Global.INTERNET) throw new RunEnded(getLanguage('NO_INTERNET'));
  }

  /** What the end of the run tells of a row that went out, and whether it is worth going on. */
  private async judge({ data }: QueuedRow, { fate, outcome, incomplete }: Sending): Promise<void> {
    this.restsSince = performance.now();
    if (incomplete) this.run.notes.add('Photos that are no longer on this phone were left out.');
    this.silence = fate === 'unanswered' ? this.silence + 1 : 0;
    if (fate === 'taken' || !outcome || outcome.ok) return;
    if (fate === 'refused') {
      const issue = [data.unit_name?.unit_name, data.location_name, data.issue_display].filter(Boolean).join(', ');
      const note = [issue, outcome.message].filter(Boolean).join(':\n');
      if (note) this.run.notes.add(note);
    }
    endIfHopeless(outcome);
    await this.run.pause(intTimeoutForRequestErrorLog);
    this.restsSince = performance.now();
    if (this.silence === patience) throw new RunEnded(getLanguage('SERVER_ERROR'));
  }
}

/** A row that can't even be prepared stops no other. */
function keepWaiting(error: unknown): Sending {
  if (error instanceof RunEnded) throw error;
  console.error('A row could not be sent', error);
  return { fate: 'waits' };
}

/** What still waits for the server. A queue that can't be read ends the run. */
export const requestPendingSyncData = (): Promise<QueuedRow[]> =>
  pendingRows().catch((error: unknown) => {
    throw databaseError(error);
  });

/**
 * A row without the id of its issue waits for the new issue that it is linked to. The entries of an issue go out in
 * their order; one that was refused holds nothing up, and gives way to those after it.
 */
function isReady(row: QueuedRow, pending: QueuedRow[]): boolean {
  if (!row.issue_id) return row.action === 'Add_Issue';
  if (row.action === 'Add_Info') return true;
  const others = pending.filter(({ action, issue_id }) => action !== 'Add_Info' && sameId(issue_id, row.issue_id));
  return !others.some((other) => (other.id < row.id ? !wasRefused(other) : other.id > row.id && wasRefused(row)));
}
