const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

const two = (value: number) => String(value).padStart(2, '0');

/**
 * Writes a date in the phone's local time. The marks are YYYY, MMM (English month), MM, DD, HH
 * (00 to 23), hh (01 to 12), h (1 to 12), mm, ss and a (am or pm); everything else stands as it is.
 */
export function formatDate(date: Date, form: string): string {
  const hour = date.getHours();
  const twelve = hour % 12 || 12;
  const parts: Record<string, string> = {
    YYYY: String(date.getFullYear()),
    MMM: months[date.getMonth()] ?? '',
    MM: two(date.getMonth() + 1),
    DD: two(date.getDate()),
    HH: two(hour),
    hh: two(twelve),
    h: String(twelve),
    mm: two(date.getMinutes()),
    ss: two(date.getSeconds()),
    a: hour < 12 ? 'am' : 'pm',
  };
  return form.replace(/YYYY|MMM|MM|DD|HH|hh|h|mm|ss|a/g, (mark) => parts[mark] ?? mark);
}

/** The present time in the given form. */
export const now = (form: string): string => formatDate(new Date(), form);
