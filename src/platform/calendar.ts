// The package's newer calls open the form only within a calendar that the app may read.
import { createEventInCalendarAsync, requestCalendarPermissionsAsync } from 'expo-calendar/legacy';
import { Platform } from 'react-native';

export interface CalendarEntry {
  title: string;
  start: Date;
  end: Date;
  location?: string;
}

/**
 * Opens the form of the phone's calendar for a new entry, filled in; the user saves it or doesn't. Older
 * systems ask for the calendar first, and Android opens the form whatever the answer is.
 */
export async function addToCalendar({ title, start, end, location }: CalendarEntry): Promise<void> {
  try {
    const system = Number.parseInt(String(Platform.Version), 10);
    if (system < (Platform.OS === 'ios' ? 17 : 33)) await requestCalendarPermissionsAsync().catch(() => undefined);
    await createEventInCalendarAsync({ title, startDate: start, endDate: end, location });
  } catch (error) {
    console.warn('The calendar did not open', error);
  }
}
