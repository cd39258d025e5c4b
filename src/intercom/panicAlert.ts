import { onAppState } from '@/platform/appLife';
import { keepRunning } from '@/platform/keepRunning';
import { onReachability } from '@/platform/reachability';
import { Global } from '@/core/Global';
import { urgentDialogs } from '@/core/dialogs';
import { isOpen } from '@/core/navigation/openRoute';
import { asList, cameSince, idsOf, sameId, type Id, type ProjectEntry } from '@/core/records';
import { callServer, wasTaken, type CallingScreen, type Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { makeWay } from '@/core/server/request';
import { timeoutPromise } from '@/core/server/timeout';
import { fetchProjectList } from '@/core/unit/projects';
import { urgentRequest } from './urgentRequest';
import { saysExpired } from '@/core/session/expiry';
import { ofSession, sessionMark } from '@/core/session/sessionMark';
import { ownProjects } from '@/core/unit/ownUnits';

const seconds = 5;
/** Between two attempts to send an alert that didn't get through, in milliseconds. */
const pause = 5000;
/** A line that has died keeps a request for long: after this time the alert goes out once more beside it. */
const patience = 15_000;
/** How long an alert waits for what is looked up before it. */
const lookingTime = 3000;
/** For so long an alert that is new in the unit's list is this one. Later it may be another's, whom the guards have left again. */
const freshness = 120_000;

/** Guards have come by then. Who opens the app again may need them anew, and mustn't read that they are on their way. */
const arrivalTime = 3_600_000;

export const calm = 'Please Remain Calm, We Are On Our Way To Assist You!';

const notice = { title: 'Security Alert', text: 'Sending your alert. No answer yet.' };

interface PanicRecord {
  id?: Id;
}

/** What the server refuses is said wherever the user is. That the session is over stands in the panic screen, with the way out of it. */
const noScreen: CallingScreen = {
  gone: false,
  showOverlay: () => () => undefined,
  alertDialog(title, message = '', button) {
    if (!saysExpired(message)) urgentDialogs.alertDialog(title, message, button);
  },
};

/** The alerts of one emergency that stand with the server: one that went out again after a lost answer is there twice. */
interface Noted {
  ids: Id[];
  /** Of these the server knows that help has come. */
  closed: Id[];
  /** Help has come. */
  isOver?: true;
}

const nothing = (): Noted => ({ ids: [], closed: [] });

/** unsent: the countdown has run out, but the server hasn't taken the alert; taken: help is on its way. */
type Stage = 'idle' | 'counting' | 'sending' | 'unsent' | 'taken';

/**
 * The panic alert from the press of the button until help is on its way. It belongs to no screen: whoever
 * leaves the panic screen or locks the phone has called for help all the same. Only the user calls it off.
 */
class PanicAlert {
  stage: Stage = 'idle';
  intCountDown = seconds;
  /** An alert that didn't get through is sent again by itself; one that the server refuses isn't. */
  goesOn = false;
  /** Nobody can be called before the user has signed in again. */
  isExpired = false;
  /** An alert waits for its answer: another press beside it would only call help twice. */
  underWay = false;

  /** Each press of the button begins another alert: what still arrives of those before changes nothing. */
  private press = 0;
  private session = 0;
  private unit: Id = '';
  private noted = nothing();
  /** The unit's alerts that the server had before this one, once it has told them, and when it did. */
  private known?: { ids: Id[]; at: number };
  private endings: (() => void)[] = [];
  private redraw: () => void = () => undefined;
  /** Opens the panic screen, once the start-up road has led home. */
  private openScreen?: () => void;

  /** There is nowhere to send anybody to, and no other try changes that. */
  get hasNoUnit(): boolean {
    return !this.unit && !!ownProjects();
  }

  follow(open: () => void): () => void {
    this.openScreen = open;
    return () => {
      if (this.openScreen === open) this.openScreen = undefined;
    };
  }

  /** For the panic screen, from its first drawing on. */
  watch(redraw: () => void): () => void {
    this.redraw = redraw;
    // Help has come, and the page of that still slides away; or the session is another one.
    if (this.noted.isOver || this.session !== sessionMark()) this.close();
    redraw();
    return () => {
      if (this.redraw === redraw) this.redraw = () => undefined;
    };
  }

  private change(next: Partial<Pick<PanicAlert, 'stage' | 'intCountDown' | 'goesOn' | 'isExpired' | 'underWay'>>): void {
    Object.assign(this, next);
    const isOnItsWay = ['counting', 'sending'].includes(this.stage) || this.goesOn;
    keepRunning('alert', isOnItsWay ? notice : undefined);
    this.redraw();
  }

  private stopWaiting(): void {
    this.endings.splice(0).forEach((end) => end());
  }

  countDown = (): void => {
    this.callOff();
    if (this.session !== sessionMark() || this.unit !== Global.UNIT_ID) this.noted = nothing();
    this.session = sessionMark();
    this.unit = Global.UNIT_ID;
    this.known = undefined;
    void this.findLost();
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

  /** The user ends the call. An alert that the server has all the same shows again: guards are on their way. */
  endCall = (): void => {
    const mayHaveArrived = this.goesOn;
    this.callOff();
    if (mayHaveArrived) void this.findLost();
  };

  /** Nothing more is sent. */
  callOff = (): void => {
    this.stopWaiting();
    this.press += 1;
    this.change({ stage: 'idle', intCountDown: seconds, goesOn: false, isExpired: false, underWay: false });
  };

  /** The user wants no help, also none that may be on its way. */
  close(): void {
    this.callOff();
    this.noted = nothing();
  }

  /** The panic screen was left: help that is on its way needs nothing more from it, and the next alert is a new one. */
  leave(): void {
    if (this.stage === 'taken') this.close();
    // The sign-in has come in its place. An answer that is still to come says by itself what became of the alert.
    if (this.stage !== 'idle' && !this.underWay && this.session !== sessionMark()) this.endWithSession();
  }

  /** Looks for alerts that the server has taken since the press, though no answer told so. */
  private async findLost(): Promise<void> {
    const { press, noted } = this;
    this.unit ||= await findUnit();
    const outcome = await callServer<{ panics?: PanicRecord[] }>({
      ...urgentRequest(Global.PANICLIST, { drawing_plan_id: this.unit }),
      lists: ['panics'],
      policy: policies.background,
      rules: { offline: 'send' },
    });
    if (!outcome.ok || !outcome.data || press !== this.press || noted !== this.noted) return;
    // A unit that never called for help may have an empty list in place of the record.
    const panics = asList(outcome.data.panics);
    if (!this.known || Math.abs(Date.now() - this.known.at) > freshness) this.known = { ids: idsOf(panics), at: Date.now() };
    const lost = idsOf(cameSince([...this.known.ids, ...noted.ids], panics));
    if (!lost.length) return;
    noted.ids.push(...lost);
    this.take(press, undefined, noted);
  }

  /** Failures of the line show in the panic screen alone: no message may lie between the user and help. */
  requestPanicAlert = async (): Promise<void> => {
    if (this.underWay) return;
    this.stopWaiting();
    if (this.session !== sessionMark()) return this.endWithSession();
    const { press, noted } = this;
    const isFirst = this.stage !== 'unsent';
    this.change({ stage: isFirst ? 'sending' : 'unsent', intCountDown: 0, underWay: true });
    const timer = setTimeout(() => this.take(press), patience);
    this.endings = [() => clearTimeout(timer)];
    // Without a unit and without both lists it goes out, too: help twice is better than never.
    this.unit ||= (await soon(findUnit())) ?? Global.UNIT_ID;
    if (!isFirst) await soon(this.findLost());
    if (press !== this.press || this.stage === 'taken') return;
    // The user's units are still on their way: without one the server may not know where to send anybody, and the next try would
    // lack it, too.
    makeWay(this.unit ? Global.PANICLIST : '/listProject');
    const reply = await callServer<{ panic?: PanicRecord[] }>({
      ...urgentRequest(Global.PANIC, { drawing_plan_id: this.unit }),
      screen: noScreen,
      // What fails again and again is told once.
      rules: {
        userNotFound: 'message',
        ...(isFirst ? { network: 'log, no speed' } : { network: 'silent', statusCode: 'silent' }),
      },
    });
    // Without its id the server has noted no alert, whatever else it says.
    const id = wasTaken(reply) ? asList(reply.reply?.Data?.panic)[0]?.id : undefined;
    if (id != null && !noted.ids.some((each) => sameId(each, id))) noted.ids.push(id);
    if (noted.isOver) void this.requestPanicHelp(noScreen, noted);
    this.take(press, reply, id == null ? undefined : noted);
    // It was called off when it had gone out already, and nobody knows whether it has arrived.
    if (id == null && press !== this.press && noted === this.noted && mayGetThrough(reply)) void this.findLost();
  };

  /** Takes the reply to an alert, or that there is none yet. With `noted` the server has it, whatever was pressed since. */
  private take(press: number, outcome?: Outcome<unknown>, noted?: Noted): void {
    const isOld = noted ? noted !== this.noted : press !== this.press;
    if (isOld || this.stage === 'taken') return;
    if (this.session !== sessionMark()) return this.endWithSession(!!noted);
    this.underWay = false;
    this.stopWaiting();
    if (noted) {
      this.change({ stage: 'taken', intCountDown: seconds, goesOn: false });
      const since = Date.now();
      this.endings = [onAppState((state) => state === 'active' && Date.now() - since > arrivalTime && this.close())];
    } else {
      const isExpired = !!outcome && !outcome.ok && saysExpired(outcome.message);
      this.change({ stage: 'unsent', isExpired, goesOn: !isExpired && (!outcome || mayGetThrough(outcome)) });
      if (this.goesOn) this.sendAgainSoon();
    }
    // The user has gone elsewhere meanwhile. Who has swiped the app away is led there by its next start.
    if (!isOpen('PanicButtonScreen')) this.openScreen?.();
  }

  /** The user has signed out, or was: nobody may believe in help that doesn't come. */
  private endWithSession(isTaken = false): void {
    this.callOff();
    const news = isTaken ? calm : 'Your alert has not reached us. Please log in, and press the panic button again.';
    urgentDialogs.alertDialog('Security Alert', news);
  }

  /** Tells the server that help has come, for every alert that is known to stand there. True when it knows of all. */
  async requestPanicHelp(screen: CallingScreen, noted = this.noted): Promise<boolean> {
    for (const panicId of noted.ids) {
      if (noted.closed.includes(panicId)) continue;
      const request = urgentRequest(Global.PANICHELP, { panic_id: String(panicId) });
      const outcome = await callServer({ ...request, rules: { empty: 'refusal' }, screen });
      if (!outcome.ok || !outcome.data) return false;
      noted.closed.push(panicId);
    }
    return (noted.isOver = true);
  }

  private sendAgainSoon(): void {
    const timer = setTimeout(() => void this.requestPanicAlert(), pause);
    this.endings = [
      () => clearTimeout(timer),
      onReachability((online) => online && void this.requestPanicAlert()),
      onAppState((state) => state === 'active' && void this.requestPanicAlert()),
    ];
  }
}

export const panicAlert = new PanicAlert();

/** What is known within some seconds: a call for help waits no longer. */
const soon = <T>(answer: Promise<T>, time = lookingTime): Promise<T | undefined> =>
  timeoutPromise(answer, time, new Error('Slow')).catch(() => undefined);

/** Whether the same alert may be taken the next time: what failed was the way there, or the server itself. */
function mayGetThrough(outcome: Outcome<unknown>): boolean {
  if (outcome.ok) return false;
  const { why, code = 0 } = outcome;
  return why === 'network' || why === 'maintenance' || (why === 'failed' && code >= 500);
}

/** The list of the user's units that is on its way, for all who wait for it: each that hangs would take a place from the next alert. */
const listing = ofSession((): { answer?: Promise<Outcome<ProjectEntry[]> | undefined> } => ({}));

/** After some time without an answer the next try asks once more beside it. */
function listProjects() {
  const now = listing();
  const ask = () => soon(fetchProjectList({ policy: policies.background }), patience);
  return (now.answer ??= ask().finally(() => (now.answer = undefined)));
}

/** The home screen hasn't chosen a unit yet: the one that it will choose. */
async function findUnit(): Promise<Id> {
  let projects = ownProjects();
  if (!projects?.length) {
    const outcome = await listProjects();
    projects = outcome?.ok ? outcome.data : undefined;
  }
  return Global.UNIT_ID || (asList(projects).find(({ unit }) => unit?.length)?.unit?.[0]?.id ?? '');
}
