import type { Call, Endpoints } from './frame';
import type { Unit, World } from './world';

/** What the home screen asks for. */

const references = (world: World, usernames: string[]) =>
  usernames.map((username) => {
    const { id, name, email, contact, ic_passport } = world.user(username);
    return { id, name, email, contact, ic_passport };
  });

/** The unit as the app gets it: people in place of usernames. */
function unitEntry(world: World, unit: Unit) {
  return {
    ...unit,
    pending_EOT_forms: [],
    unit_owner: references(world, unit.owners),
    joint_unit_owner: references(world, unit.jointOwners),
    representative: references(world, unit.representatives),
    owners: undefined,
    jointOwners: undefined,
    representatives: undefined,
    household: undefined,
  };
}

/** The projects in which the user holds a unit in one of the given ways, with those units. */
function projectList({ world, user }: Call, ...ways: ('owners' | 'jointOwners' | 'representatives' | 'household')[]) {
  return world.projects
    .map(({ id, project_name, logo, units }) => ({
      id,
      project_name,
      logo,
      logo_thumbnail: logo,
      unit: units.filter((unit) => ways.some((way) => unit[way].includes(user.username))).map((unit) => unitEntry(world, unit)),
    }))
    .filter(({ unit }) => unit.length);
}

export const home: Endpoints = {
  session: {
    '/owner/project/listProject': (call) => projectList(call, 'owners', 'jointOwners', 'representatives'),
    '/owner/eusers/listProject': (call) => projectList(call, 'household'),
  },
};
