import { test } from './app';

test('a list by days shows what has come from the server', async ({ phone, server }) => {
  await phone.startAtHome();
  await phone.shows('A-12-05');
  server.faults.push({ path: '/panic/panicList', kind: 'slow', milliseconds: 500 });
  phone.open('PanicHistoryScreen');
  await phone.shows('Loading');
  await phone.shows('Attended by');
});

test('whoever taps twice before the page has changed comes back at the first try, and is asked once', async ({ phone }) => {
  const tapTwice = (name: string) => Promise.all([phone.press(name), phone.press(name)]);
  await phone.startAtHome();
  await tapTwice('Inbox');
  await phone.press('Back', 'Menu');
  phone.open('PanicButtonScreen');
  await tapTwice('Close');
  await phone.press('YES');
  await phone.sees('HomeScreen');
  await phone.press('Menu');
  await tapTwice('Logout');
  await phone.press('NO', 'Contact Us');
  await phone.sees('ContactUsScreen');
});
