import type { Screen } from '../Screen';
import { Global } from '../Global';
import { mayHaveArrived, type Outcome } from './call';

/**
 * What a form adds, such as a visit or a booking. A press on "Submit" sends what the page shows, at once. Where no answer
 * comes it may have arrived all the same: the open form remembers what went out, and the next press asks before it sends
 * again. What changes or ends something needs none of this: it goes out again by `this.call`.
 */
export interface EntryToSend<Entry> {
  /** What goes out, as far as it tells two tries apart. */
  entry: Entry;
  send: () => Promise<Outcome<unknown>>;
  /**
   * Where a second one costs money or can't be taken back: whether the server has exactly this, after a try without an
   * answer. Nothing when nobody can tell. It asks in silence.
   */
  hasArrived?: (sent: Entry) => Promise<boolean | undefined>;
  /** With it: what the user is told of a try that has arrived with other entries, as "Court 1, 9 March 2027, 9:00 AM". */
  nameOf?: (sent: Entry) => string;
  /** There can only be one: the first stands, and the way goes on here. */
  onlyOne?: () => unknown;
  /** The form isn't over with it: what was entered stays on the phone until the form says otherwise. */
  staysOpen?: true;
}

/** What went out without an answer, by the form. The steps of one share it, and it goes with the last of them. */
const unanswered = new Map<string, { entry: unknown }>();

export const noteLastTry = (form: string, entry: unknown): unknown => unanswered.set(form, { entry });
export const lastTryOf = (form: string): { entry: unknown } | undefined => unanswered.get(form);
export const forgetLastTry = (form: string): boolean => unanswered.delete(form);

type Form = Pick<Screen, 'formKey' | 'tell' | 'askYesNo' | 'answerSoon' | 'keepTry' | 'forgetEntered'>;

/** True when the server has what the page shows. */
export async function sendEntry<Entry>(screen: Form, entered: EntryToSend<Entry>): Promise<boolean> {
  const { formKey: form } = screen;
  const { entry, send } = entered;
  const last = lastTryOf(form) as { entry: Entry } | undefined;
  if (last && Global.INTERNET) {
    const next = await afterNoAnswer(screen, last.entry, entered);
    if (next !== 'send') return next;
  }
  screen.keepTry(entry);
  const outcome = await send();
  if (outcome.ok) return hasTaken(screen, entered);
  if (mayHaveArrived(outcome)) noteLastTry(form, entry);
  screen.keepTry(lastTryOf(form)?.entry);
  return false;
}

function hasTaken(screen: Form, { staysOpen }: Pick<EntryToSend<unknown>, 'staysOpen'>): true {
  forgetLastTry(screen.formKey);
  if (staysOpen) screen.keepTry(undefined);
  else screen.forgetEntered();
  return true;
}

/** What becomes of a press after a try without an answer: it is there already, or isn't wanted, or goes out. */
async function afterNoAnswer<Entry>(
  screen: Form,
  sent: Entry,
  { entry, hasArrived, nameOf, onlyOne, staysOpen }: EntryToSend<Entry>,
): Promise<boolean | 'send'> {
  if (!hasArrived || !(await screen.answerSoon(hasArrived(sent)))) {
    const message = "We don't know if your last submission arrived. Sending again may submit it twice.\n\nSend again?";
    return (await screen.askYesNo({ message })) && 'send';
  }
  const news = 'Your last try has arrived';
  if (JSON.stringify(sent) === JSON.stringify(entry)) {
    hasTaken(screen, { staysOpen });
    await screen.tell('Alert', `${news}.`);
    return true;
  }
  const found = `${news}: ${nameOf?.(sent) ?? 'without your later changes'}.`;
  if (!onlyOne) return (await screen.askYesNo({ message: `${found}\n\nSend this one as well?` })) && 'send';
  await screen.tell('Alert', found);
  forgetLastTry(screen.formKey);
  screen.keepTry(undefined);
  await onlyOne();
  return false;
}
