/*
 * Holds the bookable places with their hours and prices, and builds sample bookings and holiday
 * replies around today. `facilityGroups` turns one shared template into the places of a project,
 * and the sample bookings refer to the ids that result. `hourSlots` gives the wording of a slot.
 * `costOf` prices a booking from a place's billing data, and it uses the same holidays that
 * `publicHolidays` serves, so price and calendar agree.
 */
import type { Upload } from '../frame';
import type { FacilityBooking } from '../world';
import { day, daysFromNow, isoTime } from './dates';

/** What can be booked in each development, the bookings, and the public holidays. */

export interface Location {
  id: number;
  name: string;
  cover: string;
  /** Hours; 24 is midnight. */
  from: number;
  /**
   * The hour at which the last slot ends: a court open from 7 to 22 has 15 slots, the last being
   * "21:00 - 22:00".
   */
  to: number;
  description: string;
  tnc: string;
  /**
   * Comes as one object, a list with one object or an empty list, with numbers partly as text.
   * `costOf` copes with all of these.
   */
  billing: object | object[];
  /** How many days ahead it has to be booked, and when it is closed. */
  notice?: number;
  /**
   * Days as "2025-03-09". A place without this field has no closed period.
   */
  closed?: { date_from: string; date_to: string }[];
}

interface Group {
  id: number;
  name: string;
  cover: string;
  locations: Location[];
}

const courtRules = `<ol>
<li>Non-marking sports shoes only.</li>
<li>Please leave the court five minutes before your time ends.</li>
<li>A booking that isn't cancelled a day before counts as used. See the <a href="https://example.com/house-rules">house rules</a>.</li>
</ol>`;
const terraceRules = '<p>The deposit is returned when the terrace was left clean. Music ends at 10 PM.</p>';

/**
 * Numbers and texts are mixed here, so a rate has to pass through `Number` before it is used.
 */
const tennis = { weekday_rate: 20, weekend_rate: '30.00', depo_amount: '50', required_billing: 1, req_depo: 1 };

/**
 * A template with short ids: project 101 turns location 11 into 101 * 100 + 11 = 10111. They have
 * to stay below 100, or the ids of two projects could meet. The closed days are worked out once,
 * when the module loads.
 */
const groups: Group[] = [
  {
    id: 1,
    name: 'Tennis Court',
    cover: '/media/facilities/tennis.jpg',
    locations: [
      {
        id: 11,
        name: 'Court 1',
        cover: '/media/facilities/tennis.jpg',
        from: 7,
        to: 24,
        description: '<p>A hard court with <b>floodlights</b>. Rackets can be borrowed at the guard house.</p>',
        tnc: courtRules,
        billing: [tennis],
      },
      {
        id: 12,
        name: 'Court 2',
        cover: '/media/facilities/tennis.jpg',
        from: 7,
        to: 22,
        description: '<p>The court beside the garden. It is resurfaced soon.</p>',
        tnc: courtRules,
        billing: [tennis],
        closed: [{ date_from: day(5), date_to: day(9) }],
      },
    ],
  },
  {
    id: 2,
    name: 'Badminton Court',
    cover: '/media/facilities/badminton.jpg',
    locations: ['Court A', 'Court B', 'Court C'].map((name, index) => ({
      id: 21 + index,
      name,
      cover: '/media/facilities/badminton.jpg',
      from: 8,
      to: 22,
      description: '<p>Indoor court with a sprung floor.</p>',
      tnc: courtRules,
      billing: [],
    })),
  },
  {
    id: 3,
    name: 'BBQ Terrace',
    cover: '/media/facilities/terrace.jpg',
    locations: [
      {
        id: 31,
        name: 'Terrace, Level 6',
        cover: '/media/facilities/terrace.jpg',
        from: 10,
        to: 22,
        description: '<p>Two grills and tables for twenty guests. Bring your own charcoal.</p>',
        tnc: terraceRules,
        billing: { depo_amount: 100, req_depo: '1' },
        notice: 3,
      },
    ],
  },
  // Not everything has a picture.
  {
    id: 4,
    name: 'Multipurpose Hall',
    cover: '',
    locations: [
      {
        id: 41,
        name: 'Multipurpose Hall',
        cover: '',
        from: 9,
        to: 23,
        description: '<p>For gatherings of up to eighty people, with a pantry.</p>',
        tnc: terraceRules,
        billing: { weekday_rate: 60, weekend_rate: 80 },
        notice: 35,
      },
    ],
  },
];

/** Each development has its own; the first digits of an id are the project's. */
export const facilityGroups = (project: number): Group[] =>
  groups.map((group) => ({
    ...group,
    id: project * 100 + group.id,
    locations: group.locations.map((location) => ({ ...location, id: project * 100 + location.id })),
  }));

/**
 * The remainder turns 24 into "00:00", so the last slot of a court that is open until midnight
 * reads "23:00 - 00:00".
 */
const hour = (value: number): string => `${String(value % 24).padStart(2, '0')}:00`;
/** One slot for each hour, as "09:00 - 10:00". */
export const hourSlots = (from: number, to: number): string[] =>
  Array.from({ length: to - from }, (_, index) => `${hour(from + index)} - ${hour(from + index + 1)}`);

/**
 * Day, location and hours are required because the booking is computed from them; the other fields
 * replace defaults.
 */
type Sample = Partial<FacilityBooking> & { days: number; location: number; hours: [from: number, to: number] };

/**
 * The locations are full ids of project 101. Court 1 is open from 7 to 24, so the hours 7 to 24
 * fill the day, and 7 to 18 leave the six slots from 18:00 on.
 */
const bookings: Sample[] = [
  { days: 4, location: 10111, hours: [19, 22], status: 'Approved' },
  { days: 1, location: 10122, hours: [8, 9], status: 'Pending Approval' },
  { days: 4, location: 10131, hours: [18, 21], status: 'Cancelled' },
  { days: -6, location: 10121, hours: [20, 21], status: 'Approved' },
  { days: -20, location: 10141, hours: [9, 12], status: 'Rejected', remarks: 'The hall is reserved for the general meeting.' },
  // Neighbours: one has taken a whole day, one most of another.
  { days: 2, location: 10111, hours: [7, 24], status: 'Approved', unit_id: 1006 },
  { days: 3, location: 10111, hours: [7, 18], status: 'Approved', unit_id: 1006 },
];

/**
 * `more` comes last so that a sample's own status, unit or remarks win. The creation time lies
 * three days before today for coming bookings and three days before the booked day for past ones:
 * -6 gives -9.
 */
export const sampleFacilityBookings = (): FacilityBooking[] =>
  bookings.map(({ days, location, hours, ...more }, index) => ({
    batch_number: 20410 + index * 7,
    unit_id: 1001,
    location,
    day: day(days),
    slots: hourSlots(...hours),
    status: 'Approved',
    remarks: '',
    created_at: isoTime(daysFromNow(Math.min(days, 0) - 3)),
    user_name: 'Nur Aisyah binti Rahman',
    ...more,
  }));

/**
 * A Wednesday soon, on which the state has a holiday: weekends would hide what a holiday costs. It comes after the days
 * for which there are bookings.
 */
export const stateHoliday = (): string => day([5, 6, 7, 8, 9, 10, 11].find((days) => daysFromNow(days).getDay() === 3)!);

/**
 * Month and day without the year, for holidays whose date is the same each year.
 */
const yearly = { '01-01': "New Year's Day", '05-01': 'Labour Day', '08-31': 'National Day', '12-25': 'Christmas Day' };

function holidaysOf(year: string) {
  const days = Object.entries(yearly).map(([date, name]) => ({ date: `${year}-${date}`, name }));
  // The state holiday belongs to a single year. Late in December it can fall in January, and then
  // it appears in the list of the next year and not in this one.
  return stateHoliday().startsWith(year) ? [...days, { date: stateHoliday(), name: 'State Holiday' }] : days;
}

/** The replies of the service that knows the public holidays, by the path under which they are served. */
export const publicHolidays = (): [path: string, reply: Upload][] =>
  [day(0), day(365)].map((date) => {
    // The year selects the holidays and is also part of the path, so each reply sits at the
    // address for its own year.
    const year = date.slice(0, 4);
    const content = Buffer.from(JSON.stringify(holidaysOf(year)));
    return [`/holidays/api/v3/PublicHolidays/${year}/MY`, { name: 'holidays.json', type: 'application/json', content }];
  });

/** What so many hours of a day cost. */
export function costOf({ billing }: Location, date: string, hours: number): { total: number; deposit: number } {
  // `flat` makes a single object and a list look alike, and the first entry counts. An empty list
  // leaves `rates` undefined, so the fallback makes the place free and without a deposit.
  const [rates] = [billing].flat() as Record<string, string | number>[];
  const { weekday_rate = 0, weekend_rate = 0, depo_amount = 0 } = rates ?? {};
  // A date with "T00:00" is read as local time, while the bare date would be read as UTC and could
  // give the day before. Sunday is 0 and Saturday 6, so both leave 0, and a holiday counts like a
  // weekend.
  const isSpecial =
    new Date(`${date}T00:00`).getDay() % 6 === 0 || holidaysOf(date.slice(0, 4)).some((each) => each.date === date);
  // The rate counts per hour and the deposit once: three hours of tennis cost 60 on an ordinary
  // Wednesday and 90 on a Saturday, with a deposit of 50 both times.
  return { total: hours * Number(isSpecial ? weekend_rate : weekday_rate), deposit: Number(depo_amount) };
}

/** What the developer tells of its facilities to everybody. */
export const facilityInfos = [
  {
    id: 1,
    name: 'Lagoon Pool',
    cover: '/media/banners/pool.jpg',
    map: '/media/plans/facilities.png',
    start: '07:00',
    end: '22:00',
    description: '<p>A pool of 40 metres with a shallow end for children. <b>No lifeguard on duty.</b></p>',
    contact: '03-5550 1180',
  },
  {
    id: 2,
    name: 'Gymnasium',
    cover: '',
    map: '/media/plans/gymnasium.png',
    start: '06:00',
    end: '23:00',
    description: '<p>Residents of 16 years and older. Please bring a towel.</p>',
    contact: '03-5550 1181',
  },
  {
    id: 3,
    name: 'Tennis Courts',
    cover: '/media/facilities/tennis.jpg',
    map: '',
    start: '07:00',
    end: '24:00',
    description: '<p>Two hard courts with floodlights.</p>',
    contact: '',
  },
];
