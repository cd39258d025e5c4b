import { Global } from '@/core/Global';
import { newestFirst, type Id, type IssueRecord } from '@/core/records';
import type { CallingScreen } from '@/core/server/call';
import { noInternet } from '@/core/server/failures';
import { checkOfflineData } from '@/outbox/queuedInLists';
import { fetchData, isOutdated, keptData, saysNone } from '@/core/unit/data';

interface Options {
  screen: CallingScreen;
  /** Asks the server also where the phone keeps the issues. */
  anew?: boolean;
  /** The issues that the list is about; all of them when not given. */
  only?: (issue: IssueRecord) => boolean;
  /** Gets them with what waits on the phone laid over them, newest first; 'failed' when nobody can tell them. */
  show: (issues: IssueRecord[] | 'failed') => unknown;
}

/** The issues of a unit for a list: those that the phone keeps at once, and the server's when they come. */
export async function loadUnitIssues(unit: Id, { screen, anew, only = () => true, show }: Options): Promise<void> {
  /** While the server's aren't known, those that wait on the phone show, if there are any. */
  const showAll = async (issues?: IssueRecord[]) => {
    const all = newestFirst(await checkOfflineData(issues ?? [], unit)).filter(only);
    show(issues || all.length ? all : 'failed');
  };
  const kept = keptData('issues', unit);
  if (kept) await showAll(kept);
  if (!Global.INTERNET) {
    if (kept) return;
    noInternet(screen);
    return showAll();
  }
  // The first issues of a unit may have come since it had none.
  if (kept?.length && !anew && !isOutdated('issues', unit)) return;
  const outcome = await fetchData('issues', unit, { screen, overlay: kept ? undefined : 'while reading' });
  if (outcome.ok && outcome.data) await showAll(outcome.data);
  else if (!kept) await showAll(saysNone('issues', unit, outcome) ? [] : undefined);
}
