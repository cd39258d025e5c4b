import { asList, sameId, type Id, type ProjectEntry } from '../records';
import { readList } from '../storage/store';

/** The user's projects with their units, as the server listed them last; nothing when the phone never had them. */
export const ownProjects = (): ProjectEntry[] | undefined => readList('PROJECT_LIST');

/** Whether a project has more than one unit of the user. With a single unit nobody needs to be told which. */
export const hasSeveralUnits = (): boolean => asList(ownProjects()).some(({ unit }) => asList(unit).length > 1);

/** The ids of the user's units in a project. */
export const ownUnits = (project_id?: Id): Id[] =>
  asList(ownProjects())
    .filter(({ id }) => sameId(id, project_id))
    .flatMap(({ unit }) => asList(unit).flatMap(({ id }) => id ?? []));
