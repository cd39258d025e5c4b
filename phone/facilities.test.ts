import { stateHoliday } from '../server/data/facilities';
import { expect, test } from './app';

test('the last hour of a day is booked and goes into the calendar up to midnight', async ({ phone, server }) => {
  const { id: unit_id, name: unit_name, project_id } = server.world.unit('A-12-05');
  await phone.startAtHome();
  phone.open('FacilityBookingScreen', { unit_id, unit_name, project_id, project_name: '' });
  const date = new Date(`${stateHoliday()}T00:00`);
  const shown = new RegExp(`, ${date.getDate()} .*, Available$`);
  await phone.press('Book Facility', /^Tennis Court/, 'Next');
  if (date.getMonth() !== new Date().getMonth()) await phone.press('Next month');
  await phone.press(shown, 'Next', '11:00 PM - 12:00 AM', 'Next');
  await phone.shows('RM 30.00 (RM 50.00 deposit)');
  await phone.gesture('I accept the above terms and conditions.', 'onToggle', () => ({}));
  await phone.press('Confirm', 'Yes', 'OK', /Pending Payment/, 'Add To Calendar');
  const [entry] = await phone.called('ExpoCalendar.createEventInCalendarAsync');
  const startDate = new Date(`${stateHoliday()}T23:00`).toISOString();
  const endDate = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).toISOString();
  expect(entry).toMatchObject({ title: 'Booking Facility : Tennis Court,Court 1', startDate, endDate });
});
