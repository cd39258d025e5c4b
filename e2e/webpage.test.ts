import { expect, test } from './app';

test('the hospital’s pages open inside the app, with ways back and forward', async ({ app, page }) => {
  await app.startAtHome();
  await app.open('WebviewScreen', { title: 'Medical' });
  const inside = page.frameLocator('iframe');
  await inside.getByRole('link', { name: 'Find a doctor' }).click();
  const doctors = inside.getByRole('heading', { name: 'Find a doctor' });
  await expect(doctors).toBeVisible();
  await app.shot('web-page');
  const back = page.getByRole('button', { name: 'Previous page' });
  await back.click();
  await expect(inside.getByRole('heading', { name: 'Harbour Hospital' })).toBeVisible();
  // There is nothing before the first page.
  await back.click();
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(doctors).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await app.sees('HomeScreen');
});
