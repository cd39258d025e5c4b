import { onAppState } from '@/platform/appLife';
import { keepRunning } from '@/platform/keepRunning';
import { onReachability } from '@/platform/reachability';
import { Global } from '@/core/Global';
import { urgentDialogs } from '@/core/dialogs';
import { isOpen, openRoute } from '@/core/navigation/openRoute';
import { asList, type Id } from '@/core/records';
import { callServer, type CallingScreen, type Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { fetchProjectList } from '@/core/unit/projects';
import { urgentCall } from './urgentCall';
import { sessionMark } from '@/core/session/sessionMark';
import { ownProjects } from '@/core/unit/own';

const seconds = 5;
/** Between two attempts to send an alert that didn't get through, in milliseconds. */
const pause = 5000;
/** A line that has died keeps a request for long: after this time the alert goes out once more beside it. */
const patience = 15_000;

const notice = { title: 'Security Alert', text: 'Your alert is on its way to us.' };

interface PanicReply {
  panic?: { id?: Id }[];
}

/** What the server refuses is said wherever the user is. */
const noScreen: CallingScreen = { ...urgentDialogs, gone: false, showOverlay: () => () => undefined };

/** unsent: the countdown has run out, but the server hasn't taken the alert; taken: help is on its way. */
type Stage = 'idle' | 'counting' | 'sending' | 'unsent' | 'taken';

/**
 * The panic alert from the press of the button until help is on its way. It belongs to no screen: whoever
 * leaves the panic screen or locks the phone has called for help all the same. Only the user calls it off.
 */
class PanicAlert {
  stage: Stage = 'idle';
  intCountDown = seconds;
  panicId: Id = 0;
  /** An alert that didn't get through is sent again by itself; one that the server refuses isn't. */
  goesOn = false;
  /** An alert waits for its answer: another press beside it would only call help twice. */
  underWay = false;

  /** Each press of the button begins another alert: what still arrives of those before changes nothing. */
  private press = 0;
  private session = 0;
  private unit: Id = '';
  private endings: (() => void)[] = [];
  private redraw: () => void = () => undefined;

  watch(redraw: () => void): () => void {
    this.redraw = redraw;
    return () => {
      if (this.redraw === redraw) this.redraw = () => undefined;
    };
  }

  private change(next: Partial<Pick<PanicAlert, 'stage' | 'intCountDown' | 'panicId' | 'goesOn' | 'underWay'>>): void {
    Object.assign(this, next);
    const isOnItsWay = ['counting', 'sending'].includes(this.stage) || this.goesOn;
    keepRunning(isOnItsWay ? notice : undefined);
    this.redraw();
  }

  private stopWaiting(): void {
    this.endings.splice(0).forEach((end) => end());
  }

  countDown = (): void => {
    this.callOff();
    this.session = sessionMark();
    this.unit = Global.UNIT_ID;
    this.change({ stage: 'counting' });
    const start = performance.now();
    const timer = setInterval(() => {
      // By a clock: a busy phone skips ticks. Nobody sets this one, as the network does with the phone's time.
      this.change({ intCountDown: Math.max(0, seconds - Math.round((performance.now() - start) / 1000)) });
      if (!this.intCountDown) void this.requestPanicAlert();
    }, 1000);
    this.endings = [
      () => clearInterval(timer),
      // A locked phone stops the app's timers, and nobody could call the alert off there: it goes out at once.
      onAppState((state) => state === 'background' && void this.requestPanicAlert()),
    ];
  };

  /** Nothing more is sent, and nothing of the alert shows any more. */
  callOff = (): void => {
    this.stopWaiting();
    this.press += 1;
    this.change({ stage: 'idle', intCountDown: seconds, panicId: 0, goesOn: false, underWay: false });
  };

  /** Failures of the line show in the panic screen alone: no message may lie between the user and help. */
  requestPanicAlert = async (): Promise<void> => {
    if (this.underWay) return;
    this.stopWaiting();
    if (this.session !== sessionMark()) return this.callOff();
    const { press } = this;
    const isFirst = this.stage !== 'unsent';
    this.change({ stage: isFirst ? 'sending' : 'unsent', intCountDown: 0, underWay: true });
    const timer = setTimeout(() => this.take(press), patience);
    this.endings = [() => clearTimeout(timer)];
    this.unit ||= await findUnit();
    if (press !== this.press) return;
    const reply = await callServer<PanicReply>({
      ...urgentCall(Global.PANIC, { drawing_plan_id: this.unit }),
      screen: noScreen,
      ...(isFirst ? { rules: { network: 'log, no speed' } } : { policy: policies.background, rules: { offline: 'send' } }),
    });
    this.take(press, reply);
  };

  /** Takes the reply to an alert, or that there is none yet. */
  private take(press: number, outcome?: Outcome<PanicReply>): void {
    if (press !== this.press || this.stage === 'taken') return;
    if (this.session !== sessionMark()) return this.callOff();
    this.underWay = false;
    const id = outcome?.ok ? asList(outcome.data?.panic)[0]?.id : undefined;
    // Without its id the server has noted no alert, whatever else it says.
    if (id != null) {
      this.stopWaiting();
      this.change({ stage: 'taken', intCountDown: seconds, panicId: id, goesOn: false });
    } else {
      this.change({ stage: 'unsent', goesOn: !outcome || mayGetThrough(outcome) });
      if (this.goesOn) this.sendAgainSoon();
    }
    // The user has gone elsewhere meanwhile.
    if (!isOpen('PanicButtonScreen')) openRoute('PanicButtonScreen');
  }

  private sendAgainSoon(): void {
    this.stopWaiting();
    const timer = setTimeout(() => void this.requestPanicAlert(), pause);
    this.endings = [
      () => clearTimeout(timer),
      onReachability((online) => online && void this.requestPanicAlert()),
      onAppState((state) => state === 'active' && void this.requestPanicAlert()),
    ];
  }
}

export const panicAlert = new PanicAlert();

/** Whether the same alert may be taken the next time: what failed was the way there, or the server itself. */
function mayGetThrough(outcome: Outcome<unknown>): boolean {
  if (outcome.ok) return false;
  const { why, code = 0, message } = outcome;
  return why === 'network' || why === 'maintenance' || (why === 'failed' && code >= 500 && message !== 'Token has expired');
}

/** The home screen hasn't chosen a unit yet: the one that it will choose. */
async function findUnit(): Promise<Id> {
  const kept = ownProjects();
  const projects = kept?.length ? kept : (await fetchProjectList({ policy: policies.background })).reply?.Data;
  return Global.UNIT_ID || (asList(projects).find(({ unit }) => unit?.length)?.unit?.[0]?.id ?? '');
}
