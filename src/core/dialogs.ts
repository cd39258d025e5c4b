import type React from 'react';
import { getLanguage } from './getLanguage';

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
  /** Of one that only informs: done when it was read. */
  read?: Promise<void>;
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

export type Dialog = (Question | Choice | PickFrom | Own) & { key: number };

/** Dialogs wait in a queue and are shown one after another: a second one never hides the first. */
const waiting: Dialog[] = [];
let lastKey = 0;
let redraw: () => void = () => undefined;

function add(dialog: Question | Choice | PickFrom | Own) {
  waiting.push({ ...dialog, key: ++lastKey });
  redraw();
}

export function currentDialog(): Dialog | undefined {
  return waiting[0];
}

/** Takes the dialog in front away; what its button does runs after that, so that it can ask the next question. */
export function closeDialog(key: number, then?: () => void): void {
  if (waiting[0]?.key !== key) return;
  waiting.shift();
  redraw();
  then?.();
  if (!waiting.length) closed.splice(0).forEach((go) => go());
}

const closed: (() => void)[] = [];

/** Waits until nothing is left to read or to answer: a field takes the focus only then. */
export function allAnswered(): Promise<void> {
  return new Promise((resolve) => (waiting.length ? closed.push(resolve) : resolve()));
}

export function watchDialogs(listener: () => void): () => void {
  redraw = listener;
  return () => {
    redraw = () => undefined;
  };
}

/** An alert whose buttons do something of their own; most screens only need the two functions below. */
export function showAlert(
  title: string,
  message: string,
  buttons: AlertButton[],
  more?: Pick<Question, 'mark' | 'onClose'>,
): void {
  add({ kind: 'alert', title, message, buttons, ...more });
}

/** Tells something. Missing texts become "Alert", no message and "OK". */
export const alertDialog = (title?: string, message?: string, button?: string): void => void tell(title, message, button);

/**
 * The same for what has a next step, which waits until the user has read it: `await tell('Alert', 'Deleted.')`.
 * One cause can fail several requests at once: while an alert waits, the same one isn't told again.
 */
export function tell(title?: string, message?: string, button?: string, mark?: Mark): Promise<void> {
  const alert = { kind: 'alert', title: title || 'Alert', message: message || '' } as const;
  const same = waiting.find((each) => each.kind === 'alert' && each.title === alert.title && each.message === alert.message);
  if (same?.kind === 'alert' && same.read) return same.read;
  let onPress = (): void => undefined;
  const read = new Promise<void>((resolve) => (onPress = resolve));
  add({ ...alert, buttons: [{ text: button || 'OK', onPress }], mark, read });
  return read;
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

/** Asks a question that has to be answered with `NO` or `YES`: `if (await askYesNo({ message })) …`. */
export function askYesNo({ title = getLanguage('ALERT'), message, no, yes, noStyle, mark }: YesNo): Promise<boolean> {
  return new Promise((resolve) => {
    const refuse = () => resolve(false);
    const buttons: AlertButton[] = [
      { text: no ?? getLanguage('NO'), style: mark ? 'cancel' : (noStyle ?? 'destructive'), onPress: refuse },
      { text: yes ?? getLanguage('YES'), onPress: () => resolve(true) },
    ];
    showAlert(title, message, buttons, mark && { mark, onClose: refuse });
  });
}

/**
 * Offers a list of choices that rises from the lower edge. The last option is the way out, "Cancel";
 * closing the sheet without a choice counts as that option.
 */
export function chooseFrom(title: string, options: string[], destructive?: number): Promise<number> {
  return new Promise((resolve) => add({ kind: 'sheet', title, options, destructive, choose: resolve }));
}

/**
 * Offers a list of any length, with the present choice marked. Its first row is the placeholder, which
 * chooses nothing: the empty text; without one something has to be chosen. Closing the list gives no answer.
 */
export function pickFrom(
  title: string,
  placeholder: string | undefined,
  items: PickItem[],
  chosen?: string,
  texts?: PickTexts,
): Promise<string | undefined> {
  return new Promise((resolve) => add({ kind: 'list', title, placeholder, items, chosen, choose: resolve, ...texts }));
}

/** Shows a sheet or card of another kind, such as a calendar, above everything until it gives an answer or is closed. */
export function askBy<T>(title: string, draw: (answer: (value?: T) => void) => React.ReactNode): Promise<T | undefined> {
  return new Promise((resolve) => add({ kind: 'own', title, draw, choose: (value) => resolve(value as T | undefined) }));
}
