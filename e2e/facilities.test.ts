import { readFileSync } from 'node:fs';
import { day } from '../server/data/dates';
import { stateHoliday } from '../server/data/facilities';
import { brands, expect, test } from './app';
import { press, reads, says } from './hand';
import { chooseCourt, confirm, openBookings, slot, startAtBookings, takeSlot, tapDay } from './onFacility';

/** The way of a resident from "tennis on Saturday" to a booked court, and back out of it. */

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('two hours of tennis on a holiday, whatever comes between', async ({ app, page, server }) => {
      const { facilityBookings } = server.world;
      await startAtBookings(app);
      await expect(page.getByText('+ 2 more time slot(s)').first()).toBeVisible();
      await app.shot('facility-bookings');
      await press(app, 'Book Facility');
      await page.getByPlaceholder('Search for facility...').fill('tennis');
      await expect(page.getByRole('button', { name: /^Badminton/ })).toBeHidden();
      await app.shot('facility-groups');
      await page.getByRole('button', { name: /^Tennis Court/ }).click();
      await page.getByRole('radio', { name: 'Court 2' }).click();
      await app.shot('facility-locations');
      await press(app, 'Next');

      // Court 2 is being resurfaced. Back at the courts, the choice is still there.
      await tapDay(app, day(5));
      await reads(app, 'The current date is not available, Please try again.');
      await press(app, 'Back');
      await expect(page.getByRole('radio', { name: 'Court 2' })).toBeChecked();
      await page.getByRole('radio', { name: 'Court 1' }).click();

      // A full day is tapped before it is known to be full; after a failure the tap asks again.
      server.faults.push({ path: '/owner/facilityV2/unavailableSlot', kind: 'code', code: 502 });
      await press(app, 'Next');
      await app.answer('OK');
      server.faults.push({ path: '/owner/facilityV2/unavailableSlot', kind: 'slow' });
      await app.shot('facility-days-unknown');
      await tapDay(app, day(2));
      await reads(app, 'The current date is not available, Please try again.');
      await press(app, 'Next');
      await reads(app, 'Please select booking date.');
      await tapDay(app, stateHoliday());
      await app.shot('facility-days');
      await press(app, 'Next');

      await slot(app, '10:00 PM - 11:00 PM').click();
      await slot(app, '8:00 PM - 9:00 PM').click();
      await expect(page.getByText('The selected time slot should be continuous with the next one.')).toBeVisible();
      await slot(app, '11:00 PM - 12:00 AM').click();
      await app.shot('facility-times');
      await press(app, 'Next');
      // A Wednesday at the rate of a weekend.
      await expect(page.getByText('RM 60.00 (RM 50.00 deposit)')).toBeVisible();
      await app.shot('facility-summary');
      await page.getByRole('checkbox', { name: /^I accept/ }).click();

      // A neighbour is faster.
      facilityBookings.push({ ...facilityBookings[0]!, unit_id: 1006, day: stateHoliday(), slots: ['22:00 - 23:00'] });
      await confirm(app);
      await reads(app, 'The time slot is no longer available.');
      await press(app, 'Back');
      await expect(slot(app, '10:00 PM - 11:00 PM')).toBeDisabled();
      await expect(page.getByText('Selected time slot(s): 0')).toBeVisible();
      facilityBookings.pop();
      await press(app, 'Back');
      await press(app, 'Next');
      await slot(app, '11:00 PM - 12:00 AM').click();
      await slot(app, '10:00 PM - 11:00 PM').click();
      await press(app, 'Next');

      const before = facilityBookings.length;
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      await confirm(app);
      await says(app, 'Payment Pending');
      await app.shot('facility-payment');
      expect(facilityBookings.slice(before)).toMatchObject([{ slots: ['22:00 - 23:00', '23:00 - 00:00'], day: stateHoliday() }]);
      await app.answer('Check Now');
      // The bill that came with it.
      await expect(page.getByText('RM 60.00', { exact: true })).toBeVisible();
      await app.phone(({ phone }) => phone.open('FacilityBookingScreen'));

      await page.getByRole('button', { name: /Pending Payment/ }).click();
      await app.shot('facility-booking');
      const download = page.waitForEvent('download');
      await press(app, 'Add To Calendar');
      const entry = readFileSync(await (await download).path(), 'utf8');
      const stamp = (date: string) => date.replaceAll('-', '');
      const next = day(Math.round((Date.parse(stateHoliday()) - Date.parse(day(0))) / 86_400_000) + 1);
      expect(entry).toContain('SUMMARY:Booking Facility : Tennis Court\\,Court 1');
      expect(entry).toContain(`DTSTART:${stamp(stateHoliday())}T220000`);
      expect(entry).toContain(`DTEND:${stamp(next)}T000000`);

      await press(app, 'Cancel Booking');
      await page.getByPlaceholder('Cancellation reason...').fill('It rains');
      await press(app, 'Cancel');
      await press(app, 'Cancel Booking');
      await app.shot('facility-cancel');
      await press(app, 'Submit');
      await expect(page.getByText('It rains')).toBeVisible();
      expect(facilityBookings.at(-1)).toMatchObject({ status: 'Cancelled', remarks: 'It rains' });
    });

    test('without the holiday service a weekday costs what weekdays cost', async ({ app, page, server }) => {
      server.settings.publicHolidays = `${server.origin}/nowhere`;
      await startAtBookings(app);
      await press(app, 'Book Facility');
      await page.getByRole('button', { name: /^Tennis Court/ }).click();
      // Where the free days don't load either, the hours say what is free.
      server.faults.push({ path: '/owner/facilityV2/unavailableSlot', kind: 'code', code: 502, times: 2 });
      await press(app, 'Next');
      await app.answer('OK');
      await tapDay(app, stateHoliday());
      await app.answer('OK');
      await press(app, 'Next');
      await takeSlot(app, '9:00 AM - 10:00 AM');
      await expect(page.getByText('RM 20.00 (RM 50.00 deposit)')).toBeVisible();
      server.faults.push({ path: '/owner/facilityV2/submitBooking', kind: 'drop reply' });
      await confirm(app);
      await reads(app, 'Server cannot be reached.');
      await press(app, 'Close');
      await reads(app, 'Cancel book facility?', 'YES');
      await app.sees('FacilityBookingScreen');
      // The next booking begins anew.
      await chooseCourt(app);
      await takeSlot(app, '1:00 PM - 2:00 PM');
      await confirm(app);
      await says(app, 'Payment Pending');
    });

    test('what the developer tells of its facilities stays on the phone', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('FacilityScreen');
      await expect(page.getByText('Lagoon Pool')).toBeVisible();
      await app.shot('facilities');
      await app.cutConnection();
      await page.reload();
      await app.open('FacilityScreen');
      await page.getByRole('button', { name: 'Facility Info' }).first().click();
      await expect(page.getByText('Operating hours : 07:00- 22:00')).toBeVisible();
      await app.shot('facility-info');
    });
  });

test('a message that is tapped while a booking is sent opens once its payment was read of', async ({ app, server }) => {
  const submit = '/owner/facilityV2/submitBooking';
  const before = server.world.facilityBookings.length;
  await startAtBookings(app);
  await chooseCourt(app);
  await takeSlot(app, '9:00 AM - 10:00 AM');
  const tapMessage = () =>
    app.phone(({ phone }) => phone.push.deliver({ data: { type: 'redo', project_id: '101', plan_id: '1001' } }, 'opened'));
  await tapMessage();
  await reads(app, 'Cancel book facility?', 'NO');
  server.faults.push({ path: submit, kind: 'slow', milliseconds: 1500 });
  await confirm(app);
  await expect.poll(() => server.received.at(-1)?.path).toBe(submit);
  await tapMessage();
  await reads(app, 'Payment Pending');
  await app.sees('HomeScreen');
  expect(server.world.facilityBookings).toHaveLength(before + 1);
});

test('after a first booking without an answer nobody reads that there is none', async ({ app, page, server }) => {
  server.world.facilityBookings = [];
  await startAtBookings(app);
  await page.getByText('No Facility at this moment').waitFor();
  await chooseCourt(app);
  await takeSlot(app, '9:00 AM - 10:00 AM');
  server.faults.push({ path: '/owner/facilityV2/submitBooking', kind: 'drop reply' });
  await confirm(app);
  await reads(app, 'Server cannot be reached');
  await app.cutConnection();
  await press(app, 'Close');
  await reads(app, 'Cancel book facility?', 'YES');
  await expect(page.getByText("This list couldn't be loaded.")).toBeVisible();
  await app.cutConnection(false);
  await expect(page.getByText('9.00AM - 10.00AM')).toBeVisible();
});

test('whoever waits for the hours of a day can pick another one, or leave', async ({ app, page, server }) => {
  const slots = '/owner/facilityV2/timeslot';
  const hours = () => server.received.filter(({ path }) => path === slots).map(({ fields }) => fields.date);
  await startAtBookings(app);
  await press(app, 'Book Facility');
  await page.getByRole('button', { name: /^Tennis Court/ }).click();
  await press(app, 'Next');
  await tapDay(app, stateHoliday());
  server.faults.push({ path: slots, kind: 'slow', milliseconds: 2500 });
  await press(app, 'Next');
  await tapDay(app, day(6));
  await press(app, 'Close');
  await reads(app, 'Cancel book Facility?', 'NO');
  await page.waitForTimeout(2500);
  // The late hours of the first day open nothing.
  await app.sees('FacilityBookingCalendar');
  for (const [Data, told] of [
    [{ timeslot: { bookingSlot: '' } }, 'The current date is not available'],
    [undefined, 'The hours of this day come at noon.'],
  ] as const) {
    const json = { AppData: { status: 'success', message: 'The hours of this day come at noon.' }, Data };
    await page.route(`**${slots}*`, (route) => route.fulfill({ json }), { times: 1 });
    await tapDay(app, day(6));
    await press(app, 'Next');
    await reads(app, told);
  }
  await press(app, 'Next');
  await app.sees('FacilityBookingTimeSlot');
  expect(hours()).toEqual([stateHoliday(), day(6)]);
});

test('a booking that somebody else has cancelled says so; one that is gone leaves the list', async ({ app, page, server }) => {
  const { facilityBookings } = server.world;
  const booking = { ...facilityBookings[0]!, unit_id: 1001, day: stateHoliday(), status: 'Approved' as const };
  facilityBookings.push({ ...booking, batch_number: 4711 }, { ...booking, batch_number: 4712 });
  await startAtBookings(app);
  const cancel = async (number: number) => {
    await page.getByRole('button', { name: new RegExp(String(number)) }).click();
    await page.waitForLoadState('networkidle');
    await press(app, 'Cancel Booking');
  };
  await cancel(4711);
  Object.assign(facilityBookings.at(-2)!, { status: 'Cancelled', remarks: 'It rains' });
  await press(app, 'Submit');
  await reads(app, 'This booking can no longer be cancelled.');
  await expect(page.getByText('It rains')).toBeVisible();
  await press(app, 'Back');
  await cancel(4712);
  facilityBookings.pop();
  await press(app, 'Submit');
  await reads(app, 'The booking was not found.');
  await app.sees('FacilityBookingScreen');
  await expect(page.getByText('#4712')).toHaveCount(0);
});

test('a success that holds nothing takes neither the chosen hours away nor the booking', async ({ app, page, server }) => {
  const answers = (path: string, Data?: object) =>
    page.route(`**/owner/facilityV2/${path}*`, (route) => route.fulfill({ json: { AppData: { status: 'success' }, Data } }));
  await startAtBookings(app);
  await chooseCourt(app);
  await takeSlot(app, '9:00 AM - 10:00 AM');
  await answers('timeslot');
  await press(app, 'Back');
  await press(app, 'Next');
  await app.sees('FacilityBookingTnC');

  await openBookings(app);
  await answers('getBookingdetail', { BookingDetail: [] });
  const answered = page.waitForResponse('**/getBookingdetail*');
  await page.getByRole('button', { name: '#20410' }).click();
  await answered;
  await press(app, 'Cancel Booking');
  await press(app, 'Submit');
  await app.sees('FacilityBookingScreen');
  expect(server.world.facilityBookings.find((each) => each.batch_number === 20410)?.status).toBe('Cancelled');
});
