import type { Dialogs } from '../dialogs';
import { Global } from '../Global';
import { sameWords } from '../helpers/text';
import { sameId, type Id } from '../records';
import { readList, storeRecord } from '../storage/store';
import { fateOf, type CallingScreen, type Outcome } from './call';
import { noInternet } from './failures';

/**
 * What must not arrive twice, such as a booking. An attempt without an answer may have arrived all the same: it is
 * noted on the phone, for its user, and looked for before anything goes out again under its name, whatever form, day
 * or start of the app that is.
 */
export interface Once<Entry> {
  /** What is done to what: `cancel appointment 7`. Nothing else goes by that name. */
  what: string;
  /** What goes out, without secrets. */
  entry: Entry;
  send: () => Promise<Outcome<unknown>>;
  /**
   * Whether the server shows what was sent then, looked for as a person would. `known` are the ids that were given
   * with it. Nothing when that can't be found out, which has been told.
   */
  hasArrived: (sent: Entry, known: Id[]) => Promise<boolean | undefined>;
  /**
   * The ids of what the server had before: of two alike entries that are both wanted, one is new. A function tells them
   * when it goes out: the look for the last try may have found more. It returns nothing where the list never came: one
   * that is alike may be an old one then, and the user decides.
   */
  known?: Id[] | (() => Id[] | undefined);
  /**
   * The user may have changed the entry before the next try. When the first has arrived, it `stays` as it is; or the
   * changed one `may follow` as another one, if the user wants both. Without this only the deed counts.
   */
  changed?: 'stays' | 'may follow';
  /** The form that it is entered in. Of what `may follow`, another entry in another form is another thing. */
  form?: string;
}

interface Attempt {
  user: Id;
  what: string;
  form?: string;
  entry: unknown;
  known?: Id[];
  at: number;
}

const key = 'UNANSWERED';
const longest = 30 * 24 * 60 * 60 * 1000;

const attempts = (): Attempt[] => (readList<Attempt>(key) ?? []).filter(({ at }) => Date.now() - at < longest);

const attemptsOf = (what: string): Attempt[] =>
  attempts().filter((each) => each.what === what && sameId(each.user, Global.USER_ID));

const forget = (done: Attempt[]): void =>
  storeRecord(
    key,
    attempts().filter((each) => !done.some(({ at, what }) => at === each.at && what === each.what)),
  );

function note({ what, form, entry, known = [] }: Pick<Once<unknown>, 'what' | 'form' | 'entry' | 'known'>): Attempt {
  // The time tells two of them apart.
  const at = Math.max(Date.now(), ...attempts().map((each) => each.at + 1));
  const ids = typeof known === 'function' ? known() : known;
  const attempt = { user: Global.USER_ID, what, form, entry, known: ids, at };
  storeRecord(key, [...attempts(), attempt]);
  return attempt;
}

async function lookFor<Entry>({ entry, known }: Attempt, hasArrived: Once<Entry>['hasArrived']) {
  const arrived = await hasArrived(entry as Entry, known ?? []);
  return arrived && !known ? undefined : arrived;
}

/** Looks for what went out without an answer under that name. Nothing when it isn't known of one of them. */
export async function hasLostArrived<Entry>({ what, hasArrived }: Pick<Once<Entry>, 'what' | 'hasArrived'>) {
  for (const attempt of attemptsOf(what).reverse()) {
    const arrived = await lookFor(attempt, hasArrived);
    if (arrived !== false) return arrived;
    forget([attempt]);
  }
  return false;
}

/** The look for what the server shows nowhere: whether it has arrived, only its sender can decide. */
export async function senderDecides(screen: CallingScreen): Promise<undefined> {
  if (!Global.INTERNET) noInternet(screen);
}

/** The user has been told that it arrived: the next one under that name is another one. */
export const forgetLost = (what: string): void => forget(attemptsOf(what));

/** True when the server has it. */
export async function sendOnce<Entry>(asker: Pick<Dialogs, 'tell' | 'askYesNo'>, once: Once<Entry>): Promise<boolean> {
  const { what, entry, form, changed } = once;
  const isSameEntry = (attempt: Attempt) => !changed || sameWords(attempt.entry, entry);
  const isMeant = (attempt: Attempt) => changed !== 'may follow' || isSameEntry(attempt) || attempt.form === form;
  const tries = attemptsOf(what).filter(isMeant).reverse();
  for (const attempt of tries) {
    const arrived = await lookFor(attempt, once.hasArrived);
    if (arrived === undefined && !(await mayGoOutAgain(asker))) return false;
    if (arrived === undefined) break;
    forget(arrived ? tries : [attempt]);
    if (!arrived) continue;
    if (isSameEntry(attempt)) return true;
    const news = 'Your first try has arrived, without your later changes.';
    if (changed === 'may follow') {
      if (await asker.askYesNo({ message: `${news}\n\nSend the changed one as well?` })) break;
      return true;
    }
    await asker.tell('Alert', news);
    return true;
  }
  // On the phone first: the app may be closed while it is on its way.
  const attempt = note(once);
  const outcome = await once.send();
  const fate = fateOf(outcome);
  if (fate === 'refused' || fate === 'unsent') forget([attempt]);
  // What nobody could tell of the tries before is settled by one that was taken, once the user hears of it.
  if (fate === 'taken' && outcome.ok) forget([...tries, attempt]);
  return outcome.ok;
}

/** Nobody can tell whether the last try has arrived: whoever wants it sent all the same takes that upon themselves. */
async function mayGoOutAgain({ askYesNo }: Pick<Dialogs, 'askYesNo'>): Promise<boolean> {
  if (!Global.INTERNET) return false;
  return askYesNo({ message: "We couldn't find out whether your last try has arrived.\n\nSend it again all the same?" });
}
