import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { fetchProjectList } from '@/core/unit/projects';
import type { FavouriteVisitorRecord, VisitRecord } from './records';

/** Keeps the user's projects fresh while a visit is entered. It goes out whatever the phone thinks of its connection. */
export const refreshProjects = (screen: Screen) =>
  fetchProjectList({ screen, policy: policies.sessionData, rules: { offline: 'send' }, speedNote: '' });

/** What a form sends of visitors: the user hears of every failure, and the server logs it. */
export const sendingVisitor = {
  os: false,
  information: false,
  rules: { versions: 'always', refusal: 'alert and log', empty: 'refusal' },
  report: 'fields',
  overlay: 'show',
} satisfies Partial<ServerCall>;

/** Under this key the phone keeps the visits to come, as the lists showed them last. */
export const keptVisits = 'UPCOMINGVISITOR';

/** The visits to a unit, those to come or those that are over: in `upcoming_visitors` or `history_visitors`. */
export const requestVisits = (screen: Screen, tab: 'upcoming' | 'history', unit: Id, overlay?: 'show') =>
  screen.call<Record<string, VisitRecord[] | null>>({
    path: tab === 'upcoming' ? Global.UPCOMING_VISITOR : Global.HISTORY_VISITOR,
    fields: { drawing_plan_id: unit },
    os: false,
    rules: { versions: 'never', userNotFound: 'alert' },
    overlay,
  });

/** The favourites belong to the user, whatever unit is chosen. */
export const requestFavourites = (screen: Screen, overlay?: 'show') =>
  screen.call<{ visitors?: FavouriteVisitorRecord[] }>({
    path: Global.LIST_FAVOURITE_VISITOR,
    fields: { client_id: Global.CLIENT_ID },
    os: false,
    rules: { versions: 'never', userNotFound: 'alert' },
    overlay,
  });
