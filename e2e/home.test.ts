import { brands, expect, test, type App } from './app';

const chosenUnit = (app: App) => app.phone(({ phone }) => phone.Global.UNIT_NAME);

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('a tapped push message selects its unit once, also for starts without a connection', async ({ app, page }) => {
      await app.signIn();
      await app.start();
      await expect.poll(() => chosenUnit(app)).toBe('A-12-05');
      await app.phone(({ phone }) =>
        phone.push.deliver({ data: { type: 'redo', project_id: '102', plan_id: '1012' } }, 'opened'),
      );
      await expect.poll(() => chosenUnit(app)).toBe('No. 29');

      // The next start begins with the first unit again: the message has had its turn.
      await app.cutConnection();
      await app.start();
      await expect(page.getByRole('alertdialog')).toContainText('No internet connection was detected.');
      await app.answer('OK');
      expect(await chosenUnit(app)).toBe('A-12-05');
      await expect(page.getByRole('alertdialog')).toBeHidden();
    });

    test('the hidden debug switch asks for the access code of the build', async ({ app, page, server }) => {
      server.settings.debugAccessCode = 'Harbor@5827';
      await app.signIn();
      await app.start();
      await app.phone(
        ({ phone }) => void Object.assign(phone.Global, { INTERNET: true, TOKEN: phone.store.readData('TOKEN', true) }),
      );
      await app.open('HomeScreen');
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
