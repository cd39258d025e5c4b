import { test } from './app';

test('a plan whose picture has a blank in its address is kept for places without reception', async ({ phone, server }) => {
  server.world.plan(1001).image += '?name=Type A';
  await phone.startAtHome();
  await phone.called('FileSystem.downloadFileAsync');
  phone.cutConnection();
  await phone.press(/^Add\s+Issue$/);
  await phone.shows('plan');
});
