/*
 * Lists, makes, changes and removes the links that users hand out. They live in world.links, where
 * generateCode puts a new one at the front, and each carries its maker's username, by which
 * listCode and update pick the user's own. A stored link holds the unit's id; the path is added
 * when it is sent.
 */
import type { Endpoints } from './frame';
import { unitOf } from './access';
import { Refusal } from './frame';

/** Links to a unit's issues for somebody without an account. */

export interface AccessLink {
  id: number;
  username: string;
  /**
   * The unit's own id, although the request to generateCode carries a lot id under this same name.
   */
  unit_id: number;
  title: string;
  status: 0 | 1;
  url_code: string;
  created_at: string;
}

/**
 * The first ten characters, YYYY-MM-DD in UTC, are turned round to DD-MM-YYYY. Near midnight the
 * day can differ from the local one.
 */
const today = () => new Date().toISOString().slice(0, 10).split('-').reverse().join('-');

export const links: Endpoints = {
  session: {
    '/third-party/auth/listCode': ({ world, user, origin }) =>
      world.links
        .filter(({ username }) => username === user.username)
        .map((link) => {
          const unit = world.unit(link.unit_id);
          const { project_name } = world.project(unit.project_id);
          return { ...link, path: `${origin}/defects`, drawing_plan_name: unit.name, project_name };
        }),

    // Units go by their lots here.
    '/third-party/auth/generateCode': (call) => {
      const { fields, world, user, origin } = call;
      const unit = world.projects.flatMap(({ units }) => units).find(({ lot_id }) => String(lot_id) === String(fields.unit_id));
      if (!unit) throw new Refusal('Unit not found.');
      // Takes the id of the unit just found, and comes before the link is stored: if it throws, no
      // link is made.
      unitOf(call, unit.id);
      // The id also yields the url code: 1000 is rs in base 36, which makes Lrs.
      const id = world.newId();
      const link: AccessLink = {
        id,
        username: user.username,
        unit_id: unit.id,
        title: String(fields.title),
        status: 1,
        url_code: `L${id.toString(36)}`,
        created_at: today(),
      };
      world.links.unshift(link);
      return { ...link, path: `${origin}/defects` };
    },
  },

  plain: {
    '/third-party/auth/update': ({ fields, world, user }) => {
      const link = world.links.find(({ id, username }) => String(id) === String(fields.id) && username === user.username);
      if (!link) return { success: false, message: 'Link not found.' };
      // Status 2 is an order to delete and takes the link out of the list; another status is
      // stored on the link.
      if (fields.status === 2) world.links = world.links.filter((each) => each !== link);
      else if (fields.status !== undefined) link.status = fields.status;
      if (fields.title) link.title = fields.title;
      return { success: true };
    },
  },
};
