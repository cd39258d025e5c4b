import { brands, expect, test } from './app';

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('the app starts and opens any route', async ({ app, page }) => {
      await app.start();
      await app.open('ForgotPasswordScreen');
      await expect(page.getByRole('heading', { name: 'Forgot Password' })).toBeVisible();
    });

    test('a stored session is there when the app starts', async ({ app }) => {
      const user = await app.signIn();
      await app.start();
      expect(await app.phone(({ phone }) => phone.store.readRecord<{ name: string }>('PROFILE')?.name)).toBe(user.name);
    });
  });
}

test('a second tab waits until the first is closed', async ({ app, page, context }) => {
  await app.start();
  const second = await context.newPage();
  await second.goto(app.server.origin);
  const notice = second.getByRole('status').getByText('already open in another tab');
  await expect(notice).toBeVisible();
  await page.close();
  await second.waitForFunction(() => 'phone' in window);
  await expect(notice).toBeHidden();
});
