import { expect, test } from './app';
import type { Phone } from './phone';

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

    // Android may keep its code running when the app is left.
    if (phone.system === 'ios') return;
    phone.swipeAway();
    await phone.openLink('myapp://home?page=myservices');
    await phone.sees('ProfileScreen');
  });

for (const brand of ['tenvara', 'lumo'] as const)
  test.describe(brand, () => {
    test.use({ brand });

    for (const session of ['none', 'one that is over'])
      test(`the panic shortcut leads on from the sign-in, with ${session}`, async ({ phone, server }) => {
        await phone.startAtHome();
        await phone.shows('A-12-05');
        phone.close();
        server.world.expire('owner');
        if (session === 'none') phone.store.clear();
        await phone.pressShortcut('Panic Button');
        if (session !== 'none') await phone.press('OK');
        if (brand === 'lumo') {
          // The home is open to guests.
          await phone.sees('HomeScreen');
          phone.open('LoginScreen');
        }
        await phone.fill('Username', 'owner');
        await phone.press('Submit');
        await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
        await phone.fill('One-time code', server.world.codes.get('owner')!);
        await phone.press('Log In');
        await phone.sees('PanicButtonScreen');
      });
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

/** Changes the first password, as whoever signs in for the first time has to. */
async function changePassword(phone: Phone) {
  await phone.press('OK');
  await phone.fill('Old Password', phone.server.world.firstPassword);
  await phone.fill('New Password', 'Harbour27');
  await phone.fill('Confirm Password', 'Harbour27');
  await phone.press('SAVE');
}

test('a first password that was changed on a full phone is asked for no more', async ({ phone }) => {
  await phone.startAtHome('first');
  phone.isFull = true;
  await changePassword(phone);
  await phone.shows('Your password has been changed successfully.');
  phone.close();
  await phone.start();
  await phone.shows('B-21-03');
  expect(phone.find('First Time Login')).toBeUndefined();
});

test('whoever swipes the app away while the first password is changed gets on', async ({ phone, server }) => {
  test.skip(phone.system === 'ios', 'An iPhone closes it then.');
  await phone.startAtHome('first');
  server.faults.push({ path: '/owner/auth/changePassword', kind: 'slow', milliseconds: 1000 });
  await changePassword(phone);
  phone.swipeAway();
  await phone.start();
  await expect.poll(() => server.world.passwords.get('first')).toBe('Harbour27');
  await changePassword(phone);
  await phone.shows('The old password is not correct.');
  await phone.press('OK', 'Log In');
  await phone.sees('LoginScreen');
});
