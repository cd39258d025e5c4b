import { openRoute } from '@/core/navigation/openRoute';
import { Global } from '@/core/Global';
import { asList, sameId, type Id, type IssueRecord, type UnitEntry } from '@/core/records';
import { chosenUnit } from '@/core/unit/chosen';
import { keptData } from '@/core/unit/data';
import { ownProjects } from '@/core/unit/own';
import type { Entered } from '@/outbox/drafts';

/** The project in which an issue lies. */
export interface IssueProject {
  id: Id;
  name: string;
}

/**
 * The project of an issue: a message may have led to one of another project than the chosen one. An issue of a common
 * area stands in the lists of the units there. A new issue belongs to the chosen project.
 */
export function projectOf(issue?: IssueRecord): IssueProject {
  const projects = issue ? asList(ownProjects()) : [];
  const withUnit = (isIts: (unit: UnitEntry) => boolean) => projects.find(({ unit }) => asList(unit).some(isIts));
  const lists = (unit: UnitEntry) => !!keptData('issues', unit.id ?? '')?.some(({ id }) => sameId(id, issue?.id));
  const { id, project_name } = withUnit((unit) => sameId(unit.id, issue?.plan_id)) ?? withUnit(lists) ?? {};
  return id ? { id, name: project_name ?? '' } : { id: Global.PROJECT_ID, name: Global.PROJECT_NAME };
}

/** What the plan hands to the issue form: a place in a location, and the issue when one is edited. */
export interface IssueFormParams {
  plan_id: Id;
  unit_id: Id;
  unit_name: string;
  project_name?: string;
  /** Missing where the form is opened without a plan: then it is the chosen one. */
  project?: IssueProject;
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
