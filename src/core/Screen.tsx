import React from 'react';
import { appState } from '@/platform/appLife';
import { onHardwareBack } from '@/platform/hardwareBack';
import type { RouteName, RouteParams } from './navigation/routeTable';
import { dialogsOf, dropDialogs, hasAlert, Left, untilLeft, whenAnswered, type Dialogs } from './dialogs';
import { inTurn } from './helpers/turns';
import { forgetForm, keepForm, readForm, type KeptForm } from './keptForms';
import { filesAreIn, filesFor } from './phone/comingFiles';
import { setLogEvent } from './phone/usageReports';
import { callServer, type CallingScreen, type Outcome, type ServerCall } from './server/call';
import { onReach } from './server/onReach';
import { forgetLastTry, noteLastTry, sendEntry, type EntryToSend } from './server/sendEntry';
import { sessionMark } from './session/sessionMark';
import { readingLock, sharedOverlay, type Waiting } from './sharedOverlay';
import { closeScreen, openRoute, openScreens, watchScreen } from './navigation/openRoute';

export interface ScreenProps {
  navigation: {
    addListener(event: 'focus' | 'blur', listener: () => void): () => void;
    isFocused(): boolean;
    setParams(params: object): void;
  };
  route: { key: string; name: string; params?: object };
}

export interface ScreenState {
  /** The loading overlay shows. */
  bln_Loading?: Waiting;
}

interface Reading {
  answer?: Promise<unknown>;
  /** Ends the press that waits for it, if one does. */
  giveUp?: () => void;
}

/**
 * What every screen repeats: it follows focus, the back button and the connection, makes server
 * calls under its overlay, and ends its timers when it is left. A screen fills in the moments it needs.
 */
export abstract class Screen<Params extends object = object, State extends ScreenState = ScreenState> extends React.Component<
  ScreenProps,
  State
> {
  /** The name that analytics gets when the screen opens; with a sub-category where there is one. */
  protected pageName?: string | [page: string, subCategory: string];

  /**
   * What makes it the same screen, such as the bill that it shows. Opened for another one it begins anew, over the
   * first; opened without any it means the one that is open. A screen without this is always the same.
   */
  static sameFor?: (params: never) => unknown;

  /** The screen was left: what still arrives changes nothing. */
  gone = false;

  // Its questions and messages show while it is in front, and go with it: what waits for an answer then stops.
  private readonly dialogs = dialogsOf(this);
  readonly tell = this.dialogs.tell;
  readonly alertDialog = this.dialogs.alertDialog;
  /** What it asks gives up what a press still reads, which would open its page behind the question. */
  readonly askYesNo: Dialogs['askYesNo'] = (question) => {
    this.giveUpReading();
    return this.dialogs.askYesNo(question);
  };
  readonly showAlert = this.dialogs.showAlert;
  readonly chooseFrom = this.dialogs.chooseFrom;
  readonly pickFrom = this.dialogs.pickFrom;
  readonly askBy = this.dialogs.askBy;

  private endings: (() => void)[] = [];
  /** What presses began, while it is under way. */
  private work = new Map<string, Promise<void>>();
  /** What presses read before they go on, by what it is of. */
  private readings = new Map<unknown, Reading>();
  /** The parameters from which some were taken already. */
  private taken?: { from?: object; names: PropertyKey[] };
  private releaseBack?: () => void;
  /** What waits until the screen is in front again. */
  private steps: (() => unknown)[] = [];
  private turns = inTurn();

  /** After the first drawing. */
  protected onMount?(): void;
  /** Each time the screen comes to the front, the first time included, and when it is opened again while in front. */
  protected onFocus?(): void;
  protected onBlur?(): void;
  protected onUnmount?(): void;
  /** The connection was lost or came back, as it does after a maintenance. */
  protected onConnection?(online: boolean): void;

  /** Asks before something is lost that was entered here. The way back waits for the answer, and so does a tapped message. */
  mayLeave?(): Promise<boolean>;
  private leaving?: Promise<boolean>;
  /** Asks so: whoever goes back and then taps a message is asked once. True where there is nothing to ask. */
  mayBeLeft = (): Promise<boolean> =>
    (this.leaving ??= (this.mayLeave?.() ?? Promise.resolve(true)).finally(() => (this.leaving = undefined)));
  /** What it is a part of, where several screens ask the same: only the last one does. */
  readonly partOf?: string;

  /** The hardware back button and the header's back control. */
  protected onBack(): void | Promise<void> {
    if (!this.mayLeave) return this.goBack();
    return this.mayBeLeft().then((may) => {
      if (may) this.goBack();
    });
  }

  get params(): Partial<Params> {
    return this.props.route.params ?? {};
  }

  /** A parameter that counts once: the next look finds none, until the screen is opened with it again. */
  protected takeParam<Name extends keyof Params & string>(name: Name): Params[Name] | undefined {
    const from = this.props.route.params;
    if (this.taken?.from !== from) this.taken = { from, names: [] };
    const value = this.taken?.names.includes(name) ? undefined : this.params[name];
    if (value === undefined) return undefined;
    this.taken?.names.push(name);
    this.props.navigation.setParams({ [name]: undefined });
    return value;
  }

  /**
   * Runs what a press begins, question and requests included. A press that comes meanwhile does nothing:
   * nothing is asked or sent twice.
   *
   *     private submit = () =>
   *       this.oneAtATime(async () => {
   *         if (await this.askYesNo({ message: 'Submit?' })) await this.requestSubmit();
   *       });
   *
   * It waits for what was just chosen for the form and isn't in it yet, such as a photo.
   * What runs without the overlay leaves the rest of the page free: it says what it is, and only the same press waits. It
   * waits for no photo.
   */
  async oneAtATime(work: () => void | Promise<void>, what = 'the page'): Promise<void> {
    if (this.work.has(what)) return;
    let end = () => undefined as void;
    this.work.set(what, new Promise((resolve) => (end = resolve)));
    try {
      if (what !== 'the page' || !filesFor(this).length || (await filesAreIn(this))) await work();
    } catch (error) {
      if (!(error instanceof Left)) throw error;
    } finally {
      this.work.delete(what);
      end();
    }
  }

  /**
   * What a press has to read before it can go on, under the overlay. After some seconds the overlay offers "Cancel".
   * Whoever takes it, or wants to leave the page, has given the press up: it ends here, and what still arrives is kept on
   * the phone, but opens, chooses, sends and tells nothing.
   *
   *     const outcome = await this.readFirst((press) => fetchData('info', unit_id, { screen: press }));
   *
   * Where it says what it is `of`, such as a message, whoever presses the same again gets the answer that is on its way.
   * A 'free' one has no overlay: everything else can be pressed, and what replaces it begins with `giveUpReading`.
   */
  async readFirst<T>(read: (press: CallingScreen) => Promise<T>, how: 'free' | { of?: unknown } = {}): Promise<T> {
    const isFree = how === 'free';
    const { of = {} }: { of?: unknown } = isFree ? {} : how;
    const reading: Reading = this.readings.get(of) ?? {};
    this.readings.set(of, reading);
    let giveUp = () => undefined as void;
    const givenUp = new Promise<never>((_, reject) => {
      giveUp = () => {
        reading.giveUp = undefined;
        reject(new Left());
      };
    });
    reading.giveUp = giveUp;
    const press: CallingScreen = {
      get gone() {
        return !reading.giveUp;
      },
      // Of what fails while nobody waits nobody hears: the next press asks anew.
      alertDialog: (...texts) => (reading.giveUp ? this.alertDialog(...texts) : void this.readings.delete(of)),
      showOverlay: () => () => undefined,
      askedBy: 'press',
    };
    let endOverlay = isFree ? () => undefined : this.showOverlay();
    const cancelOffer = this.after(readingLock, () => {
      if (isFree) return;
      const endLock = endOverlay;
      endOverlay = this.showOverlay(giveUp);
      endLock();
    });
    try {
      return await Promise.race([(reading.answer ??= read(press)) as Promise<T>, givenUp]);
    } finally {
      // Whoever pressed the same again waits for it now.
      if (reading.giveUp === giveUp) {
        reading.giveUp = undefined;
        this.readings.delete(of);
      }
      cancelOffer();
      endOverlay();
    }
  }

  giveUpReading(): void {
    this.readings.forEach(({ giveUp }) => giveUp?.());
  }

  /** For what leads elsewhere: it waits until the user has read what became of what is being sent, or asked about. */
  sending = (): Promise<void> | undefined =>
    !this.leaving && (this.state?.bln_Loading === true || hasAlert(this)) ? this.work.get('the page') : undefined;

  /** Sends what a form adds, such as a visit. True when the server has it. After a try without an answer it asks first. */
  sendEntry<Entry>(entered: EntryToSend<Entry>): Promise<boolean> {
    return sendEntry(this, entered);
  }

  /** The form that it is, or is a step of. */
  get formKey(): string {
    return this.partOf ?? this.props.route.key;
  }

  private leaveForm = (): void => {
    if ([...openScreens.values()].some(({ partOf }) => partOf === this.formKey)) return;
    forgetLastTry(this.formKey);
    // Nobody leaves a form while another app is in front: the phone does so to make room for that.
    if (appState() !== 'background') this.forgetEntered();
  };

  /**
   * For a form that outlives an app that the phone closes: the name under which it is kept, and what is entered by now, or
   * nothing as long as nothing is. That is kept with each change until the form is left or sent, and whoever opens the form
   * again finds it by `enteredBefore`. Photos go as soon as they aren't in it. A form that has to be loaded gets its name
   * when it is there: who leaves before forgets nothing.
   *
   *     protected override keptAs = `remarks on ${this.params.id}`;
   *     protected override toKeep() {
   *       return this.state.remarks ? { remarks: this.state.remarks } : undefined;
   *     }
   *     protected onMount() {
   *       void this.enteredBefore<State>().then((before) => before && this.setState(before));
   *     }
   */
  protected keptAs?: string;
  protected toKeep?(): object | undefined;
  private keptText?: string;
  private readonly begunIn = sessionMark();

  /** What was entered here when the phone closed the app. What was on its way then counts as a try without an answer. */
  protected async enteredBefore<Kept extends object>(): Promise<Kept | undefined> {
    const form = this.keptAs ? await readForm<Kept>(this.keptAs) : undefined;
    if (form?.sent) noteLastTry(this.formKey, form.sent);
    return form?.entered;
  }

  private keepEntered(): void {
    const entered = this.toKeep?.();
    const text = JSON.stringify(entered);
    if (text !== this.keptText) this.keep({ entered });
    this.keptText = text;
  }

  /** For `sendEntry`: the phone may close the app before the answer is there. */
  keepTry = (sent: unknown): void => this.keep({ sent });

  private keep(changes: KeptForm): void {
    if (this.keptAs && this.begunIn === sessionMark()) keepForm(this.keptAs, changes);
  }

  /** The server has what was entered. A form that doesn't go out by `sendEntry` says so before it tells its user. */
  forgetEntered = (): void => {
    if (this.keptAs) forgetForm(this.keptAs);
    this.keptAs = undefined;
  };

  componentDidMount(): void {
    const { navigation, route } = this.props;
    if (this.pageName) setLogEvent(...([this.pageName].flat() as [string, string?]));
    this.until(navigation.addListener('focus', this.enter));
    this.until(navigation.addListener('blur', this.leave));
    this.until(watchScreen(route.key, this));
    this.until(this.leaveForm);
    this.until(() => dropDialogs(this));
    if (this.onConnection) this.until(onReach((online) => this.byItself(() => this.onConnection?.(online))));
    this.keepEntered();
    this.onMount?.();
  }

  componentDidUpdate(): void {
    this.keepEntered();
  }

  componentWillUnmount(): void {
    this.gone = true;
    this.leave();
    this.endings.forEach((end) => end());
    this.onUnmount?.();
  }

  /** For the navigation: it came to the front, or was opened again there. */
  refocus = (): void => this.enter();

  private enter = () => {
    this.releaseBack ??= onHardwareBack(() => {
      // A second press may come before the question of the first is drawn.
      if (!hasAlert(this)) this.back();
      return true;
    });
    this.onFocus?.();
    const steps = this.steps;
    this.steps = [];
    steps.forEach(untilLeft);
  };

  private leave = () => {
    if (this.releaseBack) this.onBlur?.();
    this.giveUpReading();
    this.readings.clear();
    this.releaseBack?.();
    this.releaseBack = undefined;
  };

  /** Back. Under the overlay of what is sent it does nothing, under one with "Cancel" the same as that. */
  back = (): void => {
    const waiting = this.state?.bln_Loading;
    if (typeof waiting === 'function') waiting();
    else if (waiting !== true) untilLeft(() => this.onBack());
  };

  /** Runs when the screen is left: for whatever it subscribed to. */
  until(end: () => void): void {
    this.endings.push(end);
  }

  /** Runs something later, unless the screen is left before. Returns what cancels it. */
  after(milliseconds: number, run: () => unknown): () => void {
    const timer = setTimeout(() => untilLeft(run), milliseconds);
    const cancel = () => clearTimeout(timer);
    this.until(cancel);
    return cancel;
  }

  askedBy?: 'page';

  /**
   * What the screen does with nobody asking, as when the connection is back: what it requests here fails in silence. It
   * holds until the first `await`: what is requested after that isn't asked for in silence any more.
   */
  byItself<T>(run: () => T): T {
    this.askedBy = 'page';
    try {
      return run();
    } finally {
      this.askedBy = undefined;
    }
  }

  isInFront = (): boolean => !this.gone && this.props.navigation.isFocused();

  /**
   * Takes a step when this screen is in front: at once, or on the return from a call or whatever else covers it. The
   * step goes with the screen.
   */
  whenInFront(step: () => unknown): void {
    if (this.gone) return;
    if (this.isInFront()) untilLeft(step);
    else this.steps.push(step);
  }

  /**
   * Opens a screen, once this one is in front and what it has told is read. With `from` the new one lies over that
   * one, and the way back leads there.
   */
  open<Name extends RouteName>(route: Name, params?: RouteParams<Name>, from?: RouteName): void {
    const step = () => {
      if (from) openRoute(from);
      openRoute(route, params);
    };
    whenAnswered(this, () => this.whenInFront(step));
  }

  /** Closes this screen and no other, whatever lies in front, once what it has told is read. */
  goBack(): void {
    whenAnswered(this, () => !this.gone && closeScreen(this.props.route.key));
  }

  /**
   * For lists and other things that are asked for more than once: an older answer never replaces a newer one, nor what
   * the user has changed since. Call it when asking, and what it returns when the answer is there:
   *
   *     const isNews = this.asks('bills');
   *     const outcome = await this.call(…);
   *     if (outcome.ok && isNews()) this.setState({ bills: outcome.data });
   */
  asks(what = ''): () => boolean {
    const isNews = this.turns.asks(what);
    return () => !this.gone && isNews();
  }

  /** The user has changed something of it: answers to what was asked before are old. */
  hasChanged(what = ''): void {
    this.turns.hasChanged(what);
  }

  /** A server call of this screen. */
  call<T>(call: Omit<ServerCall, 'screen'>): Promise<Outcome<T>> {
    return callServer<T>({ ...call, screen: this });
  }

  /** Runs something under the loading overlay, which ends with it, whatever happens. Calls with `overlay: 'show'` do so by themselves. */
  async underOverlay<T>(work: () => Promise<T>, waiting?: Waiting): Promise<T> {
    const end = this.showOverlay(waiting);
    try {
      return await work();
    } finally {
      end();
    }
  }

  /**
   * An answer that is only read. The loading overlay goes with it, or after some seconds, without one: nobody is locked
   * in by a line that gives no answer.
   */
  answerSoon<T>(answer: Promise<T>): Promise<T | undefined> {
    const patience = new Promise<undefined>((resolve) => this.after(readingLock, () => resolve(undefined)));
    return this.underOverlay(() => Promise.race([answer, patience]));
  }

  /** For `callServer`, which ends it before it tells of a failure. */
  readonly showOverlay = sharedOverlay((bln_Loading) => {
    if (!this.gone) this.setState({ bln_Loading } as Pick<State, 'bln_Loading'>);
  });
}
