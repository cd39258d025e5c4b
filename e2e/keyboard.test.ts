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

test('a new page begins at its head, and the way back leads to what was pressed', async ({ app, page }) => {
  await startInUnit(app);
  await page.getByRole('button', { name: 'My Issue List' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Issue Management' })).toBeFocused();
  await expect(page).toHaveTitle('Issue Management – TenVara');
  await page
    .getByRole('button', { name: /Issue\(s\)/ })
    .first()
    .press(' ');
  const issue = page.getByTestId('issue').first();
  await issue.press('Enter');
  await app.sees('IssueDetailsScreen');
  await expect(page.getByRole('heading', { name: 'Issue Details' })).toBeFocused();
  await expect(page).toHaveTitle('Issue Details – TenVara');
  await page.goBack();
  await expect(issue).toBeFocused();
});

test('a form that is being sent is out of reach, and the wait is said', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('ChangePasswordScreen');
  const fields = page.locator('input');
  for (const field of await fields.all()) await field.fill('Secret-2027');
  server.faults.push({ kind: 'slow' });
  await page.getByRole('button', { name: 'Save' }).press('Enter');
  await expect(page.getByRole('progressbar', { name: 'Please Wait' })).toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.type('changed meanwhile');
  await expect(fields.first()).toHaveValue('Secret-2027');
  await expect(page.getByRole('alertdialog')).toBeFocused();
});
