import { expect, test } from './app';

test('whoever locks the phone during the countdown has called for help', async ({ phone, server }) => {
  await phone.startAtHome('resident');
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows('Calling in 4s...');
  phone.changeState('background');
  await expect.poll(() => server.world.panics.at(-1)?.owner_name).toBe('Hafiz bin Rahman');
  phone.changeState('active');
  await phone.shows('Confirm Arrival');
});
