import { Global } from '@/core/Global';
import type { Screen } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { asList } from '@/core/records';
import { storeRecord } from '@/core/storage/store';
import type { ServiceCategory, ServiceListing } from './records';

/** A request of whoever looks around: it needs no account. */
export const browse = <T>(
  screen: Pick<Screen, 'call'>,
  path: string,
  { fields = { client_id: Global.CLIENT_ID }, ...more }: Pick<ServerCall, 'fields' | 'rules' | 'overlay'> = {},
) => screen.call<T>({ path, token: false, os: 'IMEI', fields, policy: policies.measured, ...more });

/** The categories of services; nothing when the server doesn't tell. */
export async function requestCategories(screen: Pick<Screen, 'call'>, overlay?: 'show'): Promise<ServiceCategory[] | undefined> {
  const outcome = await browse<ServiceCategory[]>(screen, Global.SERVICE_CATEGORY, { overlay });
  if (!outcome.ok || !outcome.data) return undefined;
  const categories = asList(outcome.data);
  if (categories.length) storeRecord('SERVICE_CATEGORY', categories);
  return categories;
}

/** The services that the user offers. Servers may refuse the list to somebody who has none. */
export const requestOwnServices = (screen: Pick<Screen, 'call'>): Promise<Outcome<ServiceListing[]>> =>
  screen.call<ServiceListing[]>({
    lists: 'Data',
    path: Global.SERVIES_LISTING,
    fields: { client_id: Global.CLIENT_ID },
    policy: policies.measured,
    rules: { refusal: 'empty' },
    overlay: 'show',
  });
