import { policies, type Policy } from '@/core/server/policies';
import { type Outcome } from '@/core/server/call';
import { Global } from '@/core/Global';
import { getLanguage } from '@/core/getLanguage';
import type { WriteResult } from '@/core/storage/database';
import { whyNotKept } from '@/core/storage/storageFull';

/** One run of the engine, as its steps see it. */
export interface Run {
  /** Shows a step, counted from 1, and how many entries it has. */
  begin(step: number, total: number): void;
  /** Shows how many entries of the step are done. */
  progress(done: number, total: number): void;
  /** Waits. The run ends there when it was stopped or its session is over. */
  pause(milliseconds: number): Promise<void>;
  /** What the alert at the end says besides: why rows were refused, what was left out. */
  readonly notes: Set<string>;
  /** The names of units that could not be downloaded. */
  readonly missingUnits: Set<string>;
}

/** Ends a run early. The message says why; without one the user knows already, or has left. */
export class RunEnded extends Error {}

/** The user is told why the queue failed. */
export function databaseError(reason: unknown): RunEnded {
  console.error('The queue failed', reason);
  return new RunEnded(whyNotKept(reason, 'Database Error!'));
}

/** A queue that can't be written ends what is under way, before the server has what could not be noted. */
export function mustSucceed(written: WriteResult): void {
  if (written !== 'OK') throw databaseError(written);
}

/** The pause before each row of the queue, and between steps. */
export const intTimeoutForAPI = 500;
/** The pause after a row that was not sent, and after each download. */
export const intTimeoutForRequestErrorLog = 1000;

/** A run shows no alert for a single request. Maintenance and the end of the session concern the whole app. */
export const requestPolicy: Policy = {
  ...policies.background,
  maintenance: true,
  tokenExpired: 'session',
  userNotFound: 'logout',
};

/** Ends the run when no other request would fare better. */
export function endIfHopeless(outcome: Outcome<unknown>): void {
  if (outcome.ok) return;
  const { why } = outcome;
  if (why === 'expired' || why === 'superseded') throw new RunEnded();
  if (why === 'maintenance') throw new RunEnded('The server is currently undergoing maintenance.');
  if (!Global.INTERNET) throw new RunEnded(getLanguage('NO_INTERNET'));
}
