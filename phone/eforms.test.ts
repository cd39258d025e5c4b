import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from './app';

test('an amended form goes out with its stored pictures and a new one, for which the phone closes the app', async ({
  phone,
  server,
}) => {
  const submission = server.world.submissions.find(({ category }) => category === 'further_action_statuses')!;
  const stored = readFileSync(join(__dirname, '../server/media/defects/tile-chipped.jpg'));
  const open = async () => {
    await phone.startAtHome();
    await phone.press('e-Form', /Renovation Permit/);
    await phone.shows('Approved Drawing:');
  };
  await open();
  await phone.fill('Contractor Company:', 'Bina Baru');
  await phone.closeForCamera('Attach File', 'Take Photo');
  // A joint owner amends it meanwhile.
  submission.answers[30] = 'Wall tiles alone';
  await open();
  await expect.poll(() => phone.find('Attach File')).toBeUndefined();
  await phone.press('Submit');
  await phone.shows('You have successfully submitted this form');
  const sent = (id: number) => server.world.files.get(submission.answers[id] as string)!;
  expect(sent(21).content.equals(stored)).toBe(true);
  expect(sent(22)).toMatchObject({ name: 'approved_drawing.jpg', type: 'image/jpeg' });
  expect(submission.answers).toMatchObject({ 30: 'Wall tiles alone', 31: 'Bina Baru' });
});

test('an amendment takes along line breaks, and what was changed back after a try without an answer', async ({
  phone,
  server,
}) => {
  const submission = server.world.submissions.find(({ category }) => category === 'further_action_statuses')!;
  const company = submission.answers[31] as string;
  await phone.startAtHome();
  await phone.press('e-Form', /Renovation Permit/);
  await phone.fill('Description of Works:', 'New kitchen cabinets\nand wall tiles');
  await phone.fill('Contractor Company:', 'Another one');
  await phone.press('Attach File', 'Choose From Library');
  await expect.poll(() => phone.find('Attach File')).toBeUndefined();
  server.faults.push({ path: '/owner/eForm/updateEForm', kind: 'drop reply' });
  await phone.press('Submit', 'OK');
  submission.category = 'further_action_statuses';
  await phone.fill('Contractor Company:', company);
  await phone.press('Submit');
  await phone.shows('You have successfully submitted this form');
  expect(submission.answers).toMatchObject({ 30: 'New kitchen cabinets\nand wall tiles', 31: company });
});

test('a form goes on where it was when the phone closed the app for its camera, for its own user alone', async ({ phone }) => {
  const open = async (username: string) => {
    await phone.startAtHome(username);
    await phone.press('e-Form', 'Select Form', 'Access Card');
    await phone.shows(/Portrait Photo/);
  };
  const entered = () => phone.find('Name on the Card:')?.props.text;
  const takeAway = async () => {
    await phone.fill('Name on the Card:', 'Hafiz');
    await phone.closeForCamera('Attach File', 'Take Photo');
  };
  await open('owner');
  await takeAway();
  await open('owner');
  await phone.shows('Photo 1');
  expect(entered()).toBe('Hafiz');
  await phone.press('Photo 1', 'Remove Image');
  // A full phone, too, forgets what was given up.
  phone.isFull = true;
  await phone.press('Back', 'YES');
  await expect.poll(() => phone.store.has('FORMS')).toBe(false);
  phone.isFull = false;
  await phone.press('Access Card');
  await takeAway();

  await phone.start();
  await phone.press('Menu', 'Logout', 'YES');
  await phone.sees('LoginScreen');
  phone.close();
  await open('joint');
  expect([entered(), phone.find('Photo 1')]).toEqual(['', undefined]);
});

test('one press dials the emergency hotline', async ({ phone, system }) => {
  await phone.startAtHome();
  await phone.press('Medical SOS', 'OK', 'Call the emergency medical team');
  const [method, address] = { android: ['IntentAndroid', 'tel:'], ios: ['LinkingManager', 'tel://'] }[system];
  expect(await phone.called(`${method}.openURL`)).toEqual([`${address}03-55550199`]);
});
