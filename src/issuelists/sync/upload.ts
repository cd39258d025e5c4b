import { sameId, type Id } from '@/core/records';
import { callServer, wasTaken } from '@/core/server/call';
import { markUnanswered, pendingRows, updateServerID, updateServerID_Fail, type QueuedRow } from '@/core/storage/queue';
import { findPhoto, removePhoto } from '@/platform/photoFiles';
import { getLanguage } from '@/strings/getLanguage';
import { ArrivedIssues } from './arrivedIssues';
import { newPhotos, rowRequest } from './rowRequest';
import { endIfHopeless, intTimeoutForAPI, intTimeoutForRequestErrorLog, requestPolicy, RunEnded, type Run } from './run';

/** After so many rows without an answer in succession, the server counts as out of reach. */
const patience = 3;

type Fate = 'taken' | 'refused' | 'unanswered';

/**
 * Sends the queue, one row after another. A row leaves it only when the server took it. One that was
 * refused is marked, one that got no answer stays as it was: both go out again with the next upload.
 */
export class Upload {
  private readonly tried = new Set<number>();
  private readonly arrived = new ArrivedIssues();
  /** The pause before the next row counts from here. What the phone does meanwhile takes no time of its own. */
  private restsSince = Date.now();

  constructor(private readonly run: Run) {}

  async sendAll(): Promise<void> {
    let silence = 0;
    while (silence < patience) {
      // Read anew for each row: those that are linked to a new issue know its id by then.
      const pending = await readQueue();
      const open = pending.filter(({ id }) => !this.tried.has(id));
      this.run.progress(this.tried.size, this.tried.size + open.length);
      const ready = open.filter((row) => isReady(row, pending));
      // Those that got no answer before go last, so that they never stand in the way.
      const row = ready.find(({ unanswered }) => !unanswered) ?? ready[0];
      if (!row) return;
      this.tried.add(row.id);
      const fate = await this.send(row).catch(keepWaiting);
      silence = fate === 'unanswered' ? silence + 1 : 0;
      if (fate === 'taken') dropPhotos(row, pending);
      else {
        await this.run.pause(intTimeoutForRequestErrorLog);
        this.restsSince = Date.now();
      }
    }
    throw new RunEnded(getLanguage('SERVER_ERROR'));
  }

  private async send(row: QueuedRow): Promise<Fate> {
    const known = row.unanswered && row.action === 'Add_Issue' ? await this.arrived.find(row) : undefined;
    if (known) return markTaken(row, known);
    const found = await Promise.all(newPhotos(row).map(findPhoto));
    const photos = found.filter((uri) => uri !== undefined);
    if (photos.length < found.length) this.run.notes.add('Photos that are no longer on this phone were left out.');
    // A queue that can't be written ends the run here, before the server has what could not be marked.
    const noted = await markUnanswered(row);
    if (noted !== 'OK') throw databaseError(noted);

    await this.run.pause(intTimeoutForAPI - (Date.now() - this.restsSince));
    const outcome = await callServer<{ issue_id?: Id }>({ ...rowRequest(row, photos), policy: requestPolicy });
    this.restsSince = Date.now();
    if (wasTaken(outcome)) return markTaken(row, outcome.reply?.Data?.issue_id);
    endIfHopeless(outcome);
    if (!outcome.ok && outcome.why === 'network') return 'unanswered';
    await updateServerID_Fail(row);
    if (!outcome.ok && outcome.message) this.run.notes.add(outcome.message);
    return 'refused';
  }
}

async function markTaken(row: QueuedRow, issue_id?: Id): Promise<Fate> {
  const marked = await updateServerID(row, issue_id);
  if (marked !== 'OK') throw databaseError(marked);
  return 'taken';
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

/** The server has the row's photos now. Those that another row sends as well stay. */
function dropPhotos(row: QueuedRow, pending: QueuedRow[]): void {
  const needed = new Set(pending.filter(({ id }) => id !== row.id).flatMap(newPhotos));
  for (const photo of newPhotos(row).filter((path) => !needed.has(path)))
    removePhoto(photo).catch((error: unknown) => console.warn('A photo was not deleted', error));
}
