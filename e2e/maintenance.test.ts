import { brands, expect, test } from './app';

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('maintenance stands in front of the app until the server is back', async ({ app, page, server }) => {
      server.world.maintenance = true;
      await app.start();
      await app.phone(({ phone }) => void (phone.Global.INTERNET = true));
      await app.open('HomeScreen');
      await app.open('MaintenanceScreen');
      await expect(page.getByText('We are improving the app')).toBeVisible();
      await expect(page.getByText('30 minutes', { exact: true })).toHaveCSS('font-weight', '700');
      await app.shot('maintenance');

      await page.goBack();
      await expect(page.getByText('Exit this app?')).toBeVisible();
      await app.answer('YES');
      await expect(page.getByText('We are improving the app')).toBeVisible();

      server.world.maintenance = false;
      await app.pull(page.getByText('We are improving the app'));
      await expect(page.getByText('We are improving the app')).toBeHidden();
      expect(await app.phone(({ phone }) => phone.Global.MAINTENANCE_MODE)).toBe(false);
    });
  });
}
