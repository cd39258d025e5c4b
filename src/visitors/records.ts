import type { Id } from '@/core/records';

/** Visitors and their visits, as the server sends them. Any text may be missing or null. */

type Text = string | null;

export interface VisitorEntry {
  id?: Id;
  /** The pass number, which the code of the visitor's pass holds. */
  uuid?: Text;
  name?: Text;
  phone?: Text;
  transport?: Text;
  plate_number?: Text;
}

export interface VisitRecord {
  id: Id;
  /** "Approved", "Pending", "Cancelled" or another text. */
  status?: Text;
  /** "2025-03-09" */
  expected_arrival_date?: Text;
  created_at?: Text;
  updated_at?: Text;
  /** 1: the security guard registered the visit. */
  by_guard?: Id | null;
  user_name?: Text;
  visitors?: VisitorEntry[] | null;
  remarks?: Text;
  /** Where the project lies, for a map: "3.0738,101.5183". */
  project_coordinate?: Text;
}

/** A visitor whom the user keeps for the next visit. */
export interface FavouriteVisitorRecord extends VisitorEntry {
  id: Id;
  display_name?: Text;
  nric?: Text;
  email?: Text;
  transport_remark?: Text;
}
