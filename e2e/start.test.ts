import { brands, expect, test } from './app';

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

test.describe('a page whose settings can’t be read', () => {
  test.use({ brand: 'lumo' });

  test('stays what it is', async ({ app, page }) => {
    const fail = (status: number) => page.route('**/settings.json', (route) => route.fulfill({ status }), { times: 1 });
    for (const status of [503, 500]) {
      await fail(status);
      await app.start();
      await expect(page).toHaveTitle(/LUMO/);
    }
    await page.unrouteAll();
    await app.startAtHome();
  });
});

test('the splash waits for the screens when the line loses them', async ({ app, page }) => {
  let asked = 0;
  await page.route('**/behindSplash-*.js', (route) => (asked++ ? route.continue() : route.abort()));
  await app.startAtHome();
  expect(asked).toBe(2);
});

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('whatever the phone has kept, the app starts', async ({ app, page, server }) => {
      const lists = 'PROJECT_LIST ANNOUNCEMENT REWARDS PROMOTION BANNER ISSUES_1001';
      const entries = `${lists} CONFIGMODULE APP_UPDATE PUSH_NOTIFICATION DASHBOARD_INFO_1001`.split(' ');
      // What the server has doesn't take the place of it at once.
      const asked = ['/owner/project/listProject', '/clientAnnouncement', '/rewards', '/retail', '/banner'];
      const oddities = ['no record', '5', '{}', '[null]', '[5, "text", {}, []]', '{"modules": 5, "projects": "none"}'];
      for (const kept of oddities) {
        server.faults.splice(0);
        for (const path of asked) server.faults.push({ path, kind: 'slow', milliseconds: 600 });
        await app.signIn();
        await app.prepareStore(Object.fromEntries(entries.map((key) => [key, kept])));
        await app.start();
        await expect(page.getByTestId('chosen-unit'), kept).toContainText('A-12-05');
      }
    });
  });
