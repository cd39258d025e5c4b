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

  // The guard calls back: the call goes on behind the panic button.
  phone.receive({
    data: { type: 'intercom', uuid: 'call-17', session_id: 'audio-1', project_id: '101', drawing_plan_id: '1001' },
  });
  await expect.poll(() => phone.callScreen.call).toBeDefined();
  phone.callScreen.answer();
  await phone.called('OpentokReactNative.initSession');
  await phone.pressShortcut('Panic Button');
  await phone.sees('PanicButtonScreen');
  await phone.press('Close', 'YES');
  await phone.sees('IntercomAnswerScreen');
  expect(phone.callScreen.call).toBeDefined();
});

test('after a start by the shortcut a tapped message leads to its unit, once the panic button is closed', async ({ phone }) => {
  await phone.startAtHome();
  await phone.shows('A-12-05');
  phone.close();
  await phone.pressShortcut('Panic Button');
  await phone.sees('PanicButtonScreen');
  phone.changeState('background');
  await phone.tap({ data: { type: 'completed', project_id: '102', plan_id: '1012' } });
  await phone.press('Close', 'YES');
  await phone.sees('HomeScreen');
  await phone.shows('No. 29');
});

test('a call for help waits for no picture that a slow line still brings', async ({ phone, server }) => {
  phone.downloads = new Promise(() => undefined);
  await phone.startAtHome();
  await phone.called('FileSystem.downloadFileAsync');
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows(/^Calling in/);
  phone.changeState('background');
  await expect.poll(() => server.received.some(({ path }) => path.endsWith('/panicAlert'))).toBe(true);
});

test('an alert from before the own units are known lets a slow line bring them', async ({ phone, server }) => {
  server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 10_000, times: 100 });
  await phone.startAtHome();
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows(/^Your alert was not confirmed/);
  // The home's and one of the alert's: each takes a place from the next try.
  expect(server.received.filter(({ path }) => path.endsWith('/listProject'))).toHaveLength(2);
  await phone.press('OK');
  await expect.poll(() => phone.store.has('PROJECT_LIST'), { timeout: 15_000 }).toBe(true);
  await phone.press('Send Again');
  await phone.shows('Confirm Arrival');
  expect(server.world.panics.at(-1)?.unit_id).toBe(1001);
});

for (const state of ['closed', 'asking that'])
  test(`nobody in need is asked whether they want the newest version, with the app ${state}`, async ({ phone, server }) => {
    await phone.startAtHome('resident');
    phone.close();
    phone.prepareStore({ APP_UPDATE: JSON.stringify({ last_app_update_version_owner: '9.0' }) });
    server.versions = { last_app_update_version_owner: '9.0' };
    if (state === 'asking that') {
      await phone.start();
      await phone.shows('NO');
    }
    const before = server.received.length;
    await phone.pressShortcut('Panic Button');
    await phone.sees('PanicButtonScreen');
    await expect.poll(() => server.received.slice(before).some(({ path }) => path.endsWith('/listProject'))).toBe(true);
    await phone.press('Panic Button');
    await phone.shows(/^Calling in/);
    expect(phone.texts().join()).not.toContain('new version');
  });

test('whoever locks the phone during the countdown has called for help, be it at the second try', async ({ phone, server }) => {
  await phone.startAtHome('resident');
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows(/^Calling in/);
  server.faults.push({ path: '/panic/panicAlert', kind: 'code', code: 502, message: 'Bad gateway' });
  phone.changeState('background');
  await expect.poll(() => server.world.panics.at(-1)?.owner_name, { timeout: 8000 }).toBe('Hafiz bin Rahman');
  await phone.called('RNBackgroundActions.stop');
  phone.changeState('active');
  await phone.shows('Confirm Arrival');
});

test('an alert goes on when the app is swiped away, and its next start leads to it', async ({ phone, server }) => {
  test.skip(phone.system === 'ios', 'iOS ends what is swiped away');
  await phone.startAtHome('resident');
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows(/^Calling in/);
  server.faults.push({ path: '/panic/panicAlert', kind: 'code', code: 502, message: 'Bad gateway' });
  phone.swipeAway();
  await expect.poll(() => server.world.panics.at(-1)?.owner_name, { timeout: 8000 }).toBe('Hafiz bin Rahman');
  await phone.called('RNBackgroundActions.stop');
  await phone.start();
  await phone.shows('Confirm Arrival');
});

test('whoever swipes the app away before reading that nobody comes reads it at its next start', async ({ phone, server }) => {
  test.skip(phone.system === 'ios', 'iOS ends what is swiped away');
  await phone.startAtHome('resident');
  phone.open('PanicButtonScreen');
  server.faults.push({ path: '/panic/panicAlert', kind: 'refuse', message: '' });
  await phone.press('Panic Button');
  phone.changeState('background');
  await phone.shows(/^Your alert was not confirmed/);
  phone.swipeAway();
  await phone.start();
  await phone.shows(/^Your alert was not confirmed/);
});

test('who needs help again as soon as the guards have come finds the button', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  // A locked phone sends the alert at once.
  phone.changeState('background');
  phone.changeState('active');
  await phone.press('Confirm Arrival', 'YES');
  await phone.sees('HomeScreen');
  // The page before still slides away, as it was.
  expect(phone.find('Panic Button')).toBeUndefined();
  phone.open('PanicButtonScreen');
  await phone.shows('Panic Button');
});

test('help that has come calls off no alert that was raised since', async ({ phone, server }) => {
  await phone.startAtHome();
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  phone.changeState('background');
  phone.changeState('active');
  server.faults.push({ path: '/panic/panicHelp', kind: 'slow', milliseconds: 2000 });
  await phone.press('Confirm Arrival', 'YES', 'Close', 'YES');
  await phone.sees('HomeScreen');
  phone.open('PanicButtonScreen');
  const before = server.world.panics.length;
  await phone.press('Panic Button');
  await expect.poll(() => server.world.panics.length, { timeout: 8000 }).toBe(before + 1);
});

for (const why of ['expired', 'refused'])
  test(`whoever finds the sign-in in place of an alert that was ${why} reads that nobody has been called`, async ({
    phone,
    server,
  }) => {
    await phone.startAtHome();
    await phone.shows('A-12-05');
    phone.open('PanicButtonScreen');
    if (why === 'expired') server.world.expire('owner');
    else server.faults.push({ path: '/panic/panicAlert', kind: 'refuse', message: 'Nobody is on duty.' });
    await phone.press('Panic Button');
    phone.changeState('background');
    await phone.shows(/^(Session Expired|Your alert was not confirmed)/);
    phone.changeState('active');
    if (why === 'refused') await phone.press('OK');
    server.world.expire('owner');
    phone.receive({ data: { type: 'completed', project_id: '102', plan_id: '1012' } });
    // That the session is over comes first.
    await phone.press('OK');
    await phone.shows(/^Your alert has not reached us/);
    await phone.sees('LoginScreen');
  });

test('a call that ends in a maintenance leads back to the call for help', async ({ phone, server }) => {
  await phone.startAtHome();
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  server.world.maintenance = true;
  phone.changeState('background');
  phone.changeState('active');
  phone.receive({
    data: { type: 'intercom', uuid: 'call-17', session_id: 'audio-1', project_id: '101', drawing_plan_id: '1001' },
  });
  await expect.poll(() => phone.callScreen.call).toBeDefined();
  phone.callScreen.answer();
  await expect.poll(() => server.received.some(({ path }) => path === '/intercom/cancelCall')).toBe(true);
  server.world.maintenance = false;
  await phone.press('Confirm Arrival');
});
