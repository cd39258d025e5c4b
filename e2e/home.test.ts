import type { Page } from '@playwright/test';
import { brands, expect, test } from './app';

const shownUnit = (page: Page) => page.getByTestId('chosen-unit');
const tile = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function pick(page: Page, unit: string): Promise<void> {
  await shownUnit(page).click();
  await page.getByRole('radio').filter({ hasText: unit }).click();
  await expect(shownUnit(page)).toContainText(unit);
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('an owner without a connection starts from what the phone keeps', async ({ app, page }) => {
      await app.startAtHome();
      await expect(tile(page, 'Billings')).toBeVisible();
      await app.cutConnection();
      await app.start();
      await expect(page.getByRole('alertdialog')).toContainText('No internet connection was detected.');
      await app.answer('OK');
      await expect(tile(page, 'Billings')).toBeVisible();
      await pick(page, 'No. 29');
      await tile(page, 'Add Issue').click();
      await app.sees('PlanScreen');
    });

    test('a tapped push message selects its unit once', async ({ app, page }) => {
      await app.startAtHome();
      await expect(shownUnit(page)).toContainText('A-12-05');
      await app.phone(({ phone }) =>
        phone.push.deliver({ data: { type: 'redo', project_id: '102', plan_id: '1012' } }, 'opened'),
      );
      await expect(shownUnit(page)).toContainText('No. 29');
      // The next start begins with the first unit again: the message has had its turn.
      await app.start();
      await expect(shownUnit(page)).toContainText('A-12-05');
    });

    test('the hidden debug switch asks for the access code of the build', async ({ app, page, server }) => {
      server.settings.debugAccessCode = 'Harbor@5827';
      await app.startAtHome();
      const spot = page.getByTestId('debug-hold');
      await spot.click();
      await spot.click({ delay: 3500 });
      await expect(page.getByLabel('Enter Password')).toBeHidden();
      await spot.click({ delay: 4800 });
      await page.getByLabel('Enter Password').fill('harbor@5827');
      await page.getByText('Insert').click();
      await page.getByLabel('Enter Password').fill('Harbor@5827');
      await app.shot('debug-code');
      await page.getByText('Insert').click();
      await expect(page.getByText('Debug mode OFF')).toBeVisible();
      await app.shot('debug-switch');
      await page.getByText('Yes', { exact: true }).click();
      expect(await app.phone(({ phone }) => phone.Global.BLN_DEBUG)).toBe(true);
    });
  });
}

test.describe('lumo', () => {
  test.use({ brand: 'lumo' });

  test('a guest without a connection gets the alert', async ({ app, page }) => {
    await app.start();
    await app.sees('HomeScreen');
    await app.cutConnection();
    await app.start();
    await expect(page.getByRole('alertdialog')).toContainText('No internet connection was detected.');
    await app.answer('OK');
    await expect(page.getByText('Login / Sign Up')).toBeVisible();
  });
});
