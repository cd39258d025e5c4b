import type { Id } from '@/core/records';

/** People of the management whom a unit can call together. */
export interface IntercomGroupRecord {
  id?: Id;
  name?: string;
}

/** What a reply holds, if anything: the server sends an empty list in place of nothing. */
export const given = <T extends object>(data: T | never[] | undefined): T | undefined =>
  data && !(Array.isArray(data) && !data.length) ? (data as T) : undefined;
