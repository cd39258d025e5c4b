import { expect, test } from './app';

test('a screen reader goes to the sheet that opens, finds nothing behind it, and comes back', async ({ phone }) => {
  await phone.startAtHome();
  await phone.press('chosen-unit');
  await expect.poll(phone.reads).toBe('Select Property');
  expect([phone.hears('Close'), phone.hears('Menu')]).toEqual([true, false]);
  await phone.press('Close');
  await expect.poll(phone.reads).toBe('chosen-unit');
  expect(phone.hears('Menu')).toBe(true);
});
