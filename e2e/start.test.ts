import { expect, test } from './app';

test('a page that others reach takes no orders from a link', async ({ app, page, server }) => {
  server.settings.testPhone = false;
  await app.signIn();
  const answeredCall = { type: 'intercom', uuid: 'call-1', session_id: 'audio-1', project_id: '101', drawing_plan_id: '1001' };
  await page.goto(`${server.origin}/?launch=${encodeURIComponent(JSON.stringify({ answeredCall }))}`);
  await page.getByLabel('Menu', { exact: true }).waitFor();
  await expect.poll(() => server.received.some(({ path }) => path.endsWith('/listProject'))).toBe(true);
  expect(await page.evaluate(() => 'phone' in window)).toBe(false);
  expect(server.received.filter(({ path }) => path.startsWith('/intercom/'))).toEqual([]);
});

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
