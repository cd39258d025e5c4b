import { calendarEntry, isBookingOf } from '../shownBooking';
import { canBeBooked, firstDay, markOf } from '../bookableDays';
import { priceOf, priceText, rateText } from '../bookingPrice';
import type { Billing, BookingTimeSlotEntry, FacilityBookingRecord } from '../records';
import { slotText, toggleSlot } from '../timeSlots';

const slot = (hour: number): BookingTimeSlotEntry => ({
  time_start: `${String(hour).padStart(2, '0')}:00:00`,
  time_end: `${String(hour + 1).padStart(2, '0')}:00:00`,
  status: 'Available',
});

test('chosen slots stay one run: it grows and shrinks at its ends', () => {
  const day = [8, 9, 10, 11, 12].map(slot);
  let chosen: BookingTimeSlotEntry[] = [];
  const hours = (tapped: number) => {
    const next = toggleSlot(day, chosen, slot(tapped));
    chosen = next ?? chosen;
    return next?.map(({ time_start }) => Number.parseInt(time_start ?? '', 10));
  };
  const taps: [tapped: number, then?: number[]][] = [
    [10, [10]],
    [12],
    [11, [10, 11]],
    [9, [9, 10, 11]],
    [10],
    [9, [10, 11]],
    [11, [10]],
    [10, []],
    [8, [8]],
  ];
  expect(taps.map(([tapped]) => hours(tapped))).toEqual(taps.map(([, then]) => then));
});

test.each([
  ['00:00:00', '00:30', '12:00 AM - 12:30 AM'],
  ['11:05', '12:00:00', '11:05 AM - 12:00 PM'],
  ['23:00:00', '24:00:00', '11:00 PM - 12:00 AM'],
])('%s to %s reads %s', (time_start, time_end, text) =>
  expect(slotText({ time_start, time_end }).replaceAll('\u00a0', ' ')).toBe(text),
);

test('what a day shows is what a tap on it does', () => {
  const today = '2025-03-01';
  const known = {
    start_slot: '2025-03-05',
    blackout_days: [{ date_from: '2025-03-10', date_to: '2025-03-12' }],
    slot: [
      { book_date: '2025-03-06', available_slot: 6, total_slot: 10 },
      { book_date: '2025-03-07', available_slot: '5', total_slot: '10' },
      { book_date: '2025-03-08', available_slot: 0, total_slot: 10 },
      { book_date: '2025-03-09', available_slot: 0, total_slot: 0 },
      { book_date: '2025-03-11', available_slot: 8, total_slot: 10 },
    ],
  };
  const marks = {
    4: undefined,
    6: 'Available',
    7: 'Limited',
    8: 'Unavailable',
    9: 'Unavailable',
    10: 'Unavailable',
    11: 'Unavailable',
    13: 'Available',
  };
  for (const [day, label] of Object.entries(marks)) {
    const date = `2025-03-${day.padStart(2, '0')}`;
    expect([day, markOf(known, date, today)?.label, canBeBooked(known, date, today)]).toEqual([
      day,
      label,
      !!label && label !== 'Unavailable',
    ]);
  }
  expect(firstDay(known, today)).toBe('2025-03-05');
  expect(firstDay(known, '2025-03-20')).toBe('2025-03-20');
  expect(firstDay({}, '2025-03-20')).toBe('2025-03-20');
});

const [wednesday, saturday] = ['2025-03-05', '2025-03-08'];

test.each<[billing: Billing | undefined, day: string, slots: number, holiday: boolean, text: string, charged: boolean]>([
  [{ weekday_rate: 30, weekend_rate: 50 }, wednesday, 2, false, 'RM 60.00', true],
  [{ weekday_rate: 30, weekend_rate: 50 }, saturday, 2, false, 'RM 100.00', true],
  [{ weekday_rate: 30, weekend_rate: 50 }, wednesday, 2, true, 'RM 100.00', true],
  [[{ weekday_rate: 'RM 35.50', depo_amount: 'RM 1,250.00' }], saturday, 3, false, 'RM 106.50 (RM 1250.00 deposit)', true],
  [{ weekend_rate: '15' }, wednesday, 1, false, 'RM 15.00', true],
  [{ weekday_rate: '0.00' }, wednesday, 1, false, 'RM 0.00', true],
  [{ weekday_rate: 'free' }, wednesday, 1, false, '', true],
  [{ depo_amount: 100 }, wednesday, 1, false, '', true],
  [{ required_billing: '1' }, wednesday, 1, false, '', true],
  [{ required_billing: 'true' }, wednesday, 1, false, '', false],
  [[], wednesday, 1, false, '', false],
  [{}, wednesday, 1, false, '', false],
  [undefined, wednesday, 1, false, '', false],
])('the price of %j on %s for %d (holiday: %s) is "%s"', (billing, day, slots, holiday, text, charged) => {
  const price = priceOf(billing, day, slots, holiday);
  expect([priceText(price), price.isCharged]).toEqual([text, charged]);
});

test('the deposit is asked for only where the booking depends on it', () => {
  const isDue = (billing: Billing) => priceOf(billing, wednesday, 1, false).depositIsDue;
  expect([{ req_depo: '1', depo_amount: 100 }, { depo_amount: 100 }, { req_depo: 1 }].map(isDue)).toEqual([true, false, false]);
});

test.each<[Billing | undefined, string]>([
  [{ weekday_rate: 10, weekend_rate: '15' }, '- RM 10.00 (Weekdays)\n- RM 15.00 (Weekends / Public Holidays)'],
  [{ weekday_rate: 'RM 12.5', weekend_rate: '' }, '- RM 12.50 (Weekdays)'],
  [{ weekend_rate: 'on request' }, '- RM on request (Weekends / Public Holidays)'],
  [[], ''],
])('the rates of %j', (billing, text) => expect(rateText(billing)).toBe(text));

const booking = (...slots: string[]): FacilityBookingRecord => ({
  batch_number: 1,
  book_date: '2025-01-31',
  timeslot: slots.map((each) => ({ slot: each })),
  new_facility: { name: 'Court 1' },
  facility_group_name: 'Tennis Court',
});

test.each([
  [['08:00 - 09:00', '09:00 - 10:30'], new Date(2025, 0, 31, 8), new Date(2025, 0, 31, 10, 30)],
  [['22:00 - 23:00', '23:00 - 00:00'], new Date(2025, 0, 31, 22), new Date(2025, 1, 1)],
  [['23:00:00 - 24:00:00'], new Date(2025, 0, 31, 23), new Date(2025, 1, 1)],
  [['00:00 - 00:00'], new Date(2025, 0, 31), new Date(2025, 1, 1)],
])('%j in the calendar', (slots, start, end) =>
  expect(calendarEntry(booking(...slots))).toEqual({ title: 'Booking Facility : Tennis Court,Court 1', start, end }),
);

test('a booking is found again in the list by place, day and times', () => {
  const wanted = { facility_name: 'Tennis Court', facility_new_name: 'Court 1', faciliy_booking_date: '2025-01-31' };
  const times = [slot(8), slot(9)];
  const made = booking('08:00 - 09:00', '09:00 - 10:00');
  const [it, others] = [
    [made, { ...made, new_facility: [] as [] }],
    [{ ...made, status: 'Cancelled' }, { ...made, book_date: '2025-02-01' }, booking('08:00 - 09:00')],
  ];
  expect([...it, ...others].filter((each) => isBookingOf(each, wanted, times))).toEqual(it);
});
