import { expect, test } from './app';

const repaired = {
  data: { type: 'completed', project_id: '102', plan_id: '1012' },
  notification: { title: 'Defect rectified', body: 'Please have a look.' },
};

test('a message that wakes the closed app asks for no fingerprint before the app is opened', async ({ phone }) => {
  phone.signIn();
  phone.prepareStore({ BIO: 'YES' });
  phone.receive({ data: { type: 'new_issue', plan_id: '1001' } });
  // Android handles the message without a screen, iOS starts the whole app behind others.
  if (phone.system === 'ios') await phone.called('ExpoLocalAuthentication.getEnrolledLevelAsync');
  await phone.start();
  await phone.sees('HomeScreen');
});

test('whoever finds the phone unlocked gets no further, also without Face ID', async ({ phone }) => {
  test.skip(phone.system === 'android', 'Android lets nobody take the sensor away from one app');
  phone.signIn();
  phone.prepareStore({ BIO: 'YES' });
  phone.lock = 'passcode';
  phone.isOwners = false;
  await phone.start();
  await phone.sees('LoginScreen');
  phone.close();
  phone.isOwners = true;
  await phone.start();
  await phone.sees('HomeScreen');
});

test('a message leads to its unit once it is tapped, and not before; also without reception', async ({ phone, server }) => {
  await phone.startAtHome();
  phone.receive(repaired);
  await phone.shows('Defect rectified');
  phone.open('HomeScreen', { refreshing: true });
  await expect.poll(() => server.received.filter(({ path }) => path === '/owner/project/listProject').length).toBeGreaterThan(1);
  await phone.shows('A-12-05');

  phone.close();
  phone.cutConnection();
  await phone.tap(repaired);
  await phone.shows('No. 29');
});

test('nothing that was entered is lost to a message unasked', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('EventRegisterScreen', {});
  await phone.sees('EventRegisterScreen');
  phone.changeState('background');
  await phone.tap(repaired);
  await phone.shows('Cancel register?');
  await phone.press('NO');
  await phone.sees('EventRegisterScreen');
  await phone.tap(repaired);
  await phone.tap(repaired);
  await phone.press('YES');
  await phone.shows('No. 29');
  expect(phone.find('Cancel register?')).toBeUndefined();
});

test('an app that a message has started without reception finds the connection when it is opened', async ({ phone }) => {
  phone.signIn();
  // The phone tells an app in the background of no change.
  phone.isOnline = false;
  phone.receive({ data: { type: 'new_issue', plan_id: '1001' } });
  await phone.called('ExpoNetwork.getNetworkStateAsync');
  phone.isOnline = true;
  await phone.start();
  await phone.shows('Menu');
  await phone.shows('A-12-05');
  expect(phone.find(/No internet connection/i)).toBeUndefined();
});

test('a call rings while the start still asks something, and is joined on the locked phone', async ({ phone }) => {
  phone.signIn('resident');
  const versions = { last_app_update_version_owner: '9.0', last_critical_app_update_version_owner: '1.0' };
  phone.prepareStore({ APP_UPDATE: JSON.stringify(versions) });
  await phone.start();
  await phone.shows('NO');
  phone.changeState('background');
  const unit = { project_id: '101', drawing_plan_id: '1001' };
  phone.receive({ data: { type: 'intercom', uuid: 'call-1', caller_name: 'Guard House', session_id: 'audio-1', ...unit } });
  await expect.poll(() => phone.callScreen.call).toBeDefined();
  phone.callScreen.answer();
  await phone.called('OpentokReactNative.initSession');
  expect(phone.find('NO')).toBeUndefined();
  await phone.press('End Call', 'NO');
  await phone.sees('HomeScreen');
});

test('a call that comes after the app was swiped away has its screen', async ({ phone }) => {
  test.skip(phone.system === 'ios', 'An iPhone closes it then.');
  await phone.startAtHome('resident');
  phone.swipeAway();
  phone.receive({
    data: { type: 'intercom', uuid: 'call-1', session_id: 'audio-1', project_id: '101', drawing_plan_id: '1001' },
  });
  await expect.poll(() => phone.callScreen.call).toBeDefined();
  phone.callScreen.answer();
  await phone.press('End Call');
  await phone.sees('HomeScreen');
});
