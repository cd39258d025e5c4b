import type { CalendarEntry } from './calendar';
import { safeFileName } from './fileNames';
import { saveAs } from './pdfFiles.web';

export type { CalendarEntry };

/** The browser saves the entry as a file that every calendar takes. */
export async function addToCalendar({ title, start, end, location = '' }: CalendarEntry): Promise<void> {
  const text = (value: string) => value.replace(/[\\;,]/g, '\\$&').replace(/\r?\n/g, '\\n');
  // Sweden writes 2024-03-05 14:30:00.
  const time = (date: Date) => date.toLocaleString('sv').replace(/[-:]/g, '').replace(' ', 'T');
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Owner app//EN',
    'BEGIN:VEVENT',
    `UID:${Date.now()}@owner-app`,
    `DTSTAMP:${new Date().toISOString().replace(/[-:]|\.\d+/g, '')}`,
    `DTSTART:${time(start)}`,
    `DTEND:${time(end)}`,
    `SUMMARY:${text(title)}`,
    `LOCATION:${text(location)}`,
    'END:VEVENT',
    'END:VCALENDAR',
    '',
  ];
  saveAs(URL.createObjectURL(new Blob([lines.join('\r\n')], { type: 'text/calendar' })), `${safeFileName(title)}.ics`);
}
