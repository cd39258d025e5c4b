import { brands, expect, test } from './app';

/** What the root component shows over every screen. */

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('the QR code of the member, the demo label and the log of debug mode', async ({ app, page }) => {
      const user = await app.signIn();
      await app.start();
      await app.sees('HomeScreen');
      const toggleQr = () => app.phone(({ phone }) => phone.eventEmitter.emit('toggleQRCode'));
      await expect.poll(() => app.phone(({ phone }) => phone.Global.ENCRYPTED_USER)).toBe(user.membership_no);
      await toggleQr();
      await expect(page.getByText(user.membership_no)).toBeVisible();
      await app.shot('my-qr');
      await page.goBack();
      await expect(page.getByText(user.membership_no)).toBeHidden();
      await app.phone(({ phone }) => void (phone.Global.ENCRYPTED_USER = ''));
      await toggleQr();
      await expect(page.getByText('Opps! there are something wrong')).toBeVisible();
      await app.shot('my-qr-missing');
      await page.getByRole('button', { name: 'Close' }).click();

      await app.phone(({ phone }) => {
        phone.Global.DEMO = true;
        phone.Global.BLN_DEBUG = true;
        phone.changeEnvironment();
        phone.eventEmitter.emit('toggleDebugModal');
      });
      const log = page.getByTestId('request-log');
      await expect(log.getByText('No Data, please trigger any api by refresh or navigate')).toBeVisible();
      await app.shot('request-log-empty');
      await app.open('HomeScreen', { refreshing: true });
      await expect(log.getByText('Url :').first()).toBeVisible();
      await app.shot('request-log');
      await page.getByTestId('request-log-grip').click();
      await expect.poll(async () => (await log.boundingBox())?.height).toBeLessThan(60);
      await app.shot('request-log-low');
      await page.getByTestId('request-log-grip').click();
      await log.getByRole('button', { name: 'Close' }).click();
      await expect(log).toBeHidden();
      expect(await app.phone(({ phone }) => phone.Global.BLN_DEBUG)).toBe(false);
      await expect(page.getByText('Demo: Unit Owner')).toBeVisible();
      await app.shot('demo');
    });

    test('a home that can’t be drawn leaves the menu, and can be tried again', async ({ app, page }) => {
      await app.startAtHome();
      await page.waitForLoadState('networkidle');
      const breakHome = (isBroken: boolean) =>
        app.phone(({ phone }, broken) => {
          let picture = '';
          const get = () => {
            if (broken) throw new Error('Broken by a test');
            return picture;
          };
          const set = (value: string) => {
            picture = value;
          };
          Object.defineProperty(phone.Global, 'PROJECT_IMAGE', { configurable: true, get, set });
        }, isBroken);
      await breakHome(true);
      await app.open('HomeScreen', { refreshing: true });
      await expect(page.getByText("This page can't be shown.")).toBeVisible();
      await app.shot('home-broken');
      await page.goBack();
      await app.sees('HomeScreen');
      await page.getByRole('button', { name: 'Menu' }).click();
      await page.getByTestId('menu row').getByText('Contact Us').click();
      await app.sees('ContactUsScreen');
      await page.goBack();
      await breakHome(false);
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
    });

    test('the fingerprint stands before every way into the home, but not before the sign-in', async ({ app, page, server }) => {
      const companyServer = `${server.origin}/dev/api`;
      const home = page.getByRole('button', { name: 'Menu' });
      const asked = page.getByRole('alertdialog', { name: 'Authentication Required' });
      await app.signIn();
      await app.prepareStore({ BIO: 'YES' });
      await app.start();
      await expect(asked).toBeVisible();
      await app.shot('gate');
      await expect(home).toBeHidden();
      await app.answer('Touch sensor');
      await expect(home).toBeInViewport();
      await app.shot('gate-passed');

      await app.prepareStore({ LINK: companyServer }, false);
      await app.start();
      await app.answer('Cancel');
      await app.sees('LoginScreen');
      // The session goes on behind the gate: another server would answer its push messages with a logout.
      expect(await app.phone(({ phone }) => phone.store.readData('PROFILE'))).not.toBe('');
      if (brand === 'tenvara') expect(await app.phone(({ phone }) => phone.Global.LINK)).toBe(companyServer);

      const refused = async () => {
        await expect(asked).toBeVisible();
        await expect(home).toBeHidden();
        await app.answer('Cancel');
        await app.sees('LoginScreen');
      };
      const message = { title: 'Defect rectified', data: { type: 'completed', project_id: '102', plan_id: '1012' } };
      await app.phone(({ phone }, parts) => phone.push.deliver(parts, 'foreground'), message);
      await page.getByText('Defect rectified').click();
      await refused();
      await app.phone(({ phone }) => phone.followLink('myapp://event?nophone=60123456789&usertype=guest'));
      await refused();

      // Nobody in need is asked; only on the way back.
      await app.phone(({ phone }) => phone.launcher.press('Panic Button'));
      await app.sees('PanicButtonScreen');
      await expect(asked).toBeHidden();
      await expect.poll(() => app.phone(({ phone }) => phone.Global.UNIT_ID)).toBeTruthy();
      await page.goBack();
      await app.answer('YES');
      await refused();
      const call = { type: 'intercom', uuid: 'call-1', session_id: 'over', project_id: '101', drawing_plan_id: '1001' };
      server.faults.push({ path: '/intercom/answerCall', kind: 'slow', milliseconds: 2000 });
      await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'foreground'), call);
      await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
      await app.sees('IntercomAnswerScreen');
      await page.goBack();
      await expect(asked).toBeVisible();
      await app.answer('Touch sensor');
      // What the screens behind the gate have to ask waits, too.
      await expect(page.getByText('Register for the event with the phone number 60123456789?')).toBeVisible();
      await app.answer('NO');
      await page.goBack();
      await expect(home).toBeInViewport();
    });
  });
}

test('a code is as good as a fingerprint, and lets nobody see the session before', async ({ app, page, server }) => {
  await app.startAtHome('owner');
  await app.prepareStore({ BIO: 'YES' });
  await app.start();
  await app.answer('Cancel');
  await page.getByPlaceholder('Username').fill('resident');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect.poll(() => server.world.codes.get('resident')).toBeTruthy();
  await page.getByLabel('One-time code').fill(server.world.codes.get('resident')!);
  // A dead line: what shows now is what the phone keeps.
  server.faults.push({ path: '/owner/eusers/listProject', kind: 'code', code: 502, message: 'Bad gateway', times: 9 });
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(page.getByText('Your units could not be loaded')).toBeVisible();
  expect(await app.phone(({ phone }) => [phone.store.readData('PROJECT_LIST'), phone.Global.UNIT_ID])).toEqual(['', '']);
});

test('a sheet follows the finger at its grip, and closes when it is pulled far enough', async ({ app, page }) => {
  await app.startAtHome();
  await page.getByTestId('chosen-unit').click();
  const sheet = page.getByRole('dialog', { name: 'Select Property' });
  const grip = sheet.getByText('Select Property');
  const pull = async (by: number) => {
    const { x, y } = (await grip.boundingBox())!;
    await app.fingers({ from: [x + 20, y + 5], to: [x + 20, y + 5 + by] });
  };
  // It has come to rest.
  await page.waitForTimeout(400);
  const { y } = (await grip.boundingBox())!;
  await pull(60);
  await expect.poll(async () => (await grip.boundingBox())?.y).toBe(y);
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await pull(200);
  await expect(sheet).toBeHidden();
  // What is seen of it on its way out goes, too.
  await expect(page.getByText('Select Property')).toHaveCount(0);
});
