import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from './app';

/** Documents of the management and pages of the web, as they stand inside the app. */

test('a page’s links to the dialler and to other apps open there, and nothing of the phone itself', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('WebviewScreen', { title: 'Medical' });
  const asks = (url: string) =>
    phone.gesture('web page', 'onShouldStartLoadWithRequest', () => ({ nativeEvent: { url, lockIdentifier: 1 } }));
  for (const url of ['https://example.com/doctors', 'file:///data/session', 'tel:03-55550101', 'bank://pay?id=7'])
    await asks(url);
  const opened = () => phone.calls.filter(({ method }) => method.endsWith('.openURL')).map(({ values }) => values[0]);
  await expect.poll(opened).toEqual(['tel:03-55550101', 'bank://pay?id=7']);

  // As pages for Android write them. This phone has no app for the second and the third.
  const page = 'S.browser_fallback_url=https%3A%2F%2Fbank.example%2Fpay%3Fid%3D9';
  for (const intent of [
    '//pay?id=8#Intent;scheme=bank;package=com.bank;end',
    `//pay?id=9#Intent;scheme=missing;package=com.missing;${page};end`,
    '//pay#Intent;package=com.missing;S.browser_fallback_url=%E0;scheme=missing;end',
    '///data/session#Intent;scheme=file;end',
    '//pay#Intent;end',
  ])
    await asks(`intent:${intent}`);
  const more = ['bank://pay?id=8', 'missing://pay?id=9', 'missing://pay', 'market://details?id=com.missing'];
  await expect.poll(() => opened().slice(2)).toEqual(more);
  expect(phone.commands()).toContainEqual(['injectJavaScript', expect.stringContaining('"https://bank.example/pay?id=9"')]);
});

test('a document that can’t be loaded says so, and can be tried again', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('PDF_Reader', { name: 'House Rules', url: 'https://example.com/House Rules.pdf' });
  await phone.press('Try again');
  // Phones fetch no address with a blank.
  expect(await phone.called('ReactNativeBlobUtil.fetchBlob')).toContain('https://example.com/House%20Rules.pdf');
});

test('a logout leaves neither documents, nor passes, nor what web pages know', async ({ phone }) => {
  await phone.startAtHome();
  const documents = join(phone.folder, 'documents');
  mkdirSync(join(documents, 'LUMO'), { recursive: true });
  const shared = ['A-12-05.pdf', 'Ali.png'].map((name) => join(documents, name));
  for (const file of [...shared, join(documents, 'LUMO/1.jpg')]) writeFileSync(file, '');
  await phone.press('Menu', 'Logout', 'YES');
  await phone.called('WebData.forget');
  await expect.poll(() => shared.some((file) => existsSync(file))).toBe(false);
  expect(existsSync(join(documents, 'LUMO/1.jpg'))).toBe(true);
});

test('a profile picture that comes slowly is set on the way home, and for nobody else after a logout', async ({
  phone,
  server,
}) => {
  const changes = () => server.received.filter(({ path }) => path === '/owner/auth/editUser').length;
  await phone.startAtHome('single');
  phone.shrinkTime = 1000;
  phone.open('ProfileScreen');
  await phone.press('Profile picture', 'Choose From Library', 'Back');
  await phone.sees('HomeScreen');
  await phone.press('OK');
  expect(changes()).toBe(1);

  phone.open('ProfileScreen');
  await phone.press('Profile picture', 'Remove Image', 'OK');
  await phone.press('Profile picture', 'Choose From Library', 'Log Out', 'YES');
  await expect.poll(() => phone.shrunk).toBe(2);
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(changes()).toBe(2);
});

test('a profile picture that comes slowly takes the place of no later one, also after its page', async ({ phone, server }) => {
  await phone.startAtHome('single');
  phone.open('ProfileScreen');
  phone.shrinkTime = 1000;
  await phone.press('Profile picture', 'Choose From Library');
  await expect.poll(() => phone.calls.some(({ method }) => /manipulate/i.test(method))).toBe(true);
  phone.shrinkTime = 100;
  await phone.press('Profile picture', 'Choose From Library', 'OK', 'Back');
  await phone.sees('HomeScreen');
  expect(phone.shrunk).toBe(1);
  await expect.poll(() => phone.shrunk).toBe(2);
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(server.received.filter(({ path }) => path === '/owner/auth/editUser')).toHaveLength(1);
});
