import { asList, sameId, type Id, type ProjectEntry } from '@/core/records';
import { readList, storeRecord } from '@/core/storage/store';
import { displayName } from '@/core/unit/chosen';
import { ownProjects } from '@/core/unit/ownUnits';
import type { SyncUnit } from './downloadUnits';

/** The units whose data the phone keeps for work without a connection. */

export interface SelectedUnit {
  plan_id: Id;
  sort_name: string;
  project: Pick<ProjectEntry, 'id' | 'project_name'>;
  /** For a picker that marks its rows; always false where it is stored. */
  selected: boolean;
}

/** One section for each project, also for those without selected units. */
export type OfflineUnitSelection = { title: ProjectEntry; data: SelectedUnit[] }[];

const key = 'SYNC_SELECTEDUNITS';

export const mostUnits = 10;

/**
 * The kept selection; missing until there is one. A unit that was sold has left it: the server refuses all units that are
 * asked for together with it.
 */
export function readSelection(): OfflineUnitSelection | undefined {
  const projects = ownProjects();
  const isOwn = ({ plan_id }: SelectedUnit) =>
    !projects || projects.some(({ unit }) => asList(unit).some(({ id }) => sameId(id, plan_id)));
  return readList<OfflineUnitSelection[number]>(key)?.map(({ title, data }) => ({ title, data: asList(data).filter(isOwn) }));
}

export const storeSelection = (selection: OfflineUnitSelection): void => storeRecord(key, selection);

/** A selection of nothing, with a place for each project. */
export const emptySelection = (projects: ProjectEntry[]): OfflineUnitSelection => projects.map((title) => ({ title, data: [] }));

export const selectedUnits = (selection: OfflineUnitSelection): SelectedUnit[] => selection.flatMap(({ data }) => data);

export const isSelected = (selection: OfflineUnitSelection, { plan_id }: SelectedUnit): boolean =>
  selectedUnits(selection).some((unit) => sameId(unit.plan_id, plan_id));

/** What the synchronisation downloads for a selection. */
export const syncUnits = (selection: OfflineUnitSelection): SyncUnit[] =>
  selection.flatMap(({ title, data }) =>
    data.map(({ plan_id, sort_name }) => ({ project_id: title.id ?? '', plan_id, name: sort_name })),
  );

/** The units of a project as a selection takes them, by name. */
export function unitsOf({ id, project_name, unit }: ProjectEntry): SelectedUnit[] {
  const units = asList(unit).map((each) => ({
    plan_id: each.id ?? '',
    sort_name: displayName(each),
    project: { id, project_name },
    selected: false,
  }));
  return units.sort((a, b) => (a.sort_name < b.sort_name ? -1 : a.sort_name > b.sort_name ? 1 : 0));
}

export const withoutUnit = (selection: OfflineUnitSelection, { plan_id }: SelectedUnit): OfflineUnitSelection =>
  selection.map(({ title, data }) => ({ title, data: data.filter((unit) => !sameId(unit.plan_id, plan_id)) }));

function withUnit(selection: OfflineUnitSelection, unit: SelectedUnit): OfflineUnitSelection {
  const isItsProject = ({ title }: { title: ProjectEntry }) => sameId(title.id, unit.project.id);
  // The project may have come after the selection was begun.
  const sections = selection.some(isItsProject) ? selection : [...selection, { title: unit.project, data: [] }];
  return sections.map((section) => (isItsProject(section) ? { ...section, data: [...section.data, unit] } : section));
}

/** Ticks a unit or unticks it. Nothing when the phone carries as many as it may: one has to go before another comes. */
export function toggleUnit(selection: OfflineUnitSelection, unit: SelectedUnit): OfflineUnitSelection | undefined {
  if (isSelected(selection, unit)) return withoutUnit(selection, unit);
  return selectedUnits(selection).length < mostUnits ? withUnit(selection, unit) : undefined;
}
