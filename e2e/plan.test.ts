import { brands, expect, test, type App } from './app';

async function openPlan(app: App, params: object) {
  await app.signIn();
  await app.start();
  await app.phone(
    ({ phone }, TOKEN) =>
      Object.assign(phone.Global, {
        TOKEN,
        PROJECT_ID: 101,
        PROJECT_NAME: 'Residensi',
        UNIT_ID: 1001,
        UNIT_NAME: 'A-12-05',
        INTERNET: true,
      }),
    app.server.world.signIn(app.server.world.user('owner')),
  );
  await app.open('PlanScreen', params);
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('look', async ({ app, page }) => {
      await openPlan(app, { type: 'internal', unit_id: 1001, unit_name: 'A-12-05', backPage: 'Home' });
      await expect(page.getByTestId('plan')).toBeVisible();
      await app.shot('plan');
      const box = (await page.getByTestId('plan').boundingBox())!;
      await page.mouse.click(box.x + box.width * 0.7, box.y + box.height * 0.25);
      await app.shot('selected');
      await page.mouse.wheel(0, -1200);
      await app.shot('zoomed');
      await page.getByRole('button', { name: 'Help' }).click();
      for (const n of [1, 2, 3]) {
        await app.shot('help' + n);
        await page
          .getByText(n < 3 ? 'Next' : 'Done', { exact: true })
          .last()
          .click();
      }
      await page.setViewportSize({ width: 360, height: 640 });
    });
  });
}
