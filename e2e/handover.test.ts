import type { Locator } from '@playwright/test';
import type { Upload } from '../server/frame';
import { brands, expect, test, type App } from './app';
import { press, reads, says } from './hand';
import { addPicture, draw, look, slowFiles } from './pictures';

/** The way of an owner from the booking of the handover to the acceptance of what was put right. */

/** Chooses a unit of the sample data. */
async function startInUnit(app: App, name: string, user?: string) {
  await app.startAtHome(user);
  const unit = app.server.world.unit(name);
  await app.phone(({ phone }, facts) => void Object.assign(phone.Global, facts), {
    PROJECT_ID: unit.project_id,
    PROJECT_NAME: app.server.world.project(unit.project_id).project_name,
    UNIT_ID: unit.id,
    UNIT_NAME: unit.name,
    HANDED_OVER: unit.handover_status,
    CLEARANCE_LETTER: unit.clearance_letter === '1',
    WATERTEXT: 'For the handover only',
  });
  return unit;
}

const lastSent = ({ server }: App, path: string) => server.received.filter((each) => each.path === path).at(-1)!.fields;

/** The first day of that kind, in whichever month it lies. */
async function dayWith({ page }: App, mark: string): Promise<Locator> {
  const day = page.getByRole('button', { name: new RegExp(`, ${mark}$`), disabled: false }).first();
  for (let turns = 0; turns < 2 && !(await day.isVisible()); turns++)
    await page.getByRole('button', { name: 'Next month' }).click();
  return day;
}

/** Goes through the steps of a booking up to its confirmation. */
async function chooseTime(app: App, time: string): Promise<void> {
  const { page } = app;
  await page.getByText('one hour').scrollIntoViewIfNeeded();
  await press(app, 'Agree and Next');
  await expect(page.getByRole('button', { name: /ble$/ }).first()).toBeVisible();
  await (await dayWith(app, 'Unavailable')).click();
  await reads(app, 'There is no available appointment session');
  await press(app, 'Next');
  await reads(app, 'Please select date to proceed next step.');
  await (await dayWith(app, 'Available')).click();
  await app.shot('booking-date');
  await press(app, 'Next');
  await page.getByRole('radio', { name: time }).click();
  await app.shot('booking-time');
  await press(app, 'Next');
  await expect(page.getByRole('button', { name: 'Confirm' })).toBeDisabled();
  await page.getByRole('checkbox', { name: /^I accept/ }).click();
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('the handover is booked with a new representative, found in the list and cancelled', async ({ app, page, server }) => {
      await page.setViewportSize({ width: 360, height: 640 });
      const unit = await startInUnit(app, 'A-15-08');
      await app.open('AppointmentViewMoreScreen', { unit_id: unit.id, title: 'Listing' });
      await expect(page.getByText('There is no appointment added at this moment.')).toBeVisible();
      await press(app, 'Make Appointment');
      await app.answer('YES');
      // On a small phone the terms have an end to look for.
      await expect(page.getByRole('button', { name: 'Agree and Next' })).toBeDisabled();
      await app.shot('booking-terms');
      await chooseTime(app, '11:00');

      await press(app, 'Confirm');
      await reads(app, 'Do you have any representative attending?', 'YES');
      await app.shot('booking-representatives');
      await press(app, 'Other');
      await page.getByLabel('Name').fill('Somebody else');
      await press(app, 'Reselect');
      await press(app, 'Other');
      await expect(page.getByLabel('Name')).toHaveValue('');
      await press(app, 'Confirm');
      await reads(app, 'Please do not leave the image empty.');
      await addPicture(app, 'Attach NRIC / Passport');
      await addPicture(app, 'Attach Authorization Letter', 'Choose From Library');
      await expect(page.getByRole('button', { name: 'Photo 1' })).toHaveCount(2);
      await page.getByLabel('Name').fill('Hafiz bin Osman');
      await page.getByLabel('NRIC / Passport').fill('880112-10-5533');
      await page.getByLabel('Contact No').fill('0123456789');
      await app.shot('booking-new-representative');
      // Another look at the times doesn't cost what was entered.
      await press(app, 'Edit');
      await press(app, 'Next');
      await expect(page.getByLabel('Contact No')).toHaveValue('0123456789');
      await expect(page.getByRole('button', { name: 'Photo 1' })).toHaveCount(2);
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      // Whatever happens on the way, nothing has to be entered twice.
      server.faults.push({ path: '/owner/appointment/makeAppointment', kind: 'drop request' });
      await press(app, 'Confirm');
      await app.answer('YES');
      await reads(app, 'Server cannot be reached');
      await press(app, 'Confirm');
      await app.answer('YES');
      await reads(app, "We don't know if your last submission arrived.", 'YES');
      await says(app, 'You have successfully made an appointment.');

      const booked = server.world.appointments.at(-1)!;
      const representative = { name: 'Hafiz bin Osman', ic_passport: '880112-10-5533', phone: '0123456789', email: '' };
      expect(booked).toMatchObject({ unit_id: unit.id, type: 'Handover', from: '11:00 AM', attendee: { representative } });
      const { ic_photo, letter } = booked.attendee!.representative!;
      const [plain, stamped] = await Promise.all([letter, ic_photo].map((path) => spread(app, path)));
      expect(plain).toEqual({ topLeft: false, middle: false, bottomRight: false });
      expect(stamped).toEqual({ topLeft: true, middle: false, bottomRight: true });

      await app.answer('OK');
      await app.sees('AppointmentViewMoreScreen');
      await expect(page.getByText('11:00 AM')).toBeVisible();
      // Whatever a joint owner has done to it meanwhile shows after the refusal.
      booked.status = 'Cancelled';
      await press(app, 'Make Appointment');
      await reads(app, 'This unit already have existing appointment.');
      await expect(page.getByText('Cancelled')).toBeVisible();
      booked.status = 'Active';
      await app.open('AppointmentViewMoreScreen', { unit_id: unit.id, title: 'Listing', refreshing: true });

      await page.getByText('11:00 AM').click();
      await app.shot('appointment');
      await press(app, 'Cancel Appointment');
      await app.answer('YES');
      await press(app, 'OK');
      await reads(app, 'Please do not leave the reason empty.');
      await page.getByPlaceholder('Reason').fill(' We travel that week ');
      await app.shot('appointment-reason');
      await press(app, 'OK');
      await says(app, 'Appointment has been cancelled.');
      expect(booked).toMatchObject({ status: 'Cancelled', reason: 'We travel that week' });
      await app.answer('OK');
      await app.sees('HomeScreen');
    });

    test('a joint inspection is booked for the owner alone; the appointments show in a calendar', async ({
      app,
      page,
      server,
    }) => {
      const unit = await startInUnit(app, 'A-12-05');
      const { id: project_id } = server.world.project(unit.project_id);
      await app.open('AppointmentScreen', { project_id, unit_id: unit.id, unit_name: unit.name });
      await chooseTime(app, '09:30');
      await confirmAlone(app);
      await says(app, 'You have successfully made an appointment.');
      expect(lastSent(app, '/owner/appointment/makeAppointment')).toEqual({
        project_id: String(project_id),
        appointment_type: 'joint_inspection',
        drawing_plan_id: String(unit.id),
        appointment_attendee_type: 'owner',
        user_id: server.world.user('owner').id,
        slot_id: expect.any(String),
        imei: expect.any(String),
      });
      await app.answer('OK');
      await expect(page.getByText('All items displayed.')).toBeVisible();
      await app.shot('appointments');
      await press(app, 'Upcoming');
      await page.getByRole('radio', { name: 'History' }).click();
      await expect(page.getByText('Cancelled')).toBeVisible();
      await press(app, 'History');
      await page.getByRole('radio', { name: 'Upcoming' }).click();
      await press(app, 'Show calendar');
      await app.shot('agenda');
      // What is over lies above the chosen day.
      await press(app, 'Upcoming');
      await page.getByRole('radio', { name: 'History' }).click();
      await expect(page.getByText('Cancelled')).not.toBeInViewport();
      await page.mouse.move(200, 500);
      await page.mouse.wheel(0, -2000);
      await expect(page.getByText('Cancelled')).toBeInViewport();
      await press(app, 'History');
      await page.getByRole('radio', { name: 'Upcoming' }).click();
      await press(app, 'Show the month');
      await expect(page.getByRole('button', { name: 'Make Appointment' })).toBeHidden();
      await (await dayWith(app, '1 appointment')).click();
      await app.shot('agenda-month');
      await page.getByText(`${unit.name} (`).first().click();
      await app.sees('AppointmentDetailsScreen');
    });

    test('another time is booked beside one whose answer was lost only if its owner wants both', async ({
      app,
      page,
      server,
    }) => {
      const { project_id, id, name } = await startInUnit(app, 'A-12-05', 'joint');
      const before = server.world.appointments.length;
      await app.open('AppointmentScreen', { project_id, unit_id: id, unit_name: name });
      await chooseTime(app, '09:30');
      server.faults.push({ path: '/owner/appointment/makeAppointment', kind: 'drop reply' });
      await press(app, 'Confirm');
      await app.answer('NO');
      await app.answer('YES');
      await reads(app, 'Server cannot be reached');
      await press(app, 'Edit');
      await page.getByRole('radio', { name: '14:00' }).click();
      await press(app, 'Next');
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      await confirmAlone(app);
      await reads(app, 'Your last try has arrived: Joint Inspection, ', 'NO');
      expect(server.world.appointments).toHaveLength(before + 1);
      await confirmAlone(app);
      await reads(app, '09:30 am.', 'YES');
      await reads(app, 'You have successfully made an appointment.');
      expect(lastSent(app, '/owner/appointment/makeAppointment').appointment_attendee_type).toBe('joint_owner');
      await app.sees('AppointmentViewMoreScreen');
      expect(server.world.appointments).toHaveLength(before + 2);
    });

    test('what was put right is signed off: one issue accepted, one rejected with two photos', async ({ app, page, server }) => {
      const unit = await startInUnit(app, 'A-12-05');
      await app.open('DashboardScreen');
      await page.getByRole('button', { name: 'POA Sign Off' }).click();
      const waiting = server.world.issues.filter(({ status }) => status === 'Pending Owner Acceptance');
      await expect(page.getByText(`0 of ${waiting.length}`)).toBeVisible();
      const [first, second] = waiting;
      await page.getByRole('button', { name: 'Accept' }).nth(0).click();
      await page.getByRole('button', { name: 'Reject' }).nth(1).click();
      await page.getByLabel('Remarks').fill('Still uneven');
      await addPicture(app, 'Upload Image', 'Take Photo');
      await expect(page.getByRole('button', { name: /^Photo/ })).toHaveCount(1);
      await addPicture(app, 'Upload Image', 'Choose From Library');
      await expect(page.getByRole('button', { name: /^Photo/ })).toHaveCount(2);
      await expect(page.getByRole('button', { name: 'Upload Image' })).toBeHidden();
      await app.shot('poa-issues');
      await press(app, 'Next');
      await app.shot('poa-summary');
      await press(app, 'Next');
      await press(app, 'Submit');
      await reads(app, 'Please fill up the required fields before submitting.');
      await press(app, 'Sign here');
      await press(app, 'Confirm');
      await expect(page.getByText('Nothing was signed.')).toBeVisible();
      await press(app, 'Sign here');
      await draw(app, 'Signature', [0.1, 0.1], [0.9, 0.9]);
      await press(app, 'Confirm');
      await expect(page.getByRole('button', { name: 'Signature' })).toBeVisible();
      // It holds for what was decided when it was given.
      await press(app, 'View >');
      await press(app, 'Back');
      await page.getByLabel('Remarks').fill('The grout is uneven');
      await press(app, 'Next');
      await press(app, 'Next');
      await press(app, 'Sign here');
      await draw(app, 'Signature', [0.2, 0.5], [0.4, 0.2], [0.6, 0.8], [0.8, 0.5]);
      await app.shot('poa-signing');
      await press(app, 'Confirm');
      await page.getByPlaceholder('Name').fill('Nur Aisyah');
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      await app.shot('poa-sign-off');
      // The answer to the first attempt is lost: nothing is signed off twice, with a new signature neither.
      server.faults.push({ path: '/owner/issue/oaSignOff', kind: 'drop reply' });
      const before = server.world.signOffs.length;
      await press(app, 'Submit');
      await reads(app, 'Confirm to submit 2 issues');
      await reads(app, 'Server cannot be reached');
      await press(app, 'Signature');
      await draw(app, 'Signature', [0.2, 0.2], [0.8, 0.2]);
      await press(app, 'Confirm');
      await press(app, 'Submit');
      await reads(app, 'Confirm to submit 2 issues');
      await reads(app, 'Your last try has arrived.');
      await says(app, 'You have successfully submitted 2 issue(s)');
      expect(server.world.signOffs).toHaveLength(before + 1);

      expect([first, second]).toMatchObject([
        { status: 'Close External' },
        { status: 'Redo', information: [{ remarks: 'The grout is uneven', photos: [{}, {}] }] },
      ]);
      const sent = lastSent(app, '/owner/issue/oaSignOff');
      expect((sent.signature_owner as Upload).name).toBe('Owner_Submmited_By_Nur Aisyah.jpg');
      expect(server.world.signOffs.at(-1)).toMatchObject({ accepted: 1, rejected: 1, name: 'Nur Aisyah' });
      // Nothing waits any more, and nobody has to hear that from the server.
      server.faults.push({ path: '/owner/plan/getIssueUpdateAppointmentInfo', kind: 'slow', milliseconds: 4000 });
      await app.answer('OK');
      await app.sees('DashboardScreen');
      await expect(page.getByText('POA Sign Off')).toBeHidden({ timeout: 2000 });

      await app.open('OwnerAcceptanceScreen', { drawing_plan_id: unit.id });
      await expect(page.getByText('1 Accepted').first()).toBeVisible();
      await app.shot('acceptance-history');
      await page.getByText(server.world.signOffs.at(-1)!.reference_no).click();
      await app.sees('PDF_Reader');
    });

    test('an extension of time is accepted with the signature that was drawn', async ({ app, page, server }) => {
      const request = server.world.eotRequests.find(({ status }) => status === 'Pending')!;
      await startInUnit(app, server.world.unit(request.unit_id).name);
      await app.open('EOTRequestDetailsScreen', { data: { ...request, purchaser_name: 'Nur Aisyah binti Rahman' } });
      await app.shot('eot');
      await press(app, 'Accept');
      await press(app, 'Submit');
      await reads(app, 'Please do not leave the signature empty.');
      await draw(app, 'Signature', [0.25, 0.25], [0.75, 0.75]);
      await app.shot('eot-signature');
      const path = '/owner/eot/acceptEOTRequest';
      server.faults.push({ path, kind: 'refuse', message: 'Please try again' });
      for (const answer of ['Please try again', 'You have successfully accepted']) {
        await press(app, 'Submit');
        await app.answer('YES');
        await reads(app, answer);
      }
      await app.sees('InboxScreen');
      expect(request.status).toBe('Accepted');
      server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 4000 });
      await press(app, 'Back');
      await expect(page.getByText('You have 1 extension of time request.')).toBeVisible({ timeout: 2000 });
      const { colours } = await look(app, server.origin + request.signature, [
        [0.5, 0.5],
        [0.25, 0.75],
      ]);
      expect(colours).toEqual(['0,0,0', '255,255,255']);
    });
  });
}

test('a refused extension of time needs a reason and a connection, and keeps what was typed', async ({ app, page, server }) => {
  const request = server.world.eotRequests.find(({ status }) => status === 'Pending')!;
  await startInUnit(app, server.world.unit(request.unit_id).name);
  await app.open('EOTRequestDetailsScreen', { data: request });
  await press(app, 'Reject');
  await app.answer('YES');
  await press(app, 'OK');
  await reads(app, 'Please do not leave the reason empty.');
  await page.getByPlaceholder('Reason').fill('We move in that week');
  await app.cutConnection();
  await press(app, 'OK');
  await reads(app, 'No internet connection was detected.');
  await app.cutConnection(false);
  await press(app, 'OK');
  await says(app, 'Extension of time request has been rejected.');
  expect(request).toMatchObject({ status: 'Rejected', reason: 'We move in that week' });
});

/** Where something is written on a grey picture that the server holds. */
async function spread(app: App, path: string) {
  const isMarked = async (left: number, top: number) => {
    const places = Array.from({ length: 400 }, (_, index): [number, number] => [
      left + ((index % 40) / 40) * 0.3,
      top + (Math.floor(index / 40) / 10) * 0.12,
    ]);
    return (await look(app, app.server.origin + path, places)).colours.some((colour) => Math.abs(parseInt(colour) - 128) > 40);
  };
  return { topLeft: await isMarked(0.02, 0.02), middle: await isMarked(0.35, 0.4), bottomRight: await isMarked(0.68, 0.86) };
}

test('access items show with their transactions; a rectification can be cancelled there', async ({ app, page, server }) => {
  const unit = await startInUnit(app, 'A-12-05');
  await app.open('AccessItemScreen', { unit_id: unit.id, unit_name: unit.name });
  await expect(page.getByText('Submitted Items')).toBeVisible();
  await app.shot('access-items');
  await page.getByText('Item submitted').click();
  await app.shot('access-item-transaction');
  await press(app, 'Back');
  await page.getByText('Rectification Appointment').click();
  await app.shot('access-item-appointment');
  await press(app, 'Cancel Appointment');
  await page.getByPlaceholder('Cancellation reason...').fill('Not at home');
  await press(app, 'Submit');
  await reads(app, 'Are you sure you want to cancel your appointment?', 'YES');
  await says(app, 'Appointment has been cancelled.');
  expect(server.world.appointments.find(({ id }) => id === 802)).toMatchObject({ status: 'Cancelled', reason: 'Not at home' });

  await app.answer('OK');
  await app.cutConnection();
  await app.open('AccessItemScreen', { unit_id: unit.id, unit_name: unit.name });
  await expect(page.getByText('Main Door Key')).toBeVisible();
  await expect(page.getByText('Rectification Appointment')).toHaveCount(0);
});

test('where there was nothing, nobody is told so before the server has said it again', async ({ app, page, server }) => {
  const { signOffs, appointments } = server.world;
  const lists = [
    ['OwnerAcceptanceScreen', { drawing_plan_id: 1001 }, 'Nothing was signed off yet.', signOffs],
    ['AppointmentViewMoreScreen', { unit_id: 1001, title: 'Listing' }, 'There is no appointment added', appointments],
  ] as const;
  await startInUnit(app, 'A-12-05');
  for (const [route, params, none, records] of lists) {
    const before = records.splice(0);
    await app.open(route, params);
    await expect(page.getByText(none)).toBeVisible();
    await app.open('HomeScreen');
    records.push(...(before as never[]));
    await page.route(/getOaSignOffSubmission|getIssueUpdateAppointmentInfo/, () => undefined);
    await app.open(route, params);
    await page.waitForTimeout(500);
    await expect(page.getByText(none)).toHaveCount(0);
    await page.unrouteAll();
  }
});

/** Books a joint inspection up to the question who comes, and answers it. */
async function confirmAlone(app: App): Promise<void> {
  await press(app, 'Confirm');
  await app.answer('NO');
  await reads(app, 'Confirm submit appointment?', 'YES');
}

test('after a booking that never arrived, a reply that holds nothing leaves the others, and a new unit has none', async ({
  app,
  page,
  server,
}) => {
  const sees = async (unit_id: number, text: string) => {
    await app.open('AppointmentViewMoreScreen', { unit_id, title: 'Listing' });
    await expect(page.getByText(text)).toBeVisible();
  };
  await startInUnit(app, 'A-12-05');
  await sees(1001, '02:00 PM');
  const json = { AppData: { status: 'success' } };
  await page.route('**/getIssueUpdateAppointmentInfo*', (route) => route.fulfill({ json }));
  for (const drawing_plan_id of [1001, 1002]) {
    await app.open('AppointmentConfirmationScreen', { appointment_info: { drawing_plan_id, appointment_type: 'handover' } });
    await page.getByRole('checkbox', { name: /^I accept/ }).click();
    server.faults.push({ path: '/owner/appointment/makeAppointment', kind: 'drop request' });
    await confirmAlone(app);
    await reads(app, 'Server cannot be reached');
    await app.open('HomeScreen');
  }
  await sees(1001, '02:00 PM');
  await sees(1002, 'There is no appointment added');
});

test('a time that somebody else took meanwhile is offered no more', async ({ app, page, server }) => {
  const { project_id, id: unit_id, name: unit_name } = await startInUnit(app, 'A-12-05');
  await app.open('AppointmentScreen', { project_id, unit_id, unit_name });
  await chooseTime(app, '09:30');
  // Whichever day that was.
  for (const slot of server.world.slots) if (slot.start_time === '09:30:00') slot.taken = slot.created;
  await confirmAlone(app);
  await reads(app, 'The time slot is no longer available.');
  await press(app, 'Edit');
  await expect(page.getByRole('radio', { name: '11:00' })).toBeVisible();
  await expect(page.getByRole('radio', { name: '09:30' })).toBeHidden();
});

test('a booking that the phone has closed goes on where it was, or with another day when its own time is over', async ({
  app,
  page,
}) => {
  const { project_id, id: unit_id, name: unit_name } = await startInUnit(app, 'A-12-05');
  const open = () => app.open('AppointmentScreen', { project_id, unit_id, unit_name });
  await open();
  await chooseTime(app, '09:30');
  await press(app, 'Confirm');
  await reads(app, 'Do you have any representative attending?', 'YES');
  await press(app, 'Other');
  await page.getByLabel('Name').fill('Hafiz bin Osman');
  await app.start();
  await open();
  await expect(page.getByLabel('Name')).toHaveValue('Hafiz bin Osman');
  const kept = await app.phone(({ phone }) => phone.store.readData('FORMS', true));
  const [, day] = /"start_date":"([\d-]+)"/.exec(kept!)!;
  await page.clock.setFixedTime(`${day}T18:00:00+08:00`);
  await app.start();
  await open();
  await chooseTime(app, '09:30');
  await expect(page.getByLabel('Name')).toHaveValue('Hafiz bin Osman');
});

test('the agenda shows the day that is pressed, however far it was scrolled', async ({ app, page, server }) => {
  const { id: unit_id } = await startInUnit(app, 'A-12-05');
  const { appointments } = server.world;
  appointments.push({ ...appointments.find(({ id }) => id === 803)!, id: 899, day: '2030-03-05' });
  await page.clock.setFixedTime('2030-03-05T09:00:00+08:00');
  await app.open('AppointmentViewMoreScreen', { unit_id });
  await press(app, 'Show the month');
  const appointment = page.getByText('02:00 PM');
  await expect(appointment).toBeInViewport();
  await page.mouse.move(200, 700);
  await page.mouse.wheel(0, 400);
  await expect(appointment).not.toBeInViewport();
  await page.getByRole('button', { name: /, 5 March 2030/ }).click();
  await expect(appointment).toBeInViewport();

  await press(app, 'Show the week');
  await press(app, 'Upcoming');
  await page.getByRole('radio', { name: 'History' }).click();
  await page.getByRole('button', { name: /, 4 March 2030/ }).click();
  await expect(page.getByText('04 Mar')).toBeInViewport();
  await expect(page.getByText('03 Mar')).not.toBeInViewport();
});

test('a sign-off whose answer was lost stands in the way of no other one', async ({ app, page, server }) => {
  const { id: drawing_plan_id } = await startInUnit(app, 'A-12-05');
  const signOff = async () => {
    await app.open('POAScreen', { drawing_plan_id });
    await page.getByRole('button', { name: 'Accept' }).first().click();
    await press(app, 'Next');
    await press(app, 'Next');
    await page.getByRole('checkbox', { name: /^I accept/ }).click();
    await press(app, 'Sign here');
    await draw(app, 'Signature', [0.1, 0.1], [0.9, 0.9]);
    await press(app, 'Confirm');
    await press(app, 'Submit');
    await reads(app, 'Confirm to submit 1 issues');
  };
  const before = server.world.signOffs.length;
  server.faults.push({ path: '/owner/issue/oaSignOff', kind: 'drop reply' });
  await signOff();
  await reads(app, 'Server cannot be reached');
  await press(app, 'Close');
  await app.answer('YES');
  await app.sees('HomeScreen');
  await signOff();
  await reads(app, 'You have successfully submitted 1 issue(s)');
  expect(server.world.signOffs).toHaveLength(before + 2);
});

test('an appointment of another unit is cancelled in its own project', async ({ app, page, server }) => {
  await startInUnit(app, 'A-12-05');
  const { appointments } = server.world;
  appointments.push({ ...appointments.find(({ id }) => id === 803)!, id: 899, unit_id: 1012 });
  await app.open('AppointmentViewMoreScreen', { unit_id: 1012, title: 'Listing' });
  await page.getByText('02:00 PM').click();
  await press(app, 'Cancel Appointment');
  await app.answer('YES');
  await page.getByPlaceholder('Reason').fill('We travel that week');
  await press(app, 'OK');
  await says(app, 'Appointment has been cancelled.');
  expect(appointments.at(-1)?.status).toBe('Cancelled');
});

test('what a joint owner has cancelled or answered meanwhile is shown as it is', async ({ app, page, server }) => {
  const { world } = server;
  const unit = await startInUnit(app, 'A-12-05');
  await app.open('AppointmentViewMoreScreen', { unit_id: unit.id, title: 'Listing' });
  await page.getByText('02:00 PM').click();
  await press(app, 'Cancel Appointment');
  await app.answer('YES');
  await page.getByPlaceholder('Reason').fill('We travel that week');
  Object.assign(
    world.appointments.find(({ id }) => id === 803)!,
    { status: 'Cancelled', reason: 'The lift is broken' },
  );
  await press(app, 'OK');
  await reads(app, 'This appointment can no longer be cancelled.');
  await expect(page.getByText('The lift is broken')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cancel Appointment' })).toBeHidden();
  await press(app, 'Back');
  await expect(page.getByText('Cancelled').first()).toBeVisible();

  const request = world.eotRequests.find(({ status }) => status === 'Pending')!;
  await app.open('EOTRequestDetailsScreen', { data: request });
  await press(app, 'Reject');
  await app.answer('YES');
  await page.getByPlaceholder('Reason').fill('We move in that week');
  request.status = 'Accepted';
  await press(app, 'OK');
  await reads(app, 'This request was answered already.');
  await app.sees('HomeScreen');
});

test('what a joint owner signs off meanwhile leaves the sign-off, and the rest of it stays', async ({ app, page, server }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  const { id: drawing_plan_id } = await startInUnit(app, 'A-12-05');
  const [first, second] = server.world.issues.filter(({ status }) => status === 'Pending Owner Acceptance');
  await app.open('POAScreen', { drawing_plan_id });
  await page.getByRole('button', { name: 'Reject' }).nth(1).click();
  // What has opened under it is seen.
  await expect(page.getByRole('button', { name: 'Upload Image' })).toBeInViewport({ ratio: 1 });
  await page.getByLabel('Remarks').fill('The grout is uneven');
  await page.getByRole('button', { name: 'Accept' }).nth(0).click();
  await press(app, 'Next');
  await press(app, 'Next');
  const sign = async () => {
    await press(app, 'Sign here');
    await draw(app, 'Signature', [0.1, 0.1], [0.9, 0.9]);
    await press(app, 'Confirm');
    await press(app, 'Submit');
  };
  await sign();
  await reads(app, 'Please indicate that you have read');
  // What is missing comes into view.
  const consent = page.getByRole('checkbox', { name: /^I accept/ });
  await expect(consent).toBeInViewport();
  await consent.click();
  await press(app, 'Submit');
  first!.status = 'Redo';
  await reads(app, 'Confirm to submit 2 issues');
  await reads(app, 'An issue no longer waits for your acceptance.');
  await reads(app, `Signed off already: ${first!.reference}.`);
  await expect(page.getByText('Submitting Issue(s): 1')).toBeVisible();
  await sign();
  await reads(app, 'Confirm to submit 1 issues');
  await reads(app, 'You have successfully submitted 1 issue(s)');
  expect([first, second]).toMatchObject([
    { status: 'Redo' },
    { status: 'Redo', information: [{ remarks: 'The grout is uneven' }] },
  ]);
});

test('photos that come in late bring none back that was removed, and a rejection has two at most', async ({ app, page }) => {
  const { id: drawing_plan_id } = await startInUnit(app, 'A-12-05');
  await app.open('POAScreen', { drawing_plan_id });
  await page.getByRole('button', { name: 'Reject' }).first().click();
  const add = () => addPicture(app, 'Upload Image', 'Choose From Library');
  const photos = page.getByRole('button', { name: /^Photo \d/ });
  await add();
  await expect(photos).toHaveCount(1);
  await slowFiles(app, 2000);
  await add();
  await photos.click();
  await press(app, 'Remove Image');
  await expect(photos).toHaveCount(0);
  await expect(photos).toHaveCount(1);

  // Its step is left meanwhile.
  await add();
  await press(app, 'Next');
  await press(app, 'Back');
  await add();
  await press(app, 'Next');
  await press(app, 'Next');
  // Signing waits until both are there.
  await press(app, 'Sign here');
  await press(app, 'Confirm');
  await press(app, 'Back');
  await press(app, 'Back');
  await expect(photos).toHaveCount(2);
});
