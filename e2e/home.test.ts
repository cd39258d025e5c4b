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

    test('an owner changes the unit, and its tiles and gates come with it', async ({ app, page }) => {
      await app.startAtHome();
      await expect(shownUnit(page)).toContainText('A-12-05');
      await tile(page, 'Add Issue').click();
      await app.sees('PlanScreen');
      await page.goBack();

      // The defect-liability period of this unit is over.
      await pick(page, 'No. 27');
      await tile(page, 'Add Issue').click();
      await expect(page.getByRole('alertdialog')).toContainText('DLP is expired');
      await app.answer('OK');

      // The keys of this one are still to come: its handover can be booked, and little else be done.
      await pick(page, 'A-15-08');
      if (brand === 'lumo') {
        await tile(page, 'My Issue List').click();
        await expect(page.getByRole('alertdialog')).toContainText('Unit is not handed over yet');
        await app.answer('OK');
      } else await expect(tile(page, 'My Issue List')).toBeHidden();
      await tile(page, 'Make Appt.').click();
      await expect(page.getByRole('alertdialog')).toContainText('Confirm to make handover appointment?');
      await app.answer('YES');
      await app.sees('AppointmentScreen');
    });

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

    test('a resident has six tiles', async ({ app, page }) => {
      await app.startAtHome('resident');
      const names = ['Inbox', 'Community Notice', 'Property Info', 'Manage Visitor', 'Facility Booking', 'Project Progress'];
      for (const name of names) await expect(tile(page, name).last()).toBeVisible();
      await expect(tile(page, 'Add Issue')).toBeHidden();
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

  test('a guest sees the news and is shown the way in', async ({ app, page, server }) => {
    await app.start();
    await app.sees('HomeScreen');
    await expect(page.getByText("What's New", { exact: true })).toBeVisible();
    await expect(shownUnit(page)).toBeHidden();
    expect(server.received.some(({ path }) => path.includes('listProject'))).toBe(false);
    await page.getByText('Login / Sign Up').click();
    await app.sees('LoginScreen');
  });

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
