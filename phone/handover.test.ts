import { readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Upload } from '../server/frame';
import { expect, test } from './app';
import type { Phone } from './phone';

test('a signature is written and sent without any permission', async ({ phone, server }) => {
  const request = server.world.eotRequests.find(({ status }) => status === 'Pending')!;
  await phone.startAtHome();
  phone.open('EOTRequestDetailsScreen', { data: request });
  await phone.press('Accept', 'Signature', 'Submit', 'YES');
  await phone.shows('You have successfully accepted this extension of time request.');
  expect(request.status).toBe('Accepted');
  expect(phone.calls.map(({ method }) => method)).not.toContain('ExpoMediaLibrary.requestPermissionsAsync');
});

test('a new representative is sent with the stamped identity photo, though the phone closes the app for its camera', async ({
  phone,
  server,
}) => {
  const { id: unit_id, project_id, name: unit_name } = server.world.unit('A-15-08');
  // Only the boxes take a press, not the texts beside them.
  const tick = (line: string) => phone.gesture(line, 'onToggle', () => ({}));
  await phone.startAtHome();
  phone.open('AppointmentScreen', { project_id, unit_id, unit_name });
  await phone.press('Agree and Next', /, Available$/, 'Next', '11:00', 'Next');
  await tick('Representative Attending ?');
  await phone.closeForCamera('Other', 'Attach NRIC / Passport');

  await phone.startAtHome();
  phone.open('AppointmentScreen', { project_id, unit_id, unit_name });
  await phone.shows(/^Photo 1/);
  await phone.sees('AppointmentConfirmationScreen');
  await tick('I accept the above terms and conditions.');
  await phone.press('Attach Authorization Letter', 'Choose From Library');
  await phone.shows('Photo 1, letter');
  await phone.fill('Name', 'Hafiz bin Osman');
  await phone.fill('NRIC / Passport', '880112-10-5533');
  await phone.fill('Contact No', '0123456789');
  await phone.press('Confirm', 'YES');
  await phone.shows('You have successfully made an appointment.');
  const { fields } = server.received.find(({ path }) => path === '/owner/appointment/makeAppointment')!;
  expect((fields.ic_photo as Upload).name).toBe('ic_passport.jpg');
  const stamp = JSON.stringify(await phone.called('ImageMarker.markWithText'));
  expect(stamp).toContain(unit_name);
  expect(stamp).toContain('"maxSize":700');
});

test('a sign-off outlives an app that the phone closes for its camera, and ends with the session', async ({ phone, server }) => {
  const { id: drawing_plan_id } = server.world.unit('A-12-05');
  const { signOffs } = server.world;
  const before = signOffs.length;
  const kept = () => readdirSync(phone.folder, { recursive: true }).filter((path) => String(path).includes('LUMO/')).length;
  const open = async () => {
    await phone.start();
    await phone.shows('Menu');
    phone.open('POAScreen', { drawing_plan_id });
    await phone.shows('POA Sign Off');
  };
  const reject = async () => {
    await phone.press(/^Reject /);
    await phone.fill('Remarks', 'Still wet');
    await phone.closeForCamera('Upload Image', 'Take Photo');
  };
  phone.signIn();
  await open();
  // What is still being made comes too late for a form that is left.
  await phone.press(/^Reject /, 'Upload Image', 'Take Photo');
  phone.open('HomeScreen');
  await new Promise((resolve) => setTimeout(resolve, 1000));
  await expect.poll(kept).toBe(0);
  await open();
  await reject();
  await open();
  await phone.shows('Photo 1');
  phone.close();
  await open();
  await phone.shows('Photo 1');
  await phone.press('Next', 'Next', 'Sign here', 'Signature', 'Confirm');
  await expect.poll(() => phone.find('Sign here')).toBeUndefined();
  await phone.gesture(/^I accept/, 'onToggle', () => ({}));
  // The app is closed before the answer is there.
  server.faults.push({ path: '/owner/issue/oaSignOff', kind: 'drop reply' });
  await phone.press('Submit', 'OK');
  await expect.poll(() => signOffs.length).toBe(before + 1);
  phone.close();
  expect(server.world.issues.some(({ information = [] }) => information.some(({ remarks }) => remarks === 'Still wet'))).toBe(
    true,
  );

  await open();
  await reject();
  await phone.start();
  expect(kept()).toBeGreaterThan(0);
  await phone.press('Menu', 'Logout', 'YES');
  await phone.sees('LoginScreen');
  await expect.poll(kept).toBe(0);
  expect(phone.store.has('FORMS')).toBe(false);
});

test('photos that come late go out with a long sign-off, though the phone closes the app and clears its cache', async ({
  phone,
  server,
}) => {
  const { id: drawing_plan_id } = server.world.unit('A-12-05');
  const { issues } = server.world;
  const issue = issues.find(({ unit_id, status }) => unit_id === drawing_plan_id && status === 'Pending Owner Acceptance')!;
  const open = async () => {
    await phone.startAtHome();
    phone.open('POAScreen', { drawing_plan_id });
  };
  await open();
  phone.shrinkTime = 500;
  await phone.press(`Reject ${issue.reference}`, 'Upload Image', 'Take Photo', 'Next', 'Back');
  await phone.shows('Photo 1');
  await phone.closeForCamera('Upload Image', 'Take Photo');
  rmSync(join(phone.folder, 'cache/ImageManipulator'), { recursive: true });
  // It lies further down than the list is drawn.
  issues.unshift(...Array.from({ length: 20 }, (_, place) => ({ ...issue, id: 9000 + place })));
  await open();
  await phone.press('Next', 'Next', 'Sign here', 'Signature', 'Confirm');
  await expect.poll(() => phone.find('Sign here')).toBeUndefined();
  await phone.gesture(/^I accept/, 'onToggle', () => ({}));
  await phone.press('Submit', 'OK');
  await phone.shows(/^You have successfully submitted 1 issue/);
  const { fields } = server.received.find(({ path }) => path === '/owner/issue/oaSignOff')!;
  expect(fields.image).toMatchObject({ [issue.id]: [{ type: 'image/jpeg' }, { type: 'image/jpeg' }] });
});

/** Sends an appointment of the first free day. */
async function sendAppointment(phone: Phone, time: string): Promise<void> {
  phone.open('AppointmentScreen', { project_id: 101, unit_id: 1001, unit_name: 'A-12-05' });
  await phone.press('Agree and Next', /, Available$/, 'Next', time, 'Next');
  await phone.gesture('I accept the above terms and conditions.', 'onToggle', () => ({}));
  await phone.press('Confirm', 'NO', 'YES');
}

test('whoever loses the line after a booking doesn’t read that there is none', async ({ phone, server }) => {
  server.world.appointments = server.world.appointments.filter(({ status }) => status !== 'Active');
  const book = async (time: string) => {
    await sendAppointment(phone, time);
    await phone.shows('You have successfully made an appointment.');
    phone.cutConnection();
    await phone.press('OK');
  };
  await phone.startAtHome();
  await book('09:30');
  const notLoaded = "This list couldn't be loaded.";
  await phone.shows(notLoaded);
  await phone.press('Back', 'Menu', 'My Appointment');
  await phone.shows(notLoaded);
  phone.cutConnection(false);
  await phone.shows('09:30 AM');

  // Those from before stay in sight until the new one comes with the line.
  await book('11:00');
  await phone.shows('09:30 AM');
  expect(phone.find('11:00 AM')).toBeUndefined();
  phone.cutConnection(false);
  await phone.shows('11:00 AM');
});

test('whoever closes the app over a booking, and has no line then, doesn’t read that there is none', async ({
  phone,
  server,
}) => {
  const path = '/owner/appointment/makeAppointment';
  server.world.appointments = [];
  await phone.startAtHome();
  await expect.poll(() => phone.store.has('DASHBOARD_INFO_1001')).toBe(true);
  server.faults.push({ path, kind: 'slow', milliseconds: 5000 });
  await sendAppointment(phone, '09:30');
  await expect.poll(() => server.received.map((call) => call.path)).toContain(path);
  phone.close();
  phone.cutConnection();
  await phone.start();
  await phone.press('OK');
  phone.open('AppointmentViewMoreScreen', { unit_id: 1001, title: 'Listing' });
  await phone.shows("This list couldn't be loaded.");
});

test('a booking that was refused leaves what is known of the appointments', async ({ phone, server }) => {
  server.world.appointments = [];
  await phone.startAtHome();
  await expect.poll(() => phone.store.has('DASHBOARD_INFO_1001')).toBe(true);
  server.faults.push({ path: '/owner/appointment/makeAppointment', kind: 'refuse', message: 'This slot is taken.' });
  await sendAppointment(phone, '09:30');
  await phone.shows('This slot is taken.');
  phone.cutConnection();
  await phone.press('OK', 'Close', 'YES', 'Menu', 'My Appointment');
  await phone.shows('There is no appointment added at this moment.');
});

test('an appointment that opens before the units are known can be cancelled once they are', async ({ phone, server }) => {
  server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 1500 });
  await phone.startAtHome();
  phone.open('AppointmentViewMoreScreen', { unit_id: 1001, title: 'Listing' });
  await phone.press('02:00 PM');
  await expect.poll(() => phone.store.has('PROJECT_LIST')).toBe(true);
  await phone.press('Cancel Appointment', 'YES');
  await phone.fill('Reason', 'We travel that week');
  await phone.press('OK');
  await phone.shows('Appointment has been cancelled.');
});
