import { expect, test } from './app';

const call = { uuid: '0731961b-415b-44f3-a960-dd94ef3372fc', session_id: 'audio-1' };

/** What the closed app finds when the user opens it. */
const states = { closed: false, 'woken by a call': true };

for (const [state, isWoken] of Object.entries(states))
  test(`what opens the app that was ${state} is where it leads to`, async ({ phone }) => {
    await phone.startAtHome('resident');
    const wake = () => {
      phone.close();
      if (!isWoken) return;
      if (phone.system === 'ios') phone.receiveCall({ ...call, callerName: 'Lobby', protocol: 'intercom' });
      else phone.receive({ data: { ...call, type: 'intercom', caller_name: 'Lobby' } });
    };

    wake();
    await phone.pressShortcut('Panic Button');
    await phone.sees('PanicButtonScreen');

    wake();
    await phone.openLink('myapp://event?nophone=60123456789&usertype=guest');
    await phone.sees('EventDetailsScreen');

    wake();
    await phone.openLink('myapp://home?page=myservices');
    await phone.sees('ProfileScreen');
  });

test('a profile picture for whose camera the phone closed the app goes up all the same', async ({ phone, server }) => {
  const user = server.world.user('single');
  const open = async () => {
    await phone.startAtHome('single');
    phone.open('ProfileScreen');
    await phone.shows('My Profile');
  };
  await open();
  await phone.closeForCamera('Profile picture', 'Take Photo');
  await open();
  await phone.shows('The information was updated successfully.');
  expect(user.avatar).not.toBe('');
});

test('a maintenance that ended while the app was swiped away comes up no more', async ({ phone, server }) => {
  test.skip(phone.system === 'ios', 'An iPhone closes it then.');
  server.faults.push({ path: '/owner/project/listProject', kind: 'maintenance' });
  server.faults.push({ path: '/maintenance_mode/check', kind: 'drop request', times: 100 });
  await phone.startAtHome();
  await phone.sees('MaintenanceScreen');
  phone.swipeAway();
  await phone.start();
  await phone.shows('A-12-05');
  await phone.sees('HomeScreen');
});
