import { existsSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from './app';

test("a visitor's pass goes to the share sheet as a picture, with the way to the project", async ({ phone, system }) => {
  await phone.startAtHome();
  await phone.press('Manage Visitor', /^Amirul Hakim/, 'View Pass', 'Share');
  const [options] = (await phone.called('RNShare.open')) as [{ url?: string; urls?: string[]; message: string }];
  const picture = fileURLToPath(options.url ?? options.urls?.[0] ?? '');
  expect(existsSync(picture)).toBe(true);
  expect(picture).toMatch(/Amirul Hakim's Visitor Pass QR Code\.png$/);
  const map = { android: 'http://maps.google.com/maps?daddr=', ios: 'http://maps.apple.com/?daddr=' }[system];
  expect(options.message).toContain(map);
});

test('while somebody types, the button at the foot leaves its room to the fields', async ({ phone }) => {
  const moment = phone.system === 'ios' ? 'Will' : 'Did';
  const moves = (change: 'Show' | 'Hide') =>
    phone.emit(`keyboard${moment}${change}`, {
      endCoordinates: { screenX: 0, screenY: change === 'Show' ? 500 : 844, width: 390, height: 344 },
    });
  await phone.startAtHome();
  phone.open('AddFavouriteVisitorScreen');
  await phone.shows('Save');
  moves('Show');
  await expect.poll(() => phone.find('Save')).toBeUndefined();
  moves('Hide');
  await phone.shows('Save');
});

test('digits that the server sends as a number stand in their field', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('EditUserDetailsScreen', { item: { ic_no: 880112105533 as unknown as string } });
  expect((await phone.shows('NRIC')).props.text).toBe('880112105533');
});
