import { brands, expect, test } from './app';
import { connect, startInUnit, unitId } from './onPlan';

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });
    test('look', async ({ app, page, server }) => {
      page.on('requestfailed', (r) => console.log('failed', r.url(), r.failure()?.errorText));
      page.on('request', (r) => console.log('request', r.url()));
      await page.setViewportSize({ width: 360, height: 640 });
      await startInUnit(app);
      await expect.poll(() => app.phone(({ phone }) => phone.Global.HANDED_OVER)).toBe('handed over');
      await page.getByText('My Issue List').first().click();
      await app.sees('IssueListScreen');
      console.log('-------------------');
      await page.getByText('Lodged').click();
      await page.waitForTimeout(2000);
      await app.shot('all-open');
    });
  });
}
