import { openRoute } from '@/core/navigation/openRoute';
import type { Id, IssueRecord } from '@/core/records';
import { chosenUnit } from '@/core/unit/chosen';
import type { Entered } from '@/outbox/drafts';

/** What the plan hands to the issue form: a place in a location, and the issue when one is edited. */
export interface IssueFormParams {
  plan_id: Id;
  unit_id: Id;
  unit_name: string;
  project_name?: string;
  plan_image: string;
  location_id: Id;
  location_name: string;
  /** The pin in plan pixels. */
  position_x: string;
  position_y: string;
  title: string;
  action?: 'edit_issue';
  full_issue_data?: IssueRecord;
  /** The edited issue still waits in the queue. */
  offline: boolean;
  /** The location's settings were fetched and kept; could not be; or no connection let them be asked for. */
  defect_matrix: 'YES' | 'NO' | 'READ';
  dlp_startdate?: string;
  dlp_expirydate?: string;
  /** Clears the location that is chosen on the plan, which keeps what was entered for the next one. */
  reselectMarker: (entered: Entered) => void;
  /** What was entered before another location was chosen. */
  entered?: Entered;
  backPage?: string;
}

/** Opens the issue list of the chosen unit. */
export function openIssueList(more: object): void {
  openRoute('IssueListScreen', { ...chosenUnit(), ...more });
}

/** The same, with the issues fetched anew. */
export const openFreshIssueList = (): void => openIssueList({ type: 'internal', backPage: 'Issue List', refreshing: true });

/** Where a cancelled lodging leads: to where it began, the home screen or the unit's issue list. */
export function leaveLodging(backPage?: string): void {
  if (backPage === 'Home') openRoute('HomeScreen');
  else openIssueList({ type: 'internal' });
}
