import { brands, expect, test } from './app';

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('visits stand under their days; a list that could not be loaded says so', async ({ app, page, server }) => {
      server.faults.push({ path: '/visitor/upcomingVisitor', kind: 'code', code: 502, message: 'Bad gateway' });
      await app.startAtHome();
      await app.open('VisitorManagementScreen', {});
      await app.answer('OK');
      await app.shot('visits-failed');
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByText('Amirul Hakim')).toBeVisible();
      await expect(page.getByText('& 2 more visitors')).toBeVisible();
      await app.shot('visits');
      await page.getByText('History').click();
      await expect(page.getByText('Security', { exact: true })).toBeVisible();
      await app.shot('visits-history');
    });
  });
