import { stateHoliday } from '../server/data/facilities';
import type { App } from './app';
import { press, reads } from './hand';

/** A hand on the booking of a facility. */

export const slot = ({ page }: App, name: string) => page.getByRole('checkbox', { name, exact: true });

export async function startAtBookings(app: App): Promise<void> {
  await app.startAtHome();
  await openBookings(app);
}

export async function openBookings(app: App): Promise<void> {
  const { id: unit_id, name: unit_name, project_id } = app.server.world.unit('A-12-05');
  const { project_name } = app.server.world.project(project_id);
  await app.open('FacilityBookingScreen', { unit_id, unit_name, project_id, project_name });
}

/** Taps a day, in the next month where it lies there. */
export async function tapDay(app: App, date: string): Promise<void> {
  const shown = new Date(`${date}T00:00`).toLocaleDateString('en-GB', { day: 'numeric', month: 'long', year: 'numeric' });
  const button = app.page.getByRole('button', { name: new RegExp(`, ${shown}`) });
  await app.page.getByRole('button', { name: 'Next month' }).waitFor();
  if (!(await button.count())) await press(app, 'Next month');
  await button.click();
}

/** From the bookings to a day of a tennis court. */
export async function chooseDay(app: App): Promise<void> {
  await press(app, 'Book Facility');
  await app.page.getByRole('button', { name: /^Tennis Court/ }).click();
  await press(app, 'Next');
  await tapDay(app, stateHoliday());
}

/** From the bookings to its hours. */
export async function chooseCourt(app: App): Promise<void> {
  await chooseDay(app);
  await press(app, 'Next');
}

/** Chooses an hour and accepts the terms. */
export async function takeSlot(app: App, name: string): Promise<void> {
  await slot(app, name).click();
  await press(app, 'Next');
  await app.page.getByRole('checkbox', { name: /^I accept/ }).click();
}

/** Answers the last step with yes. */
export async function confirm(app: App): Promise<void> {
  await press(app, 'Confirm');
  await reads(app, 'Confirm submit this facility booking request?', 'Yes');
}
