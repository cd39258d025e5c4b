import type { Id } from '@/core/records';

/** Visitors and their visits, as the server sends them. Any text may be missing. */

export interface VisitorEntry {
  id?: Id;
  /** The pass number, which the code of the visitor's pass holds. */
  uuid?: string;
  name?: string;
  phone?: string;
  transport?: string;
  plate_number?: string;
}

export interface VisitRecord {
  id?: Id;
  /** "Approved", "Pending", "Cancelled" or another text. */
  status?: string;
  /** "2025-03-09" */
  expected_arrival_date?: string;
  created_at?: string;
  updated_at?: string;
  /** 1: the security guard registered the visit. */
  by_guard?: Id;
  user_name?: string;
  visitors?: VisitorEntry[];
  remarks?: string;
  /** Where the project lies, for a map: "3.0738,101.5183". */
  project_coordinate?: string;
}

/** A record with the `null`s that it came with. */
export type AsReceived<T> = { [Name in keyof T]: T[Name] | null };

/** A visitor whom the user keeps for the next visit. The server gets it back whole. */
export type FavouriteVisitorRecord = AsReceived<
  VisitorEntry & { display_name?: string; nric?: string; email?: string; transport_remark?: string }
>;
