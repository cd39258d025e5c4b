import type { Id } from '@/core/records';

/** People of the management whom a unit can call together. */
export interface IntercomGroupRecord {
  id: Id;
  name?: string;
}
