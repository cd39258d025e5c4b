import { appDialogs } from '@/core/dialogs';
import { now } from '@/core/helpers/dates';
import { clearNotificationReminder } from '@/outbox/syncReminder';
import { ofSession, sessionMark } from '@/core/session/sessionMark';
import { storeData_Encrypt } from '@/core/storage/store';
import type { RouteName } from '@/core/navigation/routeTable';
import { getLanguage } from '@/core/getLanguage';
import { refresh, type SyncUnit } from './downloadUnits';
import { intTimeoutForAPI, RunEnded, type Run } from '@/outbox/syncRun';
import { requestPendingSyncData, Upload } from '@/outbox/uploadQueue';

/**
 * The synchronisation: it uploads the offline queue and then downloads the units that the phone keeps
 * for work without a connection. There is one engine for the whole app, with one run at a time. It
 * knows no screen: screens start it, draw `<SyncProgressOverlay of="…" />` over what their own run shall cover, and watch it.
 *
 *     void syncEngine().startSyncData({ from: 'IssueListScreen', upload: true, done: 'Pending Issues submitted.' });
 *     void syncEngine().startSyncData({ from: 'SyncScreen', upload: false, units, done: getLanguage('SYNC_COMPLETED') });
 *
 *     // The queue, SYNC_TIME and the stored lists have changed when a run ends: read them again then.
 *     this.until(syncEngine().watch(({ blnLoading }) => { if (!blnLoading) this.retrieveOfflineData(); }));
 *
 * `startSyncData` resolves when the run has ended; it never fails. What a screen orders during its own run only waits for
 * that one; during another screen's it comes after it. The engine tells the user how a run ended.
 */

export interface SyncState {
  /** A run is under way. */
  blnLoading: boolean;
  loadingMessageStep: string;
  /** Entries of the present step: done, in all, and the percentage. */
  intLoadingCurrentCount: number;
  intLoadingTotalCount: number;
  intLoadingCountPercent: number;
}

export interface SyncOrder {
  /** The screen that shows how far it is. It may end the run with `leave`. */
  from?: RouteName;
  /** Uploads what the signed-in user has queued. */
  upload: boolean;
  /** Downloads these units. When there are none, the pictures of the last ones leave the phone. */
  units?: SyncUnit[];
  /** What the alert "Success" says. */
  done: string;
}

const idle: SyncState = {
  blnLoading: false,
  loadingMessageStep: '',
  intLoadingCurrentCount: 0,
  intLoadingTotalCount: 0,
  intLoadingCountPercent: 0,
};

const stepText = (step: number, steps: number) =>
  `Keep your Mobile Device on until this is done. \n Synchronizing ${step} of ${steps} ...`;

class SyncEngine {
  /** Replaced as a whole at each change. */
  state = idle;

  private watchers = new Set<(state: SyncState) => void>();
  private running?: Promise<void>;

  /** The screen that the run belongs to. */
  private from?: RouteName;
  private stopped = false;
  /** The screens whose orders come after it. */
  private waiting = new Set<RouteName | undefined>();

  /** Whether a screen waits for the end of a run. */
  isFor = (screen: RouteName): boolean => this.state.blnLoading && (this.from === screen || this.waiting.has(screen));

  /**
   * A screen was left: a run that began there ends without a word after the request that is under way,
   * and the rest of the queue waits for the next upload.
   */
  leave(screen: RouteName): void {
    if (this.from === screen) this.stopped = true;
    this.waiting.delete(screen);
  }

  /** The screen opens again, before the run has ended: it goes on. */
  enter(screen: RouteName): void {
    if (this.from === screen) this.stopped = false;
  }

  /** Tells of every change of the state. Returns what ends that. */
  watch = (watcher: (state: SyncState) => void): (() => void) => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  async startSyncData(order: SyncOrder): Promise<void> {
    const session = sessionMark();
    // One that was left may wait for its last reply.
    while (this.running && (this.stopped || this.from !== order.from)) {
      this.waiting.add(order.from);
      this.show({});
      await this.running;
      // Whoever ordered it has left.
      if (!this.waiting.delete(order.from) || session !== sessionMark()) return;
    }
    this.running ??= this.run(order).finally(() => (this.running = undefined));
    await this.running;
  }

  private show(changes: Partial<SyncState>) {
    this.state = { ...this.state, ...changes };
    this.watchers.forEach((watcher) => watcher(this.state));
  }

  private async run(order: SyncOrder): Promise<void> {
    this.from = order.from;
    this.stopped = false;
    const run = this.newRun();
    let why: string | undefined;
    let left = 0;
    try {
      try {
        if (order.upload) {
          run.begin(1, 0);
          await new Upload(run).sendAll();
          await run.pause(intTimeoutForAPI);
        }
        if (order.units) await refresh(run, order.units);
      } finally {
        if (order.upload) left = (await requestPendingSyncData()).length;
      }
    } catch (error) {
      if (!(error instanceof RunEnded)) console.error('The synchronisation failed', error);
      why = error instanceof Error ? error.message : String(error);
    }
    if (why !== '') this.tellEnd(order, run, left, why);
    this.show(idle);
  }

  private newRun(): Run {
    const session = sessionMark();
    return {
      notes: new Set(),
      missingUnits: new Set(),
      begin: (step, total) => {
        // A run that only downloads begins with a text of its own.
        const loadingMessageStep = step === 2 && !this.state.blnLoading ? stepText(2, 5) : stepText(step, 8);
        this.show({ ...idle, blnLoading: true, loadingMessageStep, intLoadingTotalCount: total });
      },
      progress: (done, total) =>
        this.show({
          intLoadingCurrentCount: done,
          intLoadingTotalCount: total,
          intLoadingCountPercent: total && (done / total) * 100,
        }),
      pause: async (milliseconds) => {
        await new Promise((resolve) => setTimeout(resolve, milliseconds));
        if (this.stopped || session !== sessionMark()) throw new RunEnded();
      },
    };
  }

  /** Whatever is left or missing is told. Units that are on the phone count, though an issue may have been refused. */
  private tellEnd({ done, units = [] }: SyncOrder, { notes, missingUnits }: Run, left: number, why?: string) {
    const missing = [...missingUnits].join(', ');
    const failures = [why, left && notSubmitted(left), missing && `These units could not be downloaded: ${missing}.`];
    const told = failures.filter(Boolean);
    const isDone = why === undefined && !missing && (!left || !!units.length);
    const message = [isDone && done, ...told, ...notes].filter(Boolean).join('\n\n');
    if (told.length) appDialogs.alertDialog(getLanguage('ALERT'), message, getLanguage('OK'));
    else successMsgPrompt(message);
    if (isDone) storeData_Encrypt('SYNC_TIME', now('Do MMMM YYYY, hh:mm a'));
  }
}

function successMsgPrompt(message: string) {
  appDialogs.alertDialog('Success', message, getLanguage('OK'));
  void clearNotificationReminder();
}

const notSubmitted = (count: number) =>
  count === 1
    ? '1 item was not submitted. It stays on this phone until you submit it again.'
    : `${count} items were not submitted. They stay on this phone until you submit them again.`;

export const syncEngine = ofSession(() => new SyncEngine());
