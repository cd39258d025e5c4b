import { addDays, readDate } from '@/core/helpers/dates';
import { words } from '@/core/helpers/text';
import { asList } from '@/core/records';
import type { CalendarEntry } from '@/platform/calendar';
import type { BookingSelection, BookingTimeSlotEntry, FacilityBookingRecord } from './records';
import { formatTime, readTime } from './timeSlots';

/** What the list and the page of a booking show of it. */

const waiting = ['Pending', 'Pending Approval', 'Pending Payment'];
const ended = ['Rejected', 'Cancelled'];

export const isWaiting = ({ status = '' }: FacilityBookingRecord): boolean => waiting.includes(status);
/** It was rejected or cancelled. */
export const isEnded = ({ status = '' }: FacilityBookingRecord): boolean => ended.includes(status);

export const bookingColour = (booking: FacilityBookingRecord): string =>
  isWaiting(booking) ? '#FFBD39' : isEnded(booking) ? '#E84C4F' : '#58BA63';

export const reasonOf = ({ remarks }: FacilityBookingRecord): string => remarks || 'No Reason';

/** The booked location; the server sends an empty list for none. */
export const bookedPlace = ({ new_facility }: FacilityBookingRecord) =>
  Array.isArray(new_facility) || !new_facility ? {} : new_facility;

/** Start and end of each slot, as they came. */
const timesOf = ({ timeslot }: FacilityBookingRecord): [start: string, end: string][] =>
  asList(timeslot).map(({ slot }) => {
    const [start = '', end = ''] = words(slot).split(' - ');
    return [start, end];
  });

/** Each slot as "8.00AM - 9.00AM". */
export const slotTexts = (booking: FacilityBookingRecord): string[] =>
  timesOf(booking).map((times) => times.map((time) => formatTime(time, 'h.mmA')).join(' - '));

/** The booking from its first slot to its last, for the phone's calendar. What ends at midnight ends on the next day. */
export function calendarEntry(booking: FacilityBookingRecord): CalendarEntry | undefined {
  const day = readDate(booking.book_date);
  const times = timesOf(booking);
  const [first, last] = [times[0], times.at(-1)];
  if (!day || !first || !last) return undefined;
  const at = (date: Date, time: string) => new Date(date.getFullYear(), date.getMonth(), date.getDate(), ...readTime(time));
  const start = at(day, first[0]);
  const end = at(day, last[1]);
  const title = `Booking Facility : ${[booking.facility_group_name, bookedPlace(booking).name].filter(Boolean).join(',')}`;
  return { title, start, end: end > start ? end : at(addDays(day, 1), last[1]) };
}

/** Whether a booking of the unit is the one that was to be made. Of some, the server names the group alone. */
export function isBookingOf(
  booking: FacilityBookingRecord,
  { facility_name, facility_new_name, faciliy_booking_date }: Partial<BookingSelection>,
  slots: BookingTimeSlotEntry[],
): boolean {
  const texts = ([start, end]: [start?: string, end?: string]) => `${formatTime(start)} ${formatTime(end)}`;
  return (
    !isEnded(booking) &&
    booking.book_date === faciliy_booking_date &&
    booking.facility_group_name === facility_name &&
    (bookedPlace(booking).name || facility_new_name) === facility_new_name &&
    timesOf(booking).map(texts).join() === slots.map(({ time_start, time_end }) => texts([time_start, time_end])).join()
  );
}
