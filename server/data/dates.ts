/** Dates of the sample data are counted from today, so that periods and lists always look alive. */

export function daysFromNow(days: number): Date {
  const date = new Date();
  date.setDate(date.getDate() + days);
  return date;
}

const two = (value: number) => String(value).padStart(2, '0');

/** "2025-03-09" */
export function isoDay(date: Date): string {
  return [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-');
}

/** "09/03/2025" */
export function slashedDay(date: Date): string {
  return isoDay(date).split('-').reverse().join('/');
}

/** "2025-03-09 14:05:00" */
export function isoTime(date: Date): string {
  return `${isoDay(date)} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`;
}

/** The day so many days from now, as "2025-03-09". */
export const day = (days: number): string => isoDay(daysFromNow(days));

/** "9 Mar 2025, 2:05 PM": a time that the app shows as it comes. */
export function shownTime(date: Date): string {
  const month = date.toLocaleString('en-US', { month: 'short' });
  const half = date.getHours() < 12 ? 'AM' : 'PM';
  return `${date.getDate()} ${month} ${date.getFullYear()}, ${date.getHours() % 12 || 12}:${two(date.getMinutes())} ${half}`;
}
