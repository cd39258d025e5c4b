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

    test('the biometric gate stands before the home, not before the sign-in', async ({ app, page, server }) => {
      const companyServer = `${server.origin}/dev/api`;
      await app.signIn();
      await app.prepareStore({ BIO: 'YES' });
      await app.prepareStore({ LINK: companyServer }, false);
      await app.start();
      await expect(page.getByRole('alertdialog')).toContainText('Authentication Required');
      await app.sees('SplashScreen');
      await app.answer('Touch sensor');
      await app.sees('HomeScreen');
      await app.start();
      await app.answer('Cancel');
      await app.sees('LoginScreen');
      // The session goes on behind the gate: another server would answer its push messages with a logout.
      expect(await app.phone(({ phone }) => phone.store.readData('PROFILE'))).not.toBe('');
      if (brand === 'tenvara') expect(await app.phone(({ phone }) => phone.Global.LINK)).toBe(companyServer);
    });
  });
}
