import { formatDate } from '@/core/helpers/dates';
import { words } from '@/core/helpers/text';
import type { BookingTimeSlotEntry } from './records';

/** The time slots of a day, and which of them can be booked together. */

/** The hour and minute of a text such as "08:00" or "08:00:00". The day may end at 24:00. */
export function readTime(text?: string): [hour: number, minute: number] {
  const [hour = 0, minute = 0] = words(text)
    .split(':')
    .map((part) => Number.parseInt(part, 10) || 0);
  return [hour, minute];
}

/** A time of day in another form: "8:00 AM" for "08:00:00". */
export const formatTime = (text?: string, form = 'h:mm A'): string => formatDate(new Date(2000, 0, 1, ...readTime(text)), form);

/** Where it needs two lines, it breaks at the dash alone. */
export const slotText = ({ time_start, time_end }: BookingTimeSlotEntry): string =>
  [time_start, time_end].map((time) => formatTime(time, 'h:mm\u00a0A')).join(' - ');

export const isFree = ({ status }: BookingTimeSlotEntry): boolean => status === 'Available';

/** The start tells the slots of a day apart. */
export const isSameSlot = (a: BookingTimeSlotEntry, b: BookingTimeSlotEntry): boolean => a.time_start === b.time_start;

/**
 * The choice after a tap on a slot of the day. It stays one run of neighbours, so it grows and shrinks at
 * its ends alone; nothing comes back for a tap that would tear it.
 */
export function toggleSlot(
  day: BookingTimeSlotEntry[],
  chosen: BookingTimeSlotEntry[],
  slot: BookingTimeSlotEntry,
): BookingTimeSlotEntry[] | undefined {
  const placeOf = (one: BookingTimeSlotEntry) => day.findIndex((each) => isSameSlot(each, one));
  const [first, last] = [chosen[0], chosen.at(-1)];
  if (!first || !last) return [slot];
  const place = placeOf(slot);
  if (place === placeOf(first)) return chosen.slice(1);
  if (place === placeOf(last)) return chosen.slice(0, -1);
  if (place === placeOf(first) - 1) return [slot, ...chosen];
  if (place === placeOf(last) + 1) return [...chosen, slot];
  return undefined;
}
