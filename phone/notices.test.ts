import { day } from '../server/data/dates';
import { expect, test } from './app';

test('an event goes into the calendar', async ({ phone }) => {
  await phone.startAtHome();
  await phone.press(/^Community Notice/, /^Residents’ Futsal Night/, 'Add to Calendar');
  const [entry] = await phone.called('ExpoCalendar.createEventInCalendarAsync');
  const startDate = new Date(`${day(5)}T20:30:00`).toISOString();
  expect(entry).toMatchObject({ title: 'Residents’ Futsal Night', location: 'Sports Court, Level 6', startDate });
});
