import type { DayMark } from '@/kit';
import { dayText, readDate, rewriteDate } from '@/core/helpers/dates';
import { asText, capitalizeFirstLetter, toLowerCase } from '@/core/helpers/text';
import { groupBy, type Group } from '@/core/helpers/groups';
import { asList, type AppointmentRecord } from '@/core/records';
import type { AppointmentInfo } from './AppointmentBookingStep';

/** A unit's appointments, as the list and the agenda show them. */

export const typeFilters = ['All', 'Handover', 'Joint Inspection', 'Rectification'] as const;
export type TypeFilter = (typeof typeFilters)[number];
export const timeFilters = ['Upcoming', 'History'] as const;
export type TimeFilter = (typeof timeFilters)[number];

const typeColours: Record<string, string> = {
  handover: '#673AB7',
  'joint inspection': '#FF5722',
  rectification: '#00BCD4',
};

export const typeColour = (type?: string): string => typeColours[toLowerCase(type)] ?? '#000000';

/** What stands on the badge: the type, or that it was cancelled. */
export function badgeOf({ appointment_type, status }: AppointmentRecord): { status: string; colour: string } {
  if (status && toLowerCase(status) === 'cancelled') return { status, colour: '#E84C4F' };
  return { status: appointment_type ?? '', colour: typeColour(appointment_type) };
}

const startOf = ({ start_date, start_time }: AppointmentRecord): number =>
  (readDate(`${start_date} ${start_time}`, 'DD MMM YYYY h:mm a') ?? readDate(start_date, 'DD MMM YYYY'))?.getTime() ?? 0;

/** What is booked, and for when. */
export type Booking = Pick<Partial<AppointmentInfo>, 'appointment_type' | 'start_date' | 'start_time'>;

/** Whether an appointment of the unit is the one that was to be booked. */
export const isBooking = (each: AppointmentRecord, { appointment_type, start_date, start_time }: Booking): boolean =>
  toLowerCase(each.status) !== 'cancelled' &&
  toLowerCase(each.appointment_type).replace(' ', '_') === appointment_type &&
  startOf(each) === readDate(`${start_date} ${start_time}`)?.getTime();

/** "Joint Inspection" for "joint_inspection". */
export const typeName = (type?: string): string => asText(type).split('_').map(capitalizeFirstLetter).join(' ');

/** "Joint Inspection, 05 Mar 2027, 02:30 pm" */
export const nameOfBooking = ({ appointment_type, start_date, start_time }: Booking): string =>
  [
    typeName(appointment_type),
    rewriteDate(start_date, 'YYYY-MM-DD', 'DD MMM YYYY'),
    rewriteDate(start_time, 'HH:mm:ss', 'hh:mm a'),
  ].join(', ');

/** One of today is upcoming until the day is over, whatever its time. */
function processTimeType({ start_date }: AppointmentRecord, today: Date): TimeFilter {
  const day = readDate(start_date, 'DD MMM YYYY');
  return day && dayText(day) < dayText(today) ? 'History' : 'Upcoming';
}

/** Those that both filters let through: the next one first, of those that are over the last one. */
export function filterAppointments(
  all: AppointmentRecord[],
  type: TypeFilter,
  time: TimeFilter,
  today = new Date(),
): AppointmentRecord[] {
  const direction = time === 'Upcoming' ? 1 : -1;
  return all
    .filter((each) => (type === 'All' || each.appointment_type === type) && processTimeType(each, today) === time)
    .sort((a, b) => (startOf(a) - startOf(b)) * direction);
}

/** Under their days, in the order that they have. */
export const appointmentsByDay = (appointments: AppointmentRecord[]): Group<AppointmentRecord>[] =>
  groupBy(
    appointments.filter(({ start_date }) => start_date),
    ({ start_date }) => rewriteDate(start_date, 'DD MMM YYYY', 'ddd, DD MMM YYYY'),
  );

/** The appointments of each day, by texts such as "2024-01-05". */
export function agendaOf(appointments: AppointmentRecord[]): Map<string, AppointmentRecord[]> {
  const days = groupBy(appointments, ({ start_date }) => rewriteDate(start_date, 'DD MMM YYYY', 'YYYY-MM-DD'));
  return new Map(days.map(({ title, data }) => [title, data]));
}

/** A dot for each appointment of a day. */
export const dayDots = (appointments: AppointmentRecord[]): DayMark => ({
  dots: appointments.map(({ appointment_type }) => (appointment_type === 'Handover' ? '#047C74' : '#C84132')),
  label: appointments.length === 1 ? '1 appointment' : `${appointments.length} appointments`,
});

/** The first owner: of the purchasers, else of those who own the unit with them. */
export const ownerName = ({ primary_buyer, joint_buyer }: AppointmentRecord): string =>
  asList(primary_buyer)[0]?.name ?? asList(joint_buyer)[0]?.name ?? '';
