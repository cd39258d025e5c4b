import { Global } from '@/core/Global';
import { asList, type Id } from '@/core/records';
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
