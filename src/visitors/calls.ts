import { Global } from '@/core/Global';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import type { FavouriteVisitorRecord } from './records';

/** What a form sends of visitors: the user hears of every failure, and the server logs it. */
export const sending = {
  os: false,
  information: false,
  rules: { versions: 'always', refusal: 'alert and log', empty: 'refusal' },
  report: 'fields',
  overlay: 'show',
} satisfies Partial<ServerCall>;

/** The user's favourite visitors; they belong to no unit. */
export const requestFavourites = (screen: Screen) =>
  screen.call<{ visitors?: FavouriteVisitorRecord[] }>({
    path: Global.LIST_FAVOURITE_VISITOR,
    fields: { client_id: Global.CLIENT_ID },
    os: false,
    rules: { versions: 'never', userNotFound: 'alert' },
  });

/** "ImEmPTy" is what some forms of the server write for nothing. */
export const isMissing = (name: string): boolean => !name || name === 'ImEmPTy';
