import { getLanguage } from '@/strings/getLanguage';

export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
}

interface Question {
  kind: 'alert';
  title: string;
  message: string;
  buttons: AlertButton[];
  /** A tap beside the alert or the back button closes it. */
  dismissable: boolean;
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

interface Pick {
  kind: 'list';
  title: string;
  placeholder: string;
  items: PickItem[];
  chosen?: string;
  choose: (value?: string) => void;
}

export type Dialog = (Question | Choice | Pick) & { key: number };

/** Dialogs wait in a queue and are shown one after another: a second one never hides the first. */
const waiting: Dialog[] = [];
let lastKey = 0;
let redraw: () => void = () => undefined;

function add(dialog: Question | Choice | Pick) {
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
}

export function watchDialogs(listener: () => void): () => void {
  redraw = listener;
  return () => {
    redraw = () => undefined;
  };
}

export function showAlert(title: string, message: string, buttons?: AlertButton[], options?: { dismissable?: boolean }): void {
  // One cause can fail several requests at once; what only informs is told once.
  const informs = !buttons?.some(({ onPress }) => onPress);
  if (informs && waiting.some((each) => each.kind === 'alert' && each.title === title && each.message === message)) return;
  add({
    kind: 'alert',
    title,
    message,
    buttons: buttons?.length ? buttons : [{ text: getLanguage('OK') }],
    dismissable: options?.dismissable ?? false,
  });
}

/** A one-button alert. Missing texts become "Alert", no message and "OK". */
export function alertDialog(title?: string, message?: string, button?: string): void {
  showAlert(title || 'Alert', message || '', [{ text: button || 'OK' }]);
}

interface YesNo {
  title?: string;
  message: string;
  yes: () => void;
  no?: () => void;
}

/** Asks a question that has to be answered with `NO` or `YES`. */
export function askYesNo({ title = getLanguage('ALERT'), message, yes, no }: YesNo): void {
  showAlert(title, message, [
    { text: getLanguage('NO'), style: 'destructive', onPress: no },
    { text: getLanguage('YES'), onPress: yes },
  ]);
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
 * chooses nothing: the empty text. Closing the list gives no answer.
 */
export function pickFrom(title: string, placeholder: string, items: PickItem[], chosen?: string): Promise<string | undefined> {
  return new Promise((resolve) => add({ kind: 'list', title, placeholder, items, chosen, choose: resolve }));
}
