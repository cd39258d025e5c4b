/*
 * Turns the users named "tenant" and "resident" into the first members of unit 1001, in the order
 * they arrive.
 */
import type { User } from '../world';
import { day } from './dates';

/** A tenant or resident of a unit, as the owner entered them. */
export interface Housemate {
  unit_id: number;
  user_id: number;
  role_name: 'Tenant' | 'Resident';
  name: string;
  ic_no: string;
  email: string;
  salutation: string;
  contact: string;
  dial_code: string;
  status: 'Active' | 'Inactive';
  tenancy_start_date: string;
  tenancy_end_date: string;
}

/**
 * A contact loses its leading "60" because dial_code carries it: "60125550101" becomes "125550101"
 * beside "+60". An empty contact leaves dial_code empty too. Tenancy dates are filled for a Tenant
 * alone; a Resident gets empty strings.
 */
export const sampleHousehold = (people: User[]): Housemate[] =>
  people
    .filter(({ username }) => username === 'resident' || username === 'tenant')
    .map(({ id, username, name, ic_passport, email, contact }) => ({
      unit_id: 1001,
      user_id: id,
      role_name: username === 'tenant' ? 'Tenant' : 'Resident',
      name,
      ic_no: ic_passport,
      email,
      salutation: 'Mr.',
      contact: contact.replace(/^60/, ''),
      dial_code: contact && '+60',
      status: 'Active',
      tenancy_start_date: username === 'tenant' ? day(-40) : '',
      tenancy_end_date: username === 'tenant' ? day(325) : '',
    }));
