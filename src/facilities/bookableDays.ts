import { availability, availabilityOf, type DayMark } from '@/kit';
import { asList } from '@/core/records';
import type { FacilityAvailability } from './records';

/** Which days of a location can be booked. Days are texts such as "2025-03-09", which compare as dates do. */

/** The first day that can be chosen: never one that is over. */
export function firstDay({ start_slot }: FacilityAvailability, today: string): string {
  return start_slot && start_slot > today ? start_slot : today;
}

/** How much of a day is free; nothing before the first one. A day without any booking has no entry. */
export function markOf(known: FacilityAvailability, day: string, today: string): DayMark | undefined {
  if (day < firstDay(known, today)) return undefined;
  const isClosed = asList(known.blackout_days).some(({ date_from, date_to }) => date_from <= day && day <= date_to);
  if (isClosed) return availability.unavailable;
  const booked = asList(known.slot).find(({ book_date }) => book_date === day);
  return booked ? availabilityOf(Number(booked.available_slot), Number(booked.total_slot)) : availability.available;
}

export function canBeBooked(known: FacilityAvailability, day: string, today: string): boolean {
  const mark = markOf(known, day, today);
  return !!mark && mark !== availability.unavailable;
}
