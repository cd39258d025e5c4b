import { brands, expect, test } from './app';

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('lists', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('VisitorManagementScreen', { refreshing: true });
      await expect(page.getByText('Amirul Hakim')).toBeVisible();
      await app.shot('visits');
      await page.getByText('History').click();
      await app.shot('visits-history');
    });
  });
