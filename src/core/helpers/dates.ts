import { asText } from './text';

/**
 * Dates in the phone's local time, written and read by forms such as "DD MMM YYYY, hh:mm a". The marks:
 * YYYY, MMMM and MMM (English month, whole or short), MM, M, Do (1st), DD, D, ddd (English weekday),
 * HH (00 to 23), hh (01 to 12), h (1 to 12), mm, ss, a (am or pm), A (AM or PM).
 */

const months = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];
const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
const marks = /YYYY|MMMM|MMM|MM|M|Do|DD|D|ddd|HH|hh|h|mm|ss|a|A/g;

const two = (value: number) => String(value).padStart(2, '0');

function ordinal(day: number): string {
  const suffix = day > 10 && day < 14 ? undefined : ['st', 'nd', 'rd'][(day % 10) - 1];
  return day + (suffix ?? 'th');
}

/** Writes a date in the given form; whatever is no mark stands as it is. */
export function formatDate(date: Date, form: string): string {
  const hour = date.getHours();
  const day = date.getDate();
  const month = months[date.getMonth()] ?? '';
  const parts: Record<string, string> = {
    YYYY: String(date.getFullYear()),
    MMMM: month,
    MMM: month.slice(0, 3),
    MM: two(date.getMonth() + 1),
    M: String(date.getMonth() + 1),
    Do: ordinal(day),
    DD: two(day),
    D: String(day),
    ddd: (weekdays[date.getDay()] ?? '').slice(0, 3),
    HH: two(hour),
    hh: two(hour % 12 || 12),
    h: String(hour % 12 || 12),
    mm: two(date.getMinutes()),
    ss: two(date.getSeconds()),
    a: hour < 12 ? 'am' : 'pm',
    A: hour < 12 ? 'AM' : 'PM',
  };
  return form.replace(marks, (mark) => parts[mark] ?? mark);
}

/** What each mark of a form reads. */
const readable: Record<string, string> = {
  YYYY: '(?<year>\\d{4})',
  MMMM: `(?<name>${months.join('|')})`,
  MMM: `(?<name>${months.map((month) => month.slice(0, 3)).join('|')})`,
  MM: '(?<month>\\d{2})',
  M: '(?<month>\\d{1,2})',
  DD: '(?<day>\\d{2})',
  D: '(?<day>\\d{1,2})',
  HH: '(?<hour>\\d{2})',
  hh: '(?<hour>\\d{2})',
  h: '(?<hour>\\d{1,2})',
  mm: '(?<minute>\\d{2})',
  ss: '(?<second>\\d{2})',
  a: '(?<half>[AaPp][Mm])',
  A: '(?<half>[AaPp][Mm])',
};

/** The forms in which servers send dates and times, and in which the app keeps them. */
const usual = ['YYYY-M-D HH:mm:ss', 'YYYY-M-D', 'DD/MM/YYYY', 'YYYY-M-D HH:mm', 'YYYY-M-DTHH:mm:ss', 'D MMM YYYY', 'D MMMM YYYY'];

/** A moment with its time zone, as "2024-03-05T02:30:00.000000Z". Not every engine reads more than three decimals. */
const moment = /^(\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2})(\.\d{1,3})?\d*(Z|[+-]\d{2}:\d{2})$/;

/**
 * Reads a date strictly: the whole text has to be of the form (without one: of a usual form), and the
 * day has to exist. A date alone is the start of that day on this phone; a moment with its time zone is
 * the time that this phone's clock showed.
 */
export function readDate(text: string | null | undefined, form?: string): Date | undefined {
  if (!text) return undefined;
  if (!form && moment.test(text)) return new Date(text.replace(moment, '$1$2$3'));
  // Some write the fractions of the second, too.
  const whole = asText(text).replace(/(:\d{2})\.\d+$/, '$1');
  for (const one of form ? [form] : usual) {
    const date = readForm(whole, one);
    if (date) return date;
  }
  return undefined;
}

const patterns = new Map<string, RegExp>();

function readForm(text: string, form: string): Date | undefined {
  let pattern = patterns.get(form);
  if (!pattern) {
    const source = form.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(marks, (mark) => readable[mark] ?? mark);
    patterns.set(form, (pattern = new RegExp(`^${source}$`)));
  }
  const found = pattern.exec(text)?.groups;
  if (!found) return undefined;
  const { name, half, minute = 0, second = 0 } = found;
  const month = name ? months.findIndex((one) => one.startsWith(name)) : Number(found.month ?? 1) - 1;
  const day = Number(found.day ?? 1);
  let hour = Number(found.hour ?? 0);
  if (half) hour = (hour % 12) + (half.toLowerCase() === 'pm' ? 12 : 0);
  const date = new Date(Number(found.year ?? 1970), month, day, hour, Number(minute), Number(second));
  const exists = date.getMonth() === month && date.getDate() === day && hour < 24 && Number(minute) < 60;
  return exists ? date : undefined;
}

/** A date of a usual form, written in the given one; nothing when there is none. */
export function showDate(text: string | null | undefined, form: string): string {
  const date = readDate(text);
  return date ? formatDate(date, form) : '';
}

/** A date or time in another form: "14:30:00" as "02:30 pm". One that can't be read stays as it is. */
export function rewriteDate(text: string | null | undefined, from: string, to: string): string {
  const date = readDate(text, from);
  return date ? formatDate(date, to) : (text ?? '');
}

/** The day as servers write it: "2024-03-05". */
export const dayText = (date: Date): string => formatDate(date, 'YYYY-MM-DD');

/** The start of the day that lies so many days after a date. */
export const addDays = (date: Date, days: number): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** The moment of a server's date: one without a time of day is midnight UTC. A text that is no date is before and after nothing. */
export const instant = (text: string | null | undefined): number =>
  /^\d{4}-\d{2}-\d{2}$/.test(text ?? '') ? Date.parse(text ?? '') : (readDate(text)?.getTime() ?? NaN);

/** The present time in the given form. */
export const now = (form: string): string => formatDate(new Date(), form);
export const getDateTimeFormat = now;

export const getDate = (): string => now('DD MMM YYYY');
/** The day on which something is created, as lists keep it. */
export const getCreatedDate = (): string => now('DD/MM/YYYY');
export const getCurrentDate = (): string => now('DD-MM-YYYY h:mm:ss a');
export const getDateTime12HoursFormat = (): string => now('DD MMM YYYY, hh:mm a');
/** A stamp to the second for references. Its hour is that of the twelve-hour clock. */
export const getDateTimeForSyncData = (date = new Date()): string => formatDate(date, 'YYYYMMDDhhmmss');

/** Today plus a number of days. */
export function getCurrentDate_Interval(days: number | string): string {
  const date = new Date();
  date.setDate(date.getDate() + Number(days));
  return formatDate(date, 'MM/DD/YYYY');
}

/** "Jan" for 1, "1" or "01". */
export const convertNumbertoMonth = (month: number | string): string => months[Number(month) - 1]?.slice(0, 3) ?? '';

/** The day of a server's date for display: "05 Mar 2024" for "2024-03-05 10:20:00". What can't be read stays as it is. */
export const convertDate_Format = (text: string | null | undefined): string => showDate(text, 'DD MMM YYYY') || asText(text);

/** Date and time of an access item: "05 Mar 2024 02:30 PM" for "2024-03-05 14:30:00". */
export function convertAccessItemDate(text: string): string {
  if (!text.includes(' ')) return text;
  const [date = '', time = ''] = text.split(' ');
  const [hour = '', minute, second] = time.split(':');
  const parts = [showDate(date, 'DD MMM YYYY')];
  if (second !== undefined) {
    const shown = Number(hour) > 12 ? Number(hour) - 12 : Number(hour);
    parts.push(`${two(shown)}:${minute} ${Number(hour) >= 12 ? 'PM' : 'AM'}`);
  }
  return parts.filter(Boolean).join(' ') || text;
}
