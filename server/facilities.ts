/*
 * Shows the facilities of a project and books, lists and cancels their hours. Bookings in
 * `world.facilityBookings` are the only record of what is taken: `freeSlots` works out the free
 * hours from them each time, for the calendar, for the list of hours and again when a booking is
 * sent. A booking is first checked in full, then its bills and the booking itself are added. Days
 * are texts such as 2030-05-09, so comparing them as text puts them in order of time.
 */
import { projectOf, unitOf } from './access';
import type { Bill } from './data/billing';
import { day, isoTime } from './data/dates';
import { costOf, facilityGroups, facilityInfos, hourSlots, type Location } from './data/facilities';
import { Refusal, type Call, type Endpoints } from './frame';
import type { FacilityBooking, World } from './world';

/** Facilities and their bookings. */

const groupsOf = (world: World) =>
  world.projects.flatMap(({ id }) => facilityGroups(id).map((group) => ({ ...group, project: id })));

/** A location that the user may book, with its group. */
function locationOf(call: Call, id: unknown) {
  // The search runs over the groups of all projects and takes the first match, so location ids
  // must differ between projects. The project is checked only once the group is known.
  const group = groupsOf(call.world).find(({ locations }) => locations.some((each) => String(each.id) === String(id)));
  const location = group?.locations.find((each) => String(each.id) === String(id));
  if (!group || !location) throw new Refusal('The facility was not found.');
  projectOf(call, group.project);
  return { group, location };
}

/**
 * A booking that still waits for payment counts as active and holds its hours.
 */
const isActive = ({ status }: FacilityBooking) => status !== 'Cancelled' && status !== 'Rejected';

/** The hours of a day that can still be booked. */
function freeSlots({ facilityBookings }: World, { id, from, to, notice = 0, closed = [] }: Location, date: string): string[] {
  // Both ends of a closed period belong to it. A day before the notice has run out has no free
  // hours either, which also rules out past days.
  if (date < day(notice) || closed.some(({ date_from, date_to }) => date_from <= date && date <= date_to)) return [];
  const taken = facilityBookings.filter((each) => each.location === id && each.day === date && isActive(each));
  // The hour under way is gone: at 14:20 `passed` is 15, so a facility open from 8 to 22 offers 15
  // to 22. The closing hour is raised too, so that at 22:10 the range is 23 to 23 and does not run
  // backwards.
  const passed = date === day(0) ? new Date().getHours() + 1 : 0;
  return hourSlots(Math.max(from, passed), Math.max(to, passed)).filter(
    (slot) => !taken.some(({ slots }) => slots.includes(slot)),
  );
}

/** "08:00 AM" */
function shownTime(time: string): string {
  // Hours 0 and 12 leave no remainder and are shown as 12: "00:00" becomes "12:00 AM", "13:00"
  // becomes "01:00 PM".
  const at = Number(time.slice(0, 2));
  return `${String(at % 12 || 12).padStart(2, '0')}${time.slice(2)} ${at < 12 ? 'AM' : 'PM'}`;
}

/**
 * Takes out the fields that the record names differently or leaves out, and passes the others on.
 * The location of a stored booking must still exist.
 */
function bookingRecord(world: World, { location: id, day: book_date, slots, unit_id: _unit, ...booking }: FacilityBooking) {
  const group = groupsOf(world).find(({ locations }) => locations.some((each) => each.id === id))!;
  const location = group.locations.find((each) => each.id === id)!;
  return {
    ...booking,
    book_date,
    timeslot: slots.map((slot) => ({ slot })),
    // Where a group has one location, only the group is named.
    new_facility:
      group.locations.length > 1
        ? { name: location.name, cover: location.cover, location_image: '/media/plans/facilities.png' }
        : [],
    facility_group_name: group.name,
  };
}

function bookingOf(call: Call): FacilityBooking {
  const unit = unitOf(call, call.fields.drawing_plan_id);
  // The unit has to match as well, so the number of another unit's booking is refused like an
  // unknown one.
  const booking = call.world.facilityBookings.find(
    (each) => String(each.batch_number) === String(call.fields.batch_number) && each.unit_id === unit.id,
  );
  if (!booking) throw new Refusal('The booking was not found.');
  return booking;
}

export const facilities: Endpoints = {
  open: {
    '/facility': () => facilityInfos,
  },

  session: {
    '/owner/facilityV2/groupFacilityList': (call) => ({
      facility_groups: facilityGroups(projectOf(call, call.fields.project_id).id).map(({ id, name, cover, locations }) => ({
        id,
        name,
        cover,
        location_count: locations.length,
      })),
    }),

    '/owner/facilityV2/newFacilityList': (call) => {
      const group = groupsOf(call.world).find(({ id }) => String(id) === String(call.fields.facility_group_id));
      if (!group) throw new Refusal('The facility was not found.');
      projectOf(call, group.project);
      // A closing hour of 24 goes out as 00:00:00. The notice and the closed periods are left out
      // here; `unavailableSlot` gives them.
      return {
        new_facilities: group.locations.map(({ from, to, notice: _notice, closed: _closed, ...location }) => ({
          ...location,
          location_image: location.cover && '/media/plans/facilities.png',
          operating_from: `${String(from).padStart(2, '0')}:00:00`,
          operating_to: `${String(to % 24).padStart(2, '0')}:00:00`,
        })),
      };
    },

    '/owner/facilityV2/unavailableSlot': (call) => {
      const { location } = locationOf(call, call.fields.new_facility_id);
      const { id, from, to, notice = 0, closed = [] } = location;
      // Only days with an active booking are listed, each once, however many bookings it has.
      const days = new Set(
        call.world.facilityBookings.filter((each) => each.location === id && isActive(each)).map((each) => each.day),
      );
      return {
        start_slot: day(notice),
        blackout_days: closed,
        slot: [...days].map((book_date) => ({
          book_date,
          available_slot: freeSlots(call.world, location, book_date).length,
          total_slot: to - from,
        })),
      };
    },

    '/owner/facilityV2/timeslot': (call) => {
      const { location } = locationOf(call, call.fields.new_facility_id);
      // Every hour of the day is sent, and those not in this list are marked as unavailable.
      const free = freeSlots(call.world, location, String(call.fields.date));
      return {
        timeslot: {
          bookingSlot: hourSlots(location.from, location.to).map((slot) => {
            const [start = '', end = ''] = slot.split(' - ');
            return {
              time_start: `${start}:00`,
              time_end: `${end}:00`,
              time_start_formatted: shownTime(start),
              time_end_formatted: shownTime(end),
              status: free.includes(slot) ? 'Available' : 'Unavailable',
            };
          }),
        },
      };
    },

    '/owner/facilityV2/submitBooking': (call) => {
      const { world, fields, user } = call;
      const unit = unitOf(call, fields.drawing_plan_id);
      if (unit.handover_status !== 'handed over') throw new Refusal('Unit is not handed over yet');
      const { group, location } = locationOf(call, fields.facility_id);
      const date = String(fields.timeslot_date);
      if (!/^\d{4}-\d{2}-\d{2}$/.test(date) || date < day(0)) throw new Refusal('This day can no longer be booked.');
      // Cuts "08:00:00" and "09:00:00" down to "08:00 - 09:00", the form of the slots in
      // `freeSlots`, since the two are compared as text.
      const asked = ((fields.timeslots ?? []) as { time_start: string; time_end: string }[]).map(
        ({ time_start, time_end }) => `${time_start.slice(0, 5)} - ${time_end.slice(0, 5)}`,
      );
      const free = freeSlots(world, location, date);
      // An empty request needs its own refusal, because `some` finds nothing in an empty list and
      // would let it through.
      if (!asked.length) throw new Refusal('Please select a time slot.');
      if (asked.some((slot) => !free.includes(slot))) throw new Refusal('The time slot is no longer available.');
      const { total, deposit } = costOf(location, date, asked.length);
      // Amounts are stored as text with two decimals, 30 as "30.00", and are due on the booked
      // day.
      const bill = (kind: Bill['kind'], cost: number) =>
        world.bills.push({
          unit_id: unit.id,
          kind,
          invoice_number: `${kind === 'invoice' ? 'INV' : 'DEP'}-${world.newId()}`,
          name: `${group.name}, ${location.name}`,
          total: cost.toFixed(2),
          status: 'Unpaid',
          invoice_date: day(0),
          due_date: date,
          remarks: null,
          reference_number: '',
        });
      if (total) bill('invoice', total);
      if (deposit) bill('deposit', deposit);
      // Either amount makes the booking wait for payment; one that costs nothing is approved at
      // once.
      world.facilityBookings.push({
        batch_number: world.newId(),
        unit_id: unit.id,
        location: location.id,
        day: date,
        slots: asked,
        status: total || deposit ? 'Pending Payment' : 'Approved',
        remarks: '',
        created_at: isoTime(new Date()),
        user_name: user.name,
      });
      return {};
    },

    '/owner/facilityV2/getBookingList': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const all = call.world.facilityBookings.filter(({ unit_id }) => unit_id === unit.id);
      // The comparison of days comes first, then its outcome is matched with `isOver`. A booking
      // for today counts as upcoming until the day ends.
      const records = (isOver: boolean) =>
        all.filter((each) => each.day < day(0) === isOver).map((each) => bookingRecord(call.world, each));
      return { upcoming_bookings: records(false), history_bookings: records(true) };
    },

    '/owner/facilityV2/getBookingdetail': (call) => ({ BookingDetail: bookingRecord(call.world, bookingOf(call)) }),

    '/owner/facilityV2/cancelBooking': (call) => {
      const booking = bookingOf(call);
      if (!isActive(booking) || booking.day < day(0)) throw new Refusal('This booking can no longer be cancelled.');
      // The booking stays in the lists with its new status; as it is no longer active, its hours
      // are free again.
      Object.assign(booking, { status: 'Cancelled', remarks: String(call.fields.remarks ?? '') });
      return {};
    },
  },
};
