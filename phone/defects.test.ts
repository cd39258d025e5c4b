import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from './app';
import { tapRoom } from './onPlan';
import type { Phone } from './phone';

/** What the camera, the photo library and the app's own tools have made of photos on the way. */
const copies = ({ folder }: Phone) =>
  readdirSync(join(folder, 'cache'), { recursive: true }).filter((path) => /\.(png|jpg)$/.test(String(path)));

for (const isFull of [false, true])
  test(`a username and a code lead home${isFull ? ', on a full phone, too' : ''}`, async ({ phone, server }) => {
    phone.isFull = isFull;
    await phone.start();
    await phone.fill('Username', 'owner');
    await phone.press('Submit');
    await phone.sees('LoginOTPScreen');
    await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
    await phone.fill('One-time code', server.world.codes.get('owner')!);
    await phone.press('Log In');
    await phone.sees('HomeScreen');
    await phone.shows('My Property');
    // Without them no message and no call would reach the closed app.
    const signIn = server.received.find(({ path }) => path === '/owner/auth/passwordless_login');
    const voip_push_token = phone.system === 'ios' ? 'voip-token' : '';
    expect(signIn?.fields).toMatchObject({ push_token: 'push-token', voip_push_token });
  });

test('a photo that was taken as the system closed the app comes back to the form that took it, and to no other', async ({
  phone,
  server,
}) => {
  test.skip(phone.system === 'ios', 'iOS keeps the app while its camera is open');
  const startAnew = async () => {
    await expect.poll(() => phone.isShown).toBe(false);
    await phone.startAtHome();
  };
  const describe = async (room: string) => {
    await phone.press(/^Add\s+Issue$/);
    await tapRoom(phone, 1001, room);
    await phone.press(/^next$/i);
    await phone.sees('AddIssueScreen');
  };
  phone.isShortOfMemory = true;
  await phone.startAtHome();
  await describe('Kitchen');
  await phone.press('Upload Image', 'Take Photo');
  await startAnew();
  await describe('Yard');
  await phone.shows(/Photos: 1\s+Continue it in Kitchen\?/);
  await phone.press('YES', 'SAVE');
  await phone.shows('Photo 1');
  await phone.shows('Kitchen');
  await expect.poll(() => copies(phone)).toEqual([]);

  const { id: unit_id, project_id, name: unit_name } = server.world.unit('A-15-08');
  phone.open('AppointmentScreen', { project_id, unit_id, unit_name });
  await phone.press('Agree and Next', /, Available$/, 'Next', '11:00', 'Next');
  await phone.gesture('Representative Attending ?', 'onToggle', () => ({}));
  await phone.press('Other', 'Attach NRIC / Passport');
  await startAnew();
  await describe('Kitchen');
  await phone.shows(/Photos: 1\s+Continue it here\?/);
  await phone.press('YES', 'Photo 1', 'Cancel');
  expect([phone.find('SAVE'), phone.find('Photo 2')]).toEqual([undefined, undefined]);
});

test('whoever taps "SAVE" twice on a full phone can go on', async ({ phone }) => {
  await phone.startAtHome();
  await phone.press(/^Add\s+Issue$/);
  await tapRoom(phone, 1001, 'Kitchen');
  await phone.press(/^next$/i, 'Upload Image', 'Choose From Library');
  await phone.shows('SAVE');
  phone.isFull = true;
  await Promise.all([phone.press('SAVE'), phone.press('SAVE')]);
  await phone.press('OK');
  expect(phone.find('Please Wait')).toBeUndefined();
});

test('an issue that goes out without its last photo is over, however late that comes', async ({ phone, server }) => {
  await phone.startAtHome();
  await phone.press(/^Add\s+Issue$/);
  await tapRoom(phone, 1001, 'Kitchen');
  await phone.press(/^next$/i, /^Category/, 'Plumbing & Sanitary', 'Basin', 'Slow drainage');
  await phone.press('Upload Image', 'Choose From Library', 'SAVE');
  await phone.shows('Photo 1');
  phone.shrinkTime = 5000;
  server.faults.push({ path: '/owner/issue/addIssue', kind: 'slow', milliseconds: 1500 });
  await phone.press('Upload Image', 'Choose From Library', 'Submit');
  await phone.shows(/Go on without it\?/);
  await phone.press('YES', 'YES', 'OK');
  await phone.sees('IssueListScreen');
  // It would be offered as one that was never sent.
  expect(phone.store.has('ISSUE_DRAFTS')).toBe(false);
});

test('a defect that was lodged without a connection is sent with its photo later', async ({ phone, server }) => {
  await phone.startAtHome();
  // The list that opens at the end would miss them.
  await expect.poll(() => phone.store.has('ISSUES_1001')).toBe(true);
  await phone.press(/^Add\s+Issue$/);
  await tapRoom(phone, 1001, 'Kitchen');
  if (phone.system === 'android') {
    // On a busy phone a second press comes before the question is there.
    for (let press = 0; press < 2; press++) phone.emit('hardwareBackPress', undefined);
    await phone.press('NO');
  }
  phone.cutConnection();
  await phone.press(/^next$/i, /^Category/, 'Plumbing & Sanitary', 'Basin', 'Slow drainage');
  await phone.press('Upload Image', 'Choose From Library', 'SAVE');
  await phone.shows('Photo 1');
  await expect.poll(() => copies(phone)).toEqual([]);
  // A full phone, too, forgets the form of what was submitted.
  phone.isFull = true;
  await phone.press('Submit', 'YES', 'OK', 'Pending');
  expect(phone.store.has('ISSUE_DRAFTS')).toBe(false);
  phone.isFull = false;
  await phone.shows('Not submitted yet');

  phone.cutConnection(false);
  await phone.press('Submit Pending Issues', 'YES');
  await phone.called('ExpoKeepAwake.activate');
  await phone.shows('Pending Issues submitted.');
  await phone.called('ExpoKeepAwake.deactivate');
  const sent = server.received.filter(({ path }) => path === '/owner/issue/addIssue');
  expect(sent).toHaveLength(1);
  const [photo] = sent[0]!.fields.image;
  expect(photo.content.subarray(1, 4).toString()).toBe('PNG');
});
