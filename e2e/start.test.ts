import { expect, test } from './app';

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
