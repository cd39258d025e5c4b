import { day, daysFromNow } from './dates';

/** Visitors, their visits and the favourites of each user. */

export interface Visitor {
  id: number;
  /** What the code of the visitor's pass holds. */
  uuid: string | null;
  name: string;
  phone: string | null;
  transport: string | null;
  plate_number: string | null;
  nric?: string | null;
  email?: string | null;
  transport_remark?: string | null;
  display_name?: string;
}

export interface Visit {
  id: number;
  unit_id: number;
  status: 'Approved' | 'Pending' | 'Cancelled';
  /** "2025-03-09" */
  expected_arrival_date: string;
  created_at: Date;
  updated_at: Date;
  by_guard: 0 | 1;
  user_name: string;
  remarks: string | null;
  visitors: Visitor[];
}

export type Favourite = Omit<Visitor, 'uuid'> & { username: string };

const people: Omit<Visitor, 'id' | 'uuid'>[] = [
  { name: 'Amirul Hakim', phone: '60125550143', transport: 'Vehicle', plate_number: 'VKA 4821' },
  { name: 'Tan Mei Ling', phone: '60165550178', transport: 'Walk-In', plate_number: '' },
  { name: 'Suresh Kumar', phone: null, transport: 'Vehicle', plate_number: 'BQT 907' },
  { name: 'Kak Ros (cleaner)', phone: '60195550120', transport: 'Walk-in', plate_number: null },
  { name: 'Wei Han', phone: '60135550166', transport: 'Vehicle', plate_number: 'WYX 1180' },
  { name: 'Nadia Ismail', phone: '60175550139', transport: null, plate_number: null },
];

let lastId = 3000;
const visitor = (person: number): Visitor => {
  const id = ++lastId;
  return {
    id,
    uuid: `VP-${id}-${(id * 7919) % 100_000}`,
    name: '',
    phone: '',
    transport: '',
    plate_number: '',
    ...people[person],
  };
};

type SampleVisit = Partial<Visit> & { days: number; who: number[] };

const visits: SampleVisit[] = [
  { days: 0, who: [0] },
  { days: 0, who: [1, 2, 4], remarks: 'Birthday lunch, they bring a cake.' },
  { days: 2, who: [3], status: 'Pending', by_guard: 1 },
  { days: 6, who: [4] },
  { days: -1, who: [3] },
  { days: -1, who: [0], by_guard: 1 },
  { days: -9, who: [2], status: 'Cancelled', remarks: 'Delivery moved to next week' },
  { days: -34, who: [5, 1] },
  // The server keeps a visit whose visitors were deleted.
  { days: -35, who: [] },
];

export const sampleVisits = (): Visit[] =>
  visits.map(({ days, who, ...more }, index) => ({
    id: 2001 + index,
    unit_id: 1001,
    status: 'Approved',
    expected_arrival_date: day(days),
    created_at: daysFromNow(Math.min(days, 0) - 2),
    updated_at: daysFromNow(Math.min(days, 0)),
    by_guard: 0,
    user_name: 'Nur Aisyah binti Rahman',
    remarks: null,
    visitors: who.map(visitor),
    ...more,
  }));

export const sampleFavourites = (): Favourite[] =>
  people.map((person, index) => ({
    id: 4001 + index,
    username: 'owner',
    display_name: person.name,
    nric: '',
    email: '',
    transport_remark: '',
    ...person,
  }));
