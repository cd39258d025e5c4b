import { test } from './app';

test('a list by days shows what has come from the server', async ({ phone }) => {
  await phone.startAtHome();
  await phone.shows('A-12-05');
  phone.open('PanicHistoryScreen');
  await phone.shows('Loading');
  await phone.shows('Attended by');
});
