import { brands, expect, test } from './app';

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('maintenance stands in front of the app until the server is back', async ({ app, page, server }) => {
      const title = page.getByText('We are improving the app').filter({ visible: true });
      await app.signIn();
      server.world.maintenance = true;
      await app.start();
      await expect(title).toBeInViewport();
      await expect(page.getByText('30 minutes').last()).toHaveCSS('font-weight', '700');
      await app.shot('maintenance');

      await page.goBack();
      await expect(page.getByText('Exit this app?')).toBeVisible();
      await app.answer('YES');
      await app.pull(title);
      await expect(title).toBeInViewport();

      server.world.maintenance = false;
      await app.pull(title);
      await expect(page.getByRole('button', { name: 'Menu' })).toBeInViewport();
      await expect(title).toBeHidden();
      expect(await app.phone(({ phone }) => phone.store.readData('APP_MODE', true))).toBe('');
    });
  });
}
