import type { Id } from '@/core/records';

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
  tenancy_start_date?: string | null;
  tenancy_end_date?: string | null;
}

/** Somebody whom the server knows already by the identity number. */
export interface EUserCheckRecord {
  salutation?: string | null;
  name?: string | null;
  email?: string | null;
}

export type UserType = 'Tenant' | 'Resident';
