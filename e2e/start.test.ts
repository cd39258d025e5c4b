import { brands, expect, test } from './app';

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('the app starts and opens any route', async ({ app, page }) => {
      await app.start();
      await app.open('PlanScreen', { unit_id: '1' });
      await expect(page.getByText('Plan', { exact: true })).toBeVisible();
    });
  });
}
