import { expect, test } from './app';

test('the shortcut opens the panic button, also after a message has woken the closed app', async ({ phone }) => {
  await phone.startAtHome('resident');
  phone.close();
  phone.receive({ data: { type: 'new_issue', plan_id: '1001' } });
  if (phone.system === 'ios') await phone.sees('HomeScreen');
  await phone.pressShortcut('Panic Button');
  await phone.sees('PanicButtonScreen');
  await phone.press('Close', 'YES');
  await phone.sees('HomeScreen');
  phone.changeState('background');
  await phone.pressShortcut('Panic Button');
  await phone.sees('PanicButtonScreen');
});

test('whoever locks the phone during the countdown has called for help, be it at the second try', async ({ phone, server }) => {
  await phone.startAtHome('resident');
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows('Calling in 4s...');
  server.faults.push({ path: '/panic/panicAlert', kind: 'code', code: 502, message: 'Bad gateway' });
  phone.changeState('background');
  await expect.poll(() => server.world.panics.at(-1)?.owner_name, { timeout: 8000 }).toBe('Hafiz bin Rahman');
  await phone.called('RNBackgroundActions.stop');
  phone.changeState('active');
  await phone.shows('Confirm Arrival');
});
