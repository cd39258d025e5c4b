import { expect, test } from './app';

test('a plan whose picture has a blank in its address is kept for places without reception', async ({ phone, server }) => {
  server.world.plan(1001).image += '?name=Type A';
  await phone.startAtHome();
  await phone.called('FileSystem.downloadFileAsync');
  phone.cutConnection();
  await phone.press(/^Add\s+Issue$/);
  await phone.shows('plan');
});

test('a document is taken along: shared on iOS, among the downloads on Android', async ({ phone, system }) => {
  await phone.startAtHome();
  await phone.press('Property Info', 'Document', /^House Rules/, 'Download');
  const method = { android: 'ReactNativeBlobUtil.fetchBlob', ios: 'RNShare.open' }[system];
  const given = () => JSON.stringify(phone.calls.filter((call) => call.method === method).map(({ values }) => values));
  await expect.poll(given).toContain('A-12-05.pdf');
});

test('a document is taken along though the server writes a blank before its address', async ({ phone, server, system }) => {
  await phone.startAtHome();
  phone.open('PDF_Reader', { name: 'Rules', url: ` ${server.origin}/media/documents/sample.pdf` });
  await phone.press('Download');
  await phone.called({ android: 'ReactNativeBlobUtil.fetchBlob', ios: 'RNShare.open' }[system]);
});

test('a document that has come lies over no call for help', async ({ phone, server }) => {
  test.skip(phone.system === 'ios', 'It is shared there');
  await phone.startAtHome();
  phone.open('PDF_Reader', { name: 'Rules', url: `${server.origin}/media/documents/sample.pdf` });
  await phone.press('Download');
  phone.open('PanicButtonScreen');
  await phone.press('Panic Button');
  await phone.shows('Calling in 4s...');
  expect(phone.find('File Downloaded Successfully.')).toBeUndefined();
  await phone.press('Close', 'YES');
  await phone.shows('File Downloaded Successfully.');
});
