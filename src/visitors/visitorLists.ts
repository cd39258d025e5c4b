import { Global } from '@/core/Global';
import { idsOf, type Id } from '@/core/records';
import { tellsList } from '@/kit';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import type { FavouriteVisitorRecord, VisitRecord } from './records';

/** The visits to come that the server named last, by the unit that was asked about. */
const listed = new Map<string, Id[]>();

export const knownVisits = (unit: Id): Id[] | undefined => listed.get(String(unit));

const reading = { rules: { versions: 'never', userNotFound: 'alert' } } satisfies Partial<ServerCall>;

/** For looks into a list for something that was sent: servers refuse lists that are empty. */
export const looking = { rules: { ...reading.rules, refusal: 'empty' }, overlay: 'show' } satisfies Partial<ServerCall>;

/** The visits to a unit, those to come or those that are over: in `upcoming_visitors` or `history_visitors`. */
export async function requestVisits(screen: Screen, tab: 'upcoming' | 'history', unit: Id, call?: Partial<ServerCall>) {
  const outcome = await screen.call<Record<string, VisitRecord[]>>({
    path: tab === 'upcoming' ? Global.UPCOMING_VISITOR : Global.HISTORY_VISITOR,
    fields: { drawing_plan_id: unit },
    lists: [`${tab}_visitors`],
    os: false,
    ...reading,
    ...call,
  });
  if (tellsList(outcome) && tab === 'upcoming')
    listed.set(String(unit), idsOf(outcome.ok ? outcome.data?.upcoming_visitors : []));
  return outcome;
}

/** The favourites belong to the user, whatever unit is chosen. */
export const requestFavourites = (screen: Screen, call?: Partial<ServerCall>) =>
  screen.call<{ visitors?: FavouriteVisitorRecord[] }>({
    path: Global.LIST_FAVOURITE_VISITOR,
    fields: { client_id: Global.CLIENT_ID },
    lists: ['visitors'],
    os: false,
    ...reading,
    ...call,
  });
