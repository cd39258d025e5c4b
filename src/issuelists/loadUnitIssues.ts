import { Global } from '@/core/Global';
import { asList, idsOf, newestFirst, sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import type { CallingScreen } from '@/core/server/call';
import { noInternet } from '@/core/server/failures';
import { checkOfflineData } from '@/outbox/queuedInLists';
import { fetchData, keptData } from '@/core/unit/data';
import { factsOf, type UnitFacts } from '@/core/unit/chosen';
import { ownProjects } from '@/core/unit/own';

/**
 * The unit with an issue: a message may have led to one of another unit than the chosen one. An issue of a common area
 * stands in the lists of the units there.
 */
export function unitOf(issue: Partial<IssueRecord>): UnitFacts {
  const units = asList(ownProjects()).flatMap(({ unit }) => idsOf(unit));
  const lists = (unit: Id) => !!keptData('issues', unit)?.some((each) => sameId(serverId(each), serverId(issue)));
  return factsOf(units.find((id) => sameId(id, issue.plan_id)) ?? [Global.UNIT_ID, ...units].find(lists));
}

/**
 * For `sendOnce`: whether what was done to an issue has arrived, by how the server has the issue now. It may
 * have it no more. Nothing when it couldn't be asked, which was said.
 */
export async function hasArrived(
  screen: CallingScreen,
  { id, plan_id }: { id?: Id; plan_id?: Id },
  shows: (issue?: IssueRecord) => boolean,
): Promise<boolean | undefined> {
  const rules = { refusal: 'silent' } as const;
  const outcome = await fetchData('issues', unitOf({ id, plan_id }).UNIT_ID, { screen, overlay: 'show', rules });
  // A refused list tells nothing of a single issue: what was sent goes out again.
  if (!outcome.ok) return outcome.why === 'refused' ? false : undefined;
  return shows(outcome.data?.find((issue) => sameId(serverId(issue), id)));
}

interface Options {
  screen: CallingScreen;
  /** Asks the server also where the phone keeps the issues. */
  anew?: boolean;
  /** Gets the issues with what waits on the phone laid over them, newest first; 'failed' when nobody can tell them. */
  show: (issues: IssueRecord[] | 'failed') => unknown;
}

/** The issues of a unit for a list: those that the phone keeps at once, and the server's when they come. */
export async function loadUnitIssues(unit: Id, { screen, anew, show }: Options): Promise<void> {
  const showAll = async (issues: IssueRecord[]) => void show(newestFirst(await checkOfflineData(issues.slice(), unit)));
  const kept = keptData('issues', unit);
  if (kept) await showAll(kept);
  if (!Global.INTERNET) {
    if (kept) return;
    noInternet(screen);
    return showAll([]);
  }
  // The first issues of a unit may have come since it had none.
  if (kept?.length && !anew) return;
  const outcome = await fetchData('issues', unit, { screen, overlay: kept ? undefined : 'while reading' });
  if (outcome.ok) await showAll(outcome.data ?? []);
  // Servers refuse a list that is empty.
  else if (!kept && outcome.why === 'refused') await showAll([]);
  else if (!kept) show('failed');
}
