import { isOpen } from '@/core/navigation/openRoute';
import type { Screen } from '@/core/Screen';
import { chosenUnit, type UnitFacts } from '@/core/unit/chosen';
import type { IssueListParams } from '@/issuelists/IssueListScreen';

type Opener = Pick<Screen, 'open'>;

/**
 * Leads from what was done to an issue to the list of its unit, or home where the user has none any more. Nothing of the
 * way to it stays open.
 */
export function openIssueList(screen: Opener, unit: UnitFacts, more?: Partial<IssueListParams>): void {
  if (!unit.UNIT_ID) return screen.open('HomeScreen');
  const from = isOpen('IssueListScreen') ? undefined : 'HomeScreen';
  screen.open('IssueListScreen', { type: 'internal', ...chosenUnit(unit), ...more }, from);
}

/** Leads to the list of the issue's unit, with its issues fetched anew. */
export const openFreshIssueList = (screen: Opener, unit: UnitFacts): void =>
  openIssueList(screen, unit, { backPage: 'Issue List', refreshing: true });

/** Where a cancelled lodging leads: to where it began, the home screen or the unit's issue list. */
export function leaveLodging(screen: Opener, unit: UnitFacts, backPage?: string): void {
  if (backPage === 'Home') screen.open('HomeScreen');
  else openIssueList(screen, unit);
}
