import { Global } from '@/core/Global';
import type { Screen } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import type { ServiceListing } from './records';

/** Looks in silence through the services that the user offers. */
export const requestOwnServices = (screen: Pick<Screen, 'call'>): Promise<Outcome<ServiceListing[]>> =>
  screen.call<ServiceListing[]>({
    lists: 'Data',
    path: Global.SERVIES_LISTING,
    fields: { client_id: Global.CLIENT_ID },
    policy: policies.background,
  });
