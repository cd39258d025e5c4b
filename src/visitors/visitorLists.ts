import { Global } from '@/core/Global';
import { asList, sameId, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import type { FavouriteVisitorRecord, VisitRecord } from './records';

const reading = { os: false, rules: { versions: 'never', userNotFound: 'alert' } } satisfies Partial<ServerCall>;

/** What an answer tells of a list: nothing where it brought none. */
interface Told<T> {
  outcome: Outcome<unknown>;
  records?: T[];
}

/** Servers put `null` or an empty text where a record was. */
const recordsIn = <T>(list: T[] | undefined): T[] => asList(list).filter(Boolean);

/** The visits to a unit, those to come or those that are over. */
export async function requestVisits(
  screen: Screen,
  tab: 'upcoming' | 'history',
  unit: Id,
  call?: Partial<ServerCall>,
): Promise<Told<VisitRecord>> {
  const name = `${tab}_visitors`;
  const outcome = await screen.call<Record<string, VisitRecord[]>>({
    path: tab === 'upcoming' ? Global.UPCOMING_VISITOR : Global.HISTORY_VISITOR,
    fields: { drawing_plan_id: unit },
    lists: [name],
    ...reading,
    ...call,
  });
  const visits = outcome.ok ? outcome.data?.[name] : undefined;
  return { outcome, records: visits && recordsIn(visits) };
}

/** The favourites belong to the user, whatever unit is chosen. */
export async function requestFavourites(screen: Screen, call?: Partial<ServerCall>): Promise<Told<FavouriteVisitorRecord>> {
  const outcome = await screen.call<{ visitors?: FavouriteVisitorRecord[] }>({
    path: Global.LIST_FAVOURITE_VISITOR,
    fields: { client_id: Global.CLIENT_ID },
    lists: ['visitors'],
    asReceived: true,
    ...reading,
    ...call,
  });
  return { outcome, records: outcome.ok && outcome.data ? recordsIn(outcome.data.visitors) : undefined };
}

/** For a look that nobody has asked for. */
export const unasked = { rules: policies.background } satisfies Partial<ServerCall>;

/**
 * What the server has now of a record that it refused to change or to end: somebody else may have done so. 'gone' when it
 * stands in no list any more; servers refuse lists that are empty. Nothing when the answers don't tell, as where the
 * server refuses whatever it is asked, in the same words.
 */
export function findAgain<T extends { id?: Id | null }>(record: T, refusal: string, lists: Told<T>[]): T | 'gone' | undefined {
  const found = lists.flatMap(({ records }) => records ?? []).find(({ id }) => sameId(id, record.id));
  const isTold = ({ outcome, records }: Told<T>) =>
    !!records || (!outcome.ok && outcome.why === 'refused' && outcome.message !== refusal);
  return found ?? (lists.every(isTold) ? 'gone' : undefined);
}
