import type React from 'react';
import { getLanguage } from './getLanguage';
import { emergencyInFront, navigationRef, screenInFront, type MountedScreen } from './navigation/openRoute';

export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
}

/** A picture over the title that tells at a glance what it is about. */
export type Mark = 'success' | 'warning' | 'pending' | 'question' | { picture: string };

interface Question {
  kind: 'alert';
  title: string;
  message: string;
  buttons: AlertButton[];
  mark?: Mark;
  /** What a tap beside it or the back button does; without it both do nothing. */
  onClose?: () => void;
  /** It only informs: told again while it waits, it is the same. */
  informs?: true;
}

interface Choice {
  kind: 'sheet';
  title: string;
  options: string[];
  destructive?: number;
  choose: (index: number) => void;
}

/** One row of a list to pick from. */
export interface PickItem {
  value: string;
  label: string;
}

interface PickTexts {
  /** A line under the title. */
  subtitle?: string;
  /** What the search field says while it is empty. */
  search?: string;
}

interface PickFrom extends PickTexts {
  kind: 'list';
  title: string;
  placeholder?: string;
  items: PickItem[];
  chosen?: string;
  choose: (value?: string) => void;
}

interface Own {
  kind: 'own';
  title: string;
  /** Its content, which ends it by giving the answer. */
  draw: (answer: (value?: unknown) => void) => React.ReactNode;
  choose: (value?: unknown) => void;
}

type Content = Question | Choice | PickFrom | Own;

export type Dialog = Content & {
  key: number;
  /** It shows while its screen is in front, so that it covers no call, and goes with it. Without one it is the app's own. */
  owner?: MountedScreen;
  /** Of the app's own: it shows during calls too. */
  urgent?: boolean;
  /** It has been seen: what was entered in it stays while something else is in front. */
  seen?: true;
  /** Done when it was answered. */
  answer: Promise<unknown>;
  /** Ends it without an answer. */
  drop: () => void;
};

/** A screen was left while something waited for an answer there. Nobody has to hear of it. */
export class Left extends Error {}

/** Runs what a screen does by itself, until it is left. */
export function untilLeft(work: () => unknown): void {
  const end = (error: unknown) => {
    if (!(error instanceof Left)) throw error;
  };
  const done = work();
  if (done instanceof Promise) done.catch(end);
}

/** Dialogs wait in a queue and are shown one after another: a second one never hides the first. */
let waiting: Dialog[] = [];
let lastKey = 0;
let redraw: () => void = () => undefined;

/** Nothing lies over a call or a call for help but its own questions. */
const mayShow = ({ owner, urgent }: Dialog): boolean => (owner ? owner.isInFront() : urgent || !emergencyInFront());

/** An alert lies over what the user has opened, such as a list to pick from, and that comes back after it. */
export const currentDialog = (): Dialog | undefined =>
  waiting.find((dialog) => dialog.kind === 'alert' && mayShow(dialog)) ?? waiting.find(mayShow);

/** Whether a screen has told or asked something that isn't answered yet. */
export const hasAlert = (owner: MountedScreen): boolean => waiting.some((each) => each.kind === 'alert' && each.owner === owner);

/** The dialog in front, and those that wait unseen behind another screen with what was entered in them. */
export function drawnDialogs(): { dialog: Dialog; covered: boolean }[] {
  const current = currentDialog();
  if (current) current.seen = true;
  return waiting.filter(({ seen }) => seen).map((dialog) => ({ dialog, covered: dialog !== current }));
}

/** Takes a dialog away; what its button does runs after that, so that it can ask the next question. */
export function closeDialog(key: number, then?: () => void): void {
  if (!waiting.some((dialog) => dialog.key === key)) return;
  waiting = waiting.filter((dialog) => dialog.key !== key);
  redraw();
  then?.();
  tellAnswered();
}

/** A screen was left, or a session has ended and all screens with it: their dialogs end without an answer. */
export function dropDialogs(owner?: MountedScreen): void {
  const dropped = waiting.filter((dialog) => dialog.owner && (!owner || dialog.owner === owner));
  if (!dropped.length) return;
  waiting = waiting.filter((dialog) => !dropped.includes(dialog));
  redraw();
  dropped.forEach(({ drop }) => drop());
  tellAnswered();
}

/** What goes on when all dialogs are closed, or all those of a screen. */
let after: { owner?: MountedScreen; go: () => void }[] = [];

const isAnswered = (owner?: MountedScreen): boolean =>
  owner ? !waiting.some((dialog) => dialog.owner === owner) : !currentDialog();

function tellAnswered(): void {
  const due = after.filter(({ owner }) => isAnswered(owner));
  after = after.filter((each) => !due.includes(each));
  due.forEach(({ go }) => go());
}

/** Goes on when a screen has nothing left to read or to answer: at once, where it has no dialog. */
export function whenAnswered(owner: MountedScreen | undefined, go: () => void): void {
  if (isAnswered(owner)) go();
  else after.push({ owner, go });
}

/** Waits until a screen, or without one the whole app, has nothing left to read or to answer: a field takes the focus only then. */
export const allAnswered = (owner?: MountedScreen): Promise<void> => new Promise((resolve) => whenAnswered(owner, resolve));

/** Whoever draws the dialogs hears of each change, and looks again when another screen comes to the front. */
export function watchDialogs(listener: () => void): () => void {
  redraw = listener;
  const release = navigationRef.addListener('state', listener);
  return () => {
    redraw = () => undefined;
    release();
  };
}

interface YesNo {
  title?: string;
  message: string;
  no?: string;
  yes?: string;
  /** Without it, and without a picture, the first answer is drawn in red. */
  noStyle?: 'cancel';
  /** A question with a picture can also be closed, which means no. */
  mark?: Mark;
}

/** What a message says without the speed, or the name of the home's request, that may follow. */
const newsOf = (message: string): string | undefined => message.split(/\n\nInternet Speed: |requestIssues$/)[0];

/** The dialogs of one owner. Each screen has its own: `await this.tell(…)`. */
export function dialogsOf(owner?: MountedScreen, urgent?: boolean) {
  /** Adds a dialog and waits for its answer. Of a screen that was left nothing is asked any more. */
  const ask = <T>(make: (answer: (value: T) => void) => Content): Promise<T> => {
    let end!: { give: (value: T) => void; drop: () => void };
    const answer = new Promise<T>((give, reject) => (end = { give, drop: () => reject(new Left()) }));
    // Who doesn't wait for it needn't hear that it was dropped.
    answer.catch(() => undefined);
    if (owner?.gone) end.drop();
    else {
      waiting.push({ ...make(end.give), key: ++lastKey, owner, urgent, answer, drop: end.drop });
      redraw();
    }
    return answer;
  };

  /** An alert whose buttons do something of their own; most screens only need `tell` and `askYesNo`. */
  const showAlert = (title: string, message: string, buttons: AlertButton[], more?: Pick<Question, 'mark' | 'onClose'>): void =>
    void ask(() => ({ kind: 'alert', title, message, buttons, ...more }));

  /**
   * Tells something that has a next step, which waits until the user has read it: `await this.tell('Alert', 'Deleted.')`.
   * Missing texts become "Alert", no message and "OK". One cause can fail several requests at once: while an alert
   * waits, its message isn't told again under another title, such as the time, or with another speed below it.
   */
  const tell = (title = 'Alert', message = '', button = 'OK', mark?: Mark): Promise<void> => {
    const text = { title: title || 'Alert', message, button: button || 'OK' };
    const same = waiting.find(
      (each) =>
        each.kind === 'alert' &&
        each.informs &&
        each.owner === owner &&
        newsOf(each.message) === newsOf(message) &&
        (message || each.title === text.title),
    );
    if (same) return same.answer as Promise<void>;
    return ask<void>((resolve) => ({
      kind: 'alert',
      informs: true,
      title: text.title,
      message,
      buttons: [{ text: text.button, onPress: () => resolve() }],
      mark,
    }));
  };

  return {
    showAlert,
    tell,
    /** Tells something without a next step. */
    alertDialog: (title?: string, message?: string, button?: string): void => void tell(title, message, button),

    /** Asks a question that has to be answered with `NO` or `YES`: `if (await this.askYesNo({ message })) …`. */
    askYesNo: ({ title = getLanguage('ALERT'), message, no, yes, noStyle, mark }: YesNo): Promise<boolean> =>
      ask<boolean>((answer) => ({
        kind: 'alert',
        title,
        message,
        buttons: [
          { text: no ?? getLanguage('NO'), style: mark ? 'cancel' : (noStyle ?? 'destructive'), onPress: () => answer(false) },
          { text: yes ?? getLanguage('YES'), onPress: () => answer(true) },
        ],
        mark,
        onClose: mark && (() => answer(false)),
      })),

    /**
     * Offers a list of choices that rises from the lower edge. The last option is the way out, "Cancel";
     * closing the sheet without a choice counts as that option.
     */
    chooseFrom: (title: string, options: string[], destructive?: number): Promise<number> =>
      ask<number>((choose) => ({ kind: 'sheet', title, options, destructive, choose })),

    /**
     * Offers a list of any length, with the present choice marked. Its first row is the placeholder, which
     * chooses nothing: the empty text; without one something has to be chosen. Closing the list gives no answer.
     */
    pickFrom: (
      title: string,
      placeholder: string | undefined,
      items: PickItem[],
      chosen?: string,
      texts?: PickTexts,
    ): Promise<string | undefined> =>
      ask<string | undefined>((choose) => ({ kind: 'list', title, placeholder, items, chosen, choose, ...texts })),

    /** Shows a sheet or card of another kind, such as a calendar, above everything until it gives an answer or is closed. */
    askBy: <T>(title: string, draw: (answer: (value?: T) => void) => React.ReactNode): Promise<T | undefined> =>
      ask<T | undefined>((choose) => ({ kind: 'own', title, draw, choose: (value) => choose(value as T | undefined) })),
  };
}

export type Dialogs = ReturnType<typeof dialogsOf>;

/** What the app itself says, whatever screen is in front. */
export const appDialogs = dialogsOf();

/** What it says about a call for help, or before it can be used at all: this shows during calls, too. */
export const urgentDialogs = dialogsOf(undefined, true);

/** For what was just pressed, where the screen isn't at hand: `await dialogsHere().chooseFrom(…)`. After an answer of the server it may be another one. */
export const dialogsHere = (): Dialogs => dialogsOf(screenInFront());
