import { Global } from '@/core/Global';
import type { CallingScreen, Outcome } from '@/core/server/call';
import { storeRecord } from '@/core/storage/store';
import type { ServiceCategory } from './records';
import { browse } from './browse';

/** The categories of services. */
export async function requestCategories(screen: CallingScreen): Promise<Outcome<ServiceCategory[]>> {
  const outcome = await browse<ServiceCategory[]>(screen, Global.SERVICE_CATEGORY);
  if (outcome.ok && outcome.data?.length) storeRecord('SERVICE_CATEGORY', outcome.data);
  return outcome;
}
