import { expect, test } from './app';
import { startInUnit, unit } from './onPlan';

/** What works with the keyboard alone works with a screen reader too. */

test('a room is chosen on the plan by its name, and alerts keep the focus until they are answered', async ({ app, page }) => {
  await startInUnit(app);
  await app.open('PlanScreen', unit);
  await page.getByRole('button', { name: 'Kitchen' }).press('Enter');
  await expect(page.getByTestId('pin')).toBeVisible();
  await expect(page.getByText('Kitchen', { exact: true })).toBeVisible();

  const bath = page.getByRole('button', { name: 'Master Bath' });
  await bath.press('Enter');
  const alert = page.getByRole('alertdialog', { name: 'Out Of Range' });
  await expect(alert).toBeFocused();
  await expect(bath).toBeHidden();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Tab');
  await expect(alert.getByRole('button', { name: 'OK' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(bath).toBeFocused();
});

test('a sheet closes with Escape, which never leaves the screen', async ({ app, page }) => {
  await app.startAtHome();
  const unitOfHome = page.getByTestId('chosen-unit');
  await unitOfHome.press('Enter');
  const sheet = page.getByRole('dialog', { name: 'Select Property' });
  await expect(sheet).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(sheet.getByRole('button', { name: 'Close' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  await expect(unitOfHome).toBeFocused();
  await page.keyboard.press('Escape');
  await app.sees('HomeScreen');
});
