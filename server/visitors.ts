/*
 * Keeps the visits announced for a unit and each user's favourite visitors. Visits belong to a
 * unit and favourites to a username, in two separate lists of the world. Requests that bring
 * visitors go through namedVisitors, which refuses nameless ones, and details, which picks the
 * fields that may be stored. Visits leave through visitRecord, which replaces the unit's id with
 * the fields that the app shows.
 */
import { randomUUID } from 'node:crypto';
import { projectOf, unitOf } from './access';
import { day } from './data/dates';
import type { Favourite, Visit } from './data/visitors';
import { Refusal, type Call, type Endpoints, type RequestFields } from './frame';

/** Visits to a unit, and the visitors whom a user keeps as favourites. */

/** The visit as the app gets it. */
const visitRecord = ({ world }: Call, { unit_id, ...visit }: Visit) => ({
  ...visit,
  expected_arrival_time: '',
  number_of_visitors: visit.visitors.length,
  project_coordinate: `3.0${world.unit(unit_id).project_id},101.5${unit_id}`,
});

/** The visits of a unit: those to come, or those that are over or cancelled. */
function visitsOf(call: Call, upcoming: boolean) {
  const unit = unitOf(call, call.fields.drawing_plan_id);
  // A visit expected today still counts as upcoming, and a cancelled one is history even if its
  // date lies ahead. The dates are compared as text, so both must be written in the same form with
  // the year first.
  const isUpcoming = (visit: Visit) => visit.status !== 'Cancelled' && visit.expected_arrival_date >= day(0);
  // One test serves both lists: comparing its result with the flag puts each visit of the unit in
  // exactly one of them.
  return call.world.visits
    .filter((visit) => visit.unit_id === unit.id && isUpcoming(visit) === upcoming)
    .map((visit) => visitRecord(call, visit));
}

const favouritesOf = ({ world, user }: Call) =>
  world.favourites
    .filter(({ username }) => username === user.username)
    .map((favourite) => ({ ...favourite, username: undefined }));

function favouriteOf({ world, user, fields }: Call): Favourite {
  const favourite = world.favourites.find(
    ({ id, username }) => String(id) === String(fields.favourite_visitor_id) && username === user.username,
  );
  // A favourite of another user gets the same refusal as an unknown id.
  if (!favourite) throw new Refusal('Visitor not found.');
  return favourite;
}

/** The visitors that a request names. */
function namedVisitors({ fields }: Call): RequestFields[] {
  const visitors = (fields.visitors ?? []) as RequestFields[];
  // An absent list counts as an empty one. A single visitor without a name refuses the whole
  // request.
  if (!visitors.length || visitors.some(({ name }) => !name)) throw new Refusal('The name field is required.');
  return visitors;
}

/** What the app sends of a visitor; the rest is the server's. Blanks around a name don't stay. */
const details = ({ name, display_name, nric, email, phone, transport, transport_remark, plate_number }: RequestFields) =>
  ({
    name: String(name).trim(),
    display_name: display_name || name,
    nric,
    email,
    phone,
    transport,
    transport_remark,
    plate_number,
  }) as Omit<Favourite, 'id' | 'username'>;

export const visitors: Endpoints = {
  session: {
    '/visitor/upcomingVisitor': (call) => ({ upcoming_visitors: visitsOf(call, true) }),
    '/visitor/historyVisitor': (call) => ({ history_visitors: visitsOf(call, false) }),

    '/visitor/addVisitor': (call) => {
      const { fields, world, user } = call;
      projectOf(call, fields.project_id);
      const unit = unitOf(call, fields.drawing_plan_id);
      if (!(String(fields.expected_arrival_date) >= day(0))) throw new Refusal('The arrival date must be today or later.');
      // Read before anything is stored, so a nameless visitor leaves neither a visit nor a
      // favourite behind.
      const expected = namedVisitors(call);
      const now = new Date();
      world.visits.push({
        id: world.newId(),
        unit_id: unit.id,
        status: 'Approved',
        expected_arrival_date: fields.expected_arrival_date as string,
        created_at: now,
        updated_at: now,
        by_guard: 0,
        user_name: user.name,
        remarks: fields.remarks as string,
        visitors: expected.map((visitor) => ({ ...details(visitor), id: world.newId(), uuid: randomUUID() })),
      });
      // The favourite is a copy with an id of its own, so changing or deleting it later leaves the
      // visit as it was.
      for (const visitor of expected)
        if (visitor.is_favourite) world.favourites.push({ ...details(visitor), id: world.newId(), username: user.username });
      return {};
    },

    '/visitor/cancelVisitor': (call) => {
      const { fields, world } = call;
      const visit = world.visits.find(({ id }) => String(id) === String(fields.visitor_id));
      if (!visit) throw new Refusal('Visit not found.');
      // The request names the visit alone, so the unit to check is taken from the visit.
      const unit = unitOf(call, visit.unit_id);
      if (visit.status === 'Cancelled') throw new Refusal('This visit has been cancelled already.');
      Object.assign(visit, { status: 'Cancelled', updated_at: new Date() });
      // The answer holds the unit's visits that are still Pending, not the one just cancelled.
      // Visits from addVisitor start as Approved and don't appear in it.
      const pending = world.visits.filter(({ unit_id, status }) => unit_id === unit.id && status === 'Pending');
      return { pending_visitors: pending.map((each) => visitRecord(call, each)) };
    },

    '/visitor/favouriteVisitor': (call) => ({ visitors: favouritesOf(call) }),

    '/visitor/addFavouriteVisitor': (call) => {
      const { world, user } = call;
      for (const visitor of namedVisitors(call))
        world.favourites.push({ ...details(visitor), id: world.newId(), username: user.username });
      return {};
    },

    '/visitor/updateFavouriteVisitor': (call) => {
      // The first visitor of the list carries the change and others are ignored. The default has
      // no effect at run time, as namedVisitors throws on an empty list.
      const [changed = {}] = namedVisitors(call);
      // details returns all of its keys, so a field missing from the request overwrites the stored
      // one with undefined: the app has to send the whole visitor. The id and the username are not
      // among the keys and stay.
      Object.assign(favouriteOf(call), details(changed));
      return {};
    },

    '/visitor/deleteFavouriteVisitor': (call) => {
      const { favourites } = call.world;
      // favouriteOf throws when nothing matches, before splice could get an index of -1 and remove
      // the last favourite.
      favourites.splice(favourites.indexOf(favouriteOf(call)), 1);
      return { visitors: favouritesOf(call) };
    },
  },
};
