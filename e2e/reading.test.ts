import type { RouteName } from '../src/core/navigation/routeTable';
import { expect, test, type App } from './app';
import { tapRoom, unit } from './onPlan';

/**
 * Presses that have to read something first, on a line that is slow to answer. Nobody is locked in: after some seconds the
 * press can be given up, and then it does nothing any more. A new one of the app gets an entry here.
 */
interface Press {
  /** The request that is slow to be answered. */
  path: string;
  open: (app: App) => Promise<unknown>;
  press: (app: App) => Promise<unknown>;
  leadsTo: RouteName;
}

const openInbox = async (app: App) => {
  await expect(app.page.getByTestId('chosen-unit')).toContainText('A-12-05');
  await app.open('InboxScreen');
};
const tap = (text: string | RegExp) => (app: App) => app.page.getByText(text).first().click();

const presses: Record<string, Press> = {
  'the clearance letter of another unit': {
    path: '/owner/project/listProject',
    open: openInbox,
    press: tap(/clearance letter/i),
    leadsTo: 'HomeScreen',
  },
  'what a room offers, with nothing on the phone yet': {
    path: '/issue/getGeneralSettingByLocation',
    open: async (app) => {
      await app.page.waitForLoadState('networkidle');
      await app.phone(({ phone }) => phone.store.removeData('SETTINGS_101'));
      await app.open('PlanScreen', unit);
    },
    press: async (app) => {
      await tapRoom(app, unit.unit_id, 'Kitchen');
      await app.page.getByRole('button', { name: 'Next', exact: true }).click();
    },
    leadsTo: 'AddIssueScreen',
  },
};

for (const [name, { path, open, press, leadsTo }] of Object.entries(presses)) {
  const start = async (app: App, milliseconds: number) => {
    await app.startAtHome();
    await open(app);
    const place = await app.phone(({ phone }) => phone.routeInFront());
    app.server.faults.push({ path, kind: 'slow', milliseconds });
    await press(app);
    return place as RouteName;
  };

  test(`${name}: who waits gets there`, async ({ app, page }) => {
    await start(app, 6000);
    await expect(page.getByRole('button', { name: 'Cancel' })).toBeVisible({ timeout: 5500 });
    await app.sees(leadsTo);
  });

  test(`${name}: who gives it up stays, and may press again`, async ({ app, page }) => {
    const place = await start(app, 7000);
    const unit = await app.phone(({ phone }) => phone.Global.UNIT_ID);
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(page.getByTestId('loading')).toBeHidden();
    await page.waitForTimeout(3500);
    await app.sees(place);
    expect(await app.phone(({ phone }) => phone.Global.UNIT_ID)).toBe(unit);
    await press(app);
    await app.sees(leadsTo);
  });
}
