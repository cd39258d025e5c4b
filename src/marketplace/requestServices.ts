import { Global } from '@/core/Global';
import type { Screen } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { storeRecord } from '@/core/storage/store';
import type { ServiceCategory, ServiceListing } from './records';
import { browse } from './browse';

/** The categories of services. */
export async function requestCategories(screen: Pick<Screen, 'call'>, overlay?: 'show'): Promise<Outcome<ServiceCategory[]>> {
  const outcome = await browse<ServiceCategory[]>(screen, Global.SERVICE_CATEGORY, { overlay });
  if (outcome.ok && outcome.data?.length) storeRecord('SERVICE_CATEGORY', outcome.data);
  return outcome;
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
