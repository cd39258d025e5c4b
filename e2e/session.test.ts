import { brands, expect, test, type App } from './app';
import { press, reads } from './hand';
import { openForm } from './onForm';

/** A phone is handed on: whoever signs in next begins as on a new one, and the first user finds what only they had. */

const waysOut: Record<string, (app: App) => Promise<void>> = {
  async 'the menu'(app) {
    await press(app, 'Menu');
    await press(app, 'Logout');
    // Who goes on with a new phone won't find it there.
    await reads(app, 'You still have 1 issue(s) to submit. To do so, log in again on this phone.', 'YES');
  },
  async 'an expired session'(app) {
    app.server.world.expire('owner');
    await app.open('HomeScreen', { refreshing: true });
    await reads(app, 'Session Expired.');
  },
  async 'an account that the server no longer finds'(app) {
    app.server.world.sessions.clear();
    await app.open('HomeScreen', { refreshing: true });
    await reads(app, 'Session Expired.');
  },
  async 'the deletion of the account'(app) {
    await app.open('ProfileScreen');
    await press(app, 'Request Delete Account');
    await app.answer('Confirm');
    await reads(app, 'Delete Account Request Submitted');
  },
};

async function signIn(app: App, username: string): Promise<void> {
  const { page, server } = app;
  // The second brand leads through the home of guests.
  if (server.brand === 'lumo') await app.open('LoginScreen');
  await page.getByPlaceholder('Username').fill(username);
  await press(app, 'Submit');
  await page.getByLabel('One-time code').waitFor();
  await expect.poll(() => server.world.codes.get(username)).toBeTruthy();
  await page.getByLabel('One-time code').fill(server.world.codes.get(username)!);
  await press(app, 'Log In');
  await app.sees('HomeScreen');
}

/** All that the store holds, readable. */
const kept = (app: App) =>
  app.phone(({ phone }) =>
    Object.keys(localStorage)
      .filter((key) => key.startsWith('app\\'))
      .map((key) => key.slice(4))
      // What is offered to the first user alone, and the address that the sign-in may suggest.
      .filter((key) => !['ISSUE_DRAFTS', 'EMAIL', 'USERNAME'].includes(key))
      .map((key) => `${key}: ${phone.store.readData(key)} ${phone.store.readData(key, true)}`)
      .join('\n'),
  );

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    for (const [name, leave] of Object.entries(waysOut))
      test(`after ${name} nothing is left of the first user`, async ({ app, page, server }) => {
        const { world } = server;
        const first = world.user('owner');
        const unit = world.unit('A-12-05');
        await app.startAtHome();
        await expect(page.getByTestId('chosen-unit')).toContainText(unit.name);
        const token = await app.phone(({ phone }) => phone.Global.TOKEN);
        await openForm(app, unit, 'Kitchen');
        await page.getByPlaceholder(/comment|remark/i).fill('The hinge is loose');
        const defect = { plan_id: unit.id, location_id: 1, location_name: 'Kitchen', position_x: 1, position_y: 1 };
        const queued = {
          ...defect,
          issue_setting_id: 1,
          comment: 'Hinge',
          os: 'AND',
          action: 'Add_Issue',
          ref_code: '',
        } as const;
        await app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), queued);
        for (const route of ['VisitorManagementScreen', 'BillingManagementScreen', 'InboxScreen', 'HomeScreen'] as const) {
          await app.open(route, { unit_id: unit.id, unit_name: unit.name });
          await page.waitForLoadState('networkidle');
        }
        expect(await kept(app)).toContain(unit.name);
        await leave(app);
        // What was on its way, and what lay over the pages.
        await app.phone(({ phone }) =>
          phone.push.deliver({ data: { type: 'redo' }, title: 'Hinge', body: 'Redo' }, 'foreground'),
        );
        const before = server.received.length;
        await signIn(app, 'empty');
        await expect(page.getByText('No unit is linked to your account')).toBeVisible();
        await page.waitForLoadState('networkidle');
        await press(app, 'Menu');
        await expect(page.getByText('Gopal a/l Nathan')).toBeInViewport();

        const marks = [first.name, first.email, first.membership_no, token, unit.name, 'Residensi Teratai Biru', 'Hinge'];
        const seen = {
          page: await page.locator('body').innerText(),
          requests: JSON.stringify(server.received.slice(before)),
          store: await kept(app),
          record: await app.phone(({ phone }) => JSON.stringify(phone.Global)),
        };
        for (const [where, text] of Object.entries(seen))
          expect(
            marks.filter((mark) => mark && text.includes(mark)),
            where,
          ).toEqual([]);
        await expect(page.getByRole('alertdialog')).toHaveCount(0);

        first.blocked = false;
        await press(app, 'Logout');
        await app.answer('YES');
        await signIn(app, 'owner');
        await expect(page.getByTestId('chosen-unit')).toContainText(unit.name);
        expect(await app.phone(({ phone }) => phone.queue.pendingRows())).toHaveLength(1);
        await openForm(app, unit, 'Kitchen');
        await app.answer('YES');
        await expect(page.getByPlaceholder(/comment|remark/i)).toHaveValue('The hinge is loose');
      });
  });

test.describe('the second brand', () => {
  test.use({ brand: 'lumo' });

  test('what lies over the pages goes with its session', async ({ app, page, server }) => {
    const { name } = await app.signIn();
    await app.start();
    await app.sees('HomeScreen');
    await page.waitForLoadState('networkidle');
    const message = { data: { type: 'redo' }, title: 'Redo', body: 'The hinge in your kitchen' };
    await app.phone(({ phone }, news) => {
      phone.Global.BLN_DEBUG = true;
      phone.eventEmitter.emit('toggleDebugModal');
      phone.eventEmitter.emit('toggleQRCode');
      phone.push.deliver(news, 'foreground');
    }, message);
    const overlays = [page.getByText(name).first(), page.getByText(message.body), page.getByTestId('request-log')];
    for (const overlay of overlays) await expect(overlay).toBeVisible();
    server.world.expire('owner');
    await app.phone(({ phone }) => phone.open('HomeScreen', { refreshing: true }));
    await reads(app, 'Session Expired.');
    for (const overlay of overlays) await expect(overlay).toBeHidden();
    await expect(page.getByText('Login / Sign Up')).toBeVisible();
  });
});
