import { isOpen } from '@/core/navigation/openRoute';
import type { Id, IssueRecord } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { chosenUnit, type UnitFacts } from '@/core/unit/chosen';
import type { IssueListParams } from '@/issuelists/IssueListScreen';
import type { Entered } from '@/outbox/drafts';

/** What the plan hands to the issue form: a place in a location, and the issue when one is edited. */
export interface IssueFormParams {
  plan_id: Id;
  unit_id: Id;
  unit_name: string;
  project_name?: string;
  /** The unit with the issue. Missing where the form is opened without a plan: then it is the chosen one. */
  unit?: UnitFacts;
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

type Opener = Pick<Screen, 'open'>;

/** Leads from what was done to an issue to the list of its unit. Nothing of the way to it stays open. */
export function openIssueList(screen: Opener, unit: UnitFacts, more?: Partial<IssueListParams>): void {
  const from = isOpen('IssueListScreen') ? undefined : 'HomeScreen';
  screen.open('IssueListScreen', { type: 'internal', ...chosenUnit(unit), ...more }, from);
}

/** The same, with the issues fetched anew. */
export const openFreshIssueList = (screen: Opener, unit: UnitFacts): void =>
  openIssueList(screen, unit, { backPage: 'Issue List', refreshing: true });

/** Where a cancelled lodging leads: to where it began, the home screen or the unit's issue list. */
export function leaveLodging(screen: Opener, unit: UnitFacts, backPage?: string): void {
  if (backPage === 'Home') screen.open('HomeScreen');
  else openIssueList(screen, unit);
}
