import type { AppointmentRecord } from '@/core/records';
import { badgeOf, appointmentsByDay, filterAppointments } from '../listedAppointments';
import { appointmentTypeOf } from '../AppointmentScreen';
import { attendeeFields, missingOf } from '../representative';
import { dayMarks, firstFreeDay, freeSlots, offerOf } from '../appointmentSlots';

const slot = (start_date: string, start_time: string, slots: number | string, created_slots: number | string) => ({
  id: `${start_date} ${start_time}`,
  start_date,
  start_time,
  slots,
  created_slots,
});

test.each([
  [[slot('2025-03-03', '09:00:00', 3, 10), slot('2025-03-03', '11:00:00', '0', '10')], 'Limited'],
  [[slot('2025-03-03', '09:00:00', '5', 10)], 'Limited'],
  [[slot('2025-03-03', '09:00:00', 6, '10')], 'Available'],
  [[slot('2025-03-03', '09:00:00', 0, 10)], 'Unavailable'],
  [[slot('2025-03-03', '09:00:00', 0, 0)], 'Unavailable'],
])('the colour of a day follows all its places %#', (slots, label) => {
  expect([...dayMarks(slots)]).toEqual([['2025-03-03', expect.objectContaining({ label })]]);
});

test('each type of appointment has its own offer; one without places may come as an empty text', () => {
  const slots = [slot('2025-03-03', '09:00:00', 3, 10)];
  const reply = { handover: { slots, terms: '<p>Bring your keys</p>' }, joint_inspection: '' } as const;
  expect(offerOf(reply, 'handover')).toEqual({ slots, terms: '<p>Bring your keys</p>' });
  const nothing = { slots: [], terms: '' };
  expect([offerOf(reply, 'joint_inspection'), offerOf(reply), offerOf()]).toEqual([nothing, nothing, nothing]);
});

test('of a day the slots with a free place are offered, the earliest first', () => {
  const slots = [
    slot('2025-03-03', '14:00:00', 2, 4),
    slot('2025-03-03', '09:30:00', '1', 4),
    slot('2025-03-03', '08:00:00', '0', 4),
    slot('2025-03-04', '07:00:00', 4, 4),
  ];
  expect(freeSlots(slots, '2025-03-03').map(({ start_time }) => start_time)).toEqual(['09:30:00', '14:00:00']);
});

test('the calendar opens at the next free day, whatever was left of those that are over', () => {
  const slots = [
    slot('2025-01-31', '09:00:00', 4, 4),
    slot('2025-03-04', '09:00:00', 4, 4),
    slot('2025-03-03', '09:00:00', 1, 4),
    slot('2025-03-01', '09:00:00', 0, 4),
  ];
  expect(firstFreeDay(slots, '2025-03-01')).toBe('2025-03-03');
});

test.each([
  [{ clearance_letter: 1, handover_status: 'not handed over' }, 'handover'],
  [{ clearance_letter: '1', handover_status: 'handed over' }, 'joint_inspection'],
  [{ clearance_letter: '0', handover_status: 'not handed over' }, 'joint_inspection'],
  [{}, 'joint_inspection'],
])('%j books a %s', (unit, type) => expect(appointmentTypeOf(unit)).toBe(type));

test('the next appointment stands first, of those that are over the last one; today is upcoming to its end', () => {
  const on = (id: number, start_date: string, start_time: string, appointment_type = 'Handover'): AppointmentRecord => ({
    id,
    appointment_type,
    start_date,
    start_time,
  });
  const all = [
    on(1, '10 Jan 2025', '02:00 PM'),
    on(2, '05 Jan 2025', '09:00 am', 'Rectification'),
    on(3, '10 Jan 2025', '9:30 AM'),
    on(4, '04 Jan 2025', '09:00 AM'),
    on(5, '02 Dec 2024', '09:00 AM'),
  ];
  const today = new Date(2025, 0, 5, 18);
  const ids = (...filters: [type: 'All' | 'Handover', time: 'Upcoming' | 'History']) =>
    filterAppointments(all, ...filters, today).map(({ id }) => id);
  expect(ids('All', 'Upcoming')).toEqual([2, 3, 1]);
  expect(ids('Handover', 'Upcoming')).toEqual([3, 1]);
  expect(ids('All', 'History')).toEqual([4, 5]);
  expect(appointmentsByDay(filterAppointments(all, 'All', 'Upcoming', today)).map(({ title }) => title)).toEqual([
    'Sun, 05 Jan 2025',
    'Fri, 10 Jan 2025',
  ]);
});

test.each([
  [
    { appointment_type: 'handover', status: 'Active' },
    { status: 'handover', colour: '#673AB7' },
  ],
  [
    { appointment_type: 'Rectification', status: 'cancelled' },
    { status: 'cancelled', colour: '#E84C4F' },
  ],
  [
    { appointment_type: null, status: null },
    { status: '', colour: '#000000' },
  ],
])('the badge of %j', (appointment, badge) => expect(badgeOf(appointment as AppointmentRecord)).toEqual(badge));

test('of a known representative only the id is asked for and sent', () => {
  const nobody = { strName: '', strNRIC: '', strEmail: '', strContact: '', strICPassportImage: '', strLetterImage: '' };
  const known = { ...nobody, strRepresentativeID: 7 };
  expect([missingOf(known), attendeeFields(known)]).toEqual([undefined, { representative_id: 7 }]);
  expect(missingOf({ ...nobody, strRepresentativeID: '' })).toBe('IMAGE_EMPTY');
});
