import { expect, test } from './app';

test.use({ brand: 'lumo' });

test('terms that didn’t load say so, and load again', async ({ phone, server }) => {
  await phone.startAtHome();
  phone.open('RewardsTNCScreen', { url: `${server.origin}/media/rewards/terms.html` });
  await phone.shows('Terms & Conditions');
  const tell = (event: string) =>
    phone.gesture('web page', event, () => ({ nativeEvent: { url: server.origin, loading: true, description: 'Offline' } }));
  await tell('onError');
  await phone.press('Try again');
  await tell('onLoadStart');
  await expect.poll(() => !!phone.find("This page couldn't be loaded.")).toBe(false);
});

test('a code counts by its whole text', async ({ phone }) => {
  const text = 'WIFI:S:Show Gallery;;';
  await phone.startAtHome();
  phone.open('QrCodeScannerScreen', { rewardsDetails: { task_url: text }, reward_id: 1, current_step: 1 });
  const code = phone.system === 'ios' ? { data: text } : { data: 'Show Gallery', raw: text };
  await phone.gesture('camera', 'onBarcodeScanned', () => ({ nativeEvent: { type: 'qr', ...code } }));
  await phone.shows('Task Complete!');
});

test('the tap game gives the phone its sounds back after each round', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('GameScreen');
  for (let round = 0; round < 6; round++) await phone.press('Start Game', 'OK', 'End Game', 'Try Again');
  await expect.poll(() => phone.sounds.size).toBe(0);
});

test('who is called out of the tap game hears nothing of it in the call', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('GamePlayScreen');
  await expect.poll(() => phone.sounds.size).toBeGreaterThan(0);
  phone.changeState('background');
  const call = { uuid: 'call-17', caller_name: 'Guard House', session_id: 'audio-1', project_id: '101', drawing_plan_id: '1001' };
  phone.receive({ data: { type: 'intercom', ...call } });
  await expect.poll(() => phone.callScreen.call).toBeDefined();
  phone.callScreen.answer();
  if (phone.system === 'ios') await phone.called('OpentokReactNative.initSession');
  await phone.start();
  await phone.sees('IntercomAnswerScreen');
  expect(phone.sounds.size).toBe(0);
});
