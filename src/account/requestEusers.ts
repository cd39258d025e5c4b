import { Global } from '@/core/Global';
import { asList, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';

/** One household user of a unit, a tenant or a resident. */
export interface EUserRecord {
  user_id?: Id;
  /** As the list shows it. */
  name?: string;
  /** As the edit screen shows it. */
  user_name?: string;
  ic_no?: string;
  email?: string;
  salutation?: string;
  /** Without the country's code. */
  contact?: string;
  dial_code?: string;
  role_name?: string;
  /** "Active", or the user can't sign in. */
  status?: string;
  tenancy_start_date?: string;
  tenancy_end_date?: string;
}

/** Somebody whom the server knows already by the identity number. */
export interface EUserCheckRecord {
  salutation?: string;
  name?: string;
  email?: string;
}

export type UserType = 'Tenant' | 'Resident';

/** The household users of a unit; without `users` when they couldn't be had. */
export async function requestEusers(screen: Screen, unit: Id, overlay?: ServerCall['overlay']) {
  const outcome = await screen.call<{ tenant?: EUserRecord[]; resident?: EUserRecord[] }>({
    path: Global.EUSERLIST,
    fields: { drawing_plan_id: unit },
    os: false,
    lists: ['tenant', 'resident'],
    policy: policies.sessionData,
    rules: { versions: 'never', userNotFound: 'message', refusal: 'silent' },
    overlay,
  });
  const users = outcome.ok ? [...asList(outcome.data?.tenant), ...asList(outcome.data?.resident)] : undefined;
  return { outcome, users };
}
