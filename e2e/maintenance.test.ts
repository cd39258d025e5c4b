import type { StandIn } from '../server/frame';
import { brands, expect, test } from './app';

const checksAt = ({ received }: StandIn) => received.filter(({ path }) => path === '/maintenance_mode/check').length;

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('maintenance stands in front of the app until the server is back', async ({ app, page, server }) => {
      const title = page.getByText('We are improving the app').filter({ visible: true });
      await app.signIn();
      server.world.maintenance = true;
      await app.start();
      await expect(title).toBeInViewport();
      await expect(page.getByText('30 minutes').last()).toHaveCSS('font-weight', '700');
      await app.shot('maintenance');

      await page.goBack();
      await expect(page.getByText('Exit this app?')).toBeVisible();
      await app.answer('YES');
      const before = checksAt(server);
      await app.pull(title);
      await expect.poll(() => checksAt(server)).toBeGreaterThan(before);
      await expect(title).toBeInViewport();

      server.world.maintenance = false;
      await app.pull(title);
      await expect(page.getByRole('button', { name: 'Menu' })).toBeInViewport();
      await expect(title).toBeHidden();
      expect(await app.phone(({ phone }) => phone.store.readData('APP_MODE', true))).toBe('');
    });

    test('one that ended while the app was closed comes up no more', async ({ app, server }) => {
      await app.prepareStore({ APP_MODE: 'MaintenanceMode' });
      await app.startAtHome();
      const message = { data: { type: 'redo', plan_id: '1012' }, title: 'Redo', body: 'The hinge in your kitchen' };
      await app.phone(({ phone }, news) => phone.push.deliver(news, 'foreground'), message);
      const isFetched = () => server.received.some(({ fields }) => String(fields.drawing_plan_id) === '1012');
      await expect.poll(isFetched).toBe(true);
      await app.sees('HomeScreen');
    });

    test('its end closes no other screen, and a server of two minds makes none flicker', async ({ app, page, server }) => {
      const checks = () => checksAt(server);
      await app.startAtHome();
      server.world.maintenance = true;
      await app.open('HomeScreen', { refreshing: true });
      await app.sees('MaintenanceScreen');
      await page.getByRole('button', { name: 'Contact Us' }).click();
      await app.sees('SupportScreen');
      server.world.maintenance = false;
      await app.phone(({ phone }) => phone.changeAppState('background'));
      await app.phone(({ phone }) => phone.changeAppState('active'));
      await expect.poll(() => app.phone(({ phone }) => phone.Global.MAINTENANCE_MODE)).toBe(false);
      await app.sees('SupportScreen');
      await page.goBack();
      await app.sees('HomeScreen');

      server.faults.push({ path: '/owner/issue/getIssue', kind: 'maintenance', times: 1000 });
      const before = checks();
      await app.open('IssueListScreen', { unit_id: 1012, unit_name: 'No. 29', refreshing: true });
      await page.waitForTimeout(5000);
      await app.sees('MaintenanceScreen');
      expect(checks() - before).toBeLessThan(4);
    });

    for (const [username, before, after] of [
      ['owner', 'HomeScreen', 'HomeScreen'],
      ['owner', 'BillingManagementScreen', 'DashboardScreen'],
      ['resident', 'BillingManagementScreen', 'HomeScreen'],
      ['empty', 'InboxScreen', 'HomeScreen'],
    ] as const)
      test(`from the help ${username} gets from ${before} to ${after}`, async ({ app, page, server }) => {
        await app.startAtHome(username);
        await page.waitForLoadState('networkidle');
        server.world.maintenance = true;
        await app.open(before, { refreshing: true, unit_id: 1001, unit_name: 'A-12-05' });
        await app.sees('MaintenanceScreen');
        await page.getByRole('button', { name: 'Contact Us' }).click();
        await app.sees('SupportScreen');
        server.world.maintenance = false;
        await page.getByRole('button', { name: 'Back', exact: true }).click();
        await app.sees(after);
        await expect(page.getByText('We are improving the app')).toBeHidden();
      });

    test('whoever is signed out gets from the help to where they were, and guests find their home filled', async ({
      app,
      page,
      server,
    }) => {
      const lumo = brand === 'lumo';
      server.world.maintenance = lumo;
      await app.start();
      if (!lumo) {
        server.world.maintenance = true;
        await page.getByPlaceholder('Username').fill('owner');
        await page.getByRole('button', { name: 'Submit' }).click();
      }
      await page.getByRole('button', { name: 'Contact Us' }).click();
      await app.sees('SupportScreen');
      server.world.maintenance = false;
      await page.getByRole('button', { name: 'Back', exact: true }).click();
      if (lumo) await expect(page.getByText('Five things to check when you get your keys')).toBeVisible();
      else await expect(page.getByPlaceholder('Username')).toHaveValue('owner');
      await expect(page.getByText("This couldn't be loaded.")).toHaveCount(0);
    });
  });
}

test('its end is found when the line is back, and fills the page that it covered', async ({ app, page, server }) => {
  await app.startAtHome();
  await page.waitForLoadState('networkidle');
  server.world.maintenance = true;
  await app.open('BillingManagementScreen', { unit_id: 1001 });
  await app.sees('MaintenanceScreen');
  await expect(page.getByText('We are improving the app')).toBeVisible();
  await app.cutConnection();
  server.world.maintenance = false;
  await app.cutConnection(false);
  await app.sees('BillingManagementScreen');
  await expect(page.getByText(/INV-2051/).first()).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('it keeps nobody from calling for help, and a message that was tapped meanwhile is followed afterwards', async ({
  app,
  page,
  server,
}) => {
  await app.signIn();
  server.world.maintenance = true;
  await app.start();
  await app.sees('MaintenanceScreen');
  await app.phone(({ phone }) => phone.launcher.press('Panic Button'));
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await expect(page.getByText('No answer yet.')).toBeVisible({ timeout: 10_000 });
  await page.getByRole('button', { name: 'Close' }).click();
  await app.answer('YES');
  await app.sees('MaintenanceScreen');

  const data = { type: 'completed', project_id: '102', plan_id: '1012' };
  await app.phone(({ phone }, message) => phone.push.deliver({ data: message }, 'opened'), data);
  server.world.maintenance = false;
  await app.phone(({ phone }) => phone.changeAppState('background'));
  await app.phone(({ phone }) => phone.changeAppState('active'));
  await app.sees('HomeScreen');
  await expect.poll(() => app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe('1012');
});
