import { expect, test } from './app';
import { press, reads, says } from './hand';

/** What comes late changes only what it belongs to. */

test('an older list never replaces a newer one', async ({ app, page, server }) => {
  const { notifications } = server.world;
  const message = notifications[0]!.message!;
  await app.startAtHome();
  let release = () => undefined as void;
  const held = new Promise<void>((resolve) => (release = resolve));
  let asked = 0;
  await page.route(/\/owner\/notification\?/, async (route) => {
    const response = await route.fetch();
    if (++asked === 1) await held;
    await route.fulfill({ response });
  });
  await app.open('InboxScreen');
  await expect.poll(() => asked).toBe(1);
  notifications.splice(0, notifications.length, { ...notifications[0]!, message: 'The newest word' });
  await app.open('InboxScreen', {});
  await expect(page.getByText('The newest word')).toBeVisible();
  release();
  await page.waitForLoadState('networkidle');
  await expect(page.getByText('The newest word')).toBeVisible();
  await expect(page.getByText(message)).toHaveCount(0);
});

test('an answer from before a visit was registered never says that there is none', async ({ app, page, server }) => {
  await app.startAtHome();
  const visits = server.world.visits.splice(0);
  server.refusesEmpty = true;
  const releases: (() => void)[] = [];
  await page.route(/\/visitor\/upcomingVisitor/, async (route) => {
    const response = await route.fetch();
    await new Promise<void>((resolve) => releases.push(resolve));
    await route.fulfill({ response });
  });
  await app.open('VisitorManagementScreen');
  await expect.poll(() => releases.length).toBe(1);
  await app.open('ContactUsScreen');
  server.world.visits.push(...visits);
  await app.open('VisitorManagementScreen', { refreshing: true });
  await expect.poll(() => releases.length).toBe(2);
  releases[0]!();
  await reads(app, 'No record found.');
  await expect(page.getByText('There are no upcoming visitor at this moment')).toHaveCount(0);
  releases[1]!();
  await expect(page.getByText('Tan Mei Ling')).toBeVisible();
});

test('a session takes its alerts along, and the form behind them', async ({ app, page }) => {
  await app.startAtHome();
  await app.open('ContactUsScreen');
  await page.getByPlaceholder('Email Address').fill('');
  await press(app, 'Submit');
  await says(app, 'Please do not leave the email empty.');
  await app.phone(({ phone }) => phone.logout());
  await app.sees('LoginScreen');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page.getByPlaceholder('Full Name')).toHaveCount(0);
});

test('help that is opened during maintenance leads back to the form that it covered', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('ContactUsScreen');
  await page.getByText('- Please select-').click();
  await page.getByText('Customer Care').click();
  await page.getByPlaceholder('Please fill in your remark').fill('Hello');
  await page.getByRole('checkbox').click();
  server.world.maintenance = true;
  await press(app, 'Submit');
  await app.sees('MaintenanceScreen');
  await press(app, 'Contact Us');
  await app.sees('SupportScreen');
  server.world.maintenance = false;
  await app.phone(({ phone }) => phone.changeAppState('background'));
  await app.phone(({ phone }) => phone.changeAppState('active'));
  await expect.poll(() => app.phone(({ phone }) => phone.Global.MAINTENANCE_MODE)).toBe(false);
  await page.goBack();
  await app.sees('ContactUsScreen');
  await expect(page.getByPlaceholder('Please fill in your remark')).toHaveValue('Hello');
});
