import type { RouteName } from '../src/core/navigation/routeTable';
import { expect, test, type App } from './app';
import { press, says } from './hand';
import { chooseDay, openBookings } from './onFacility';
import { tapRoom } from './onPlan';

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

const unit = { unit_id: 1001, project_id: 101 };

const openInbox = async (app: App) => {
  await expect(app.page.getByTestId('chosen-unit')).toContainText('A-12-05');
  await app.open('InboxScreen');
};
const tap = (text: string | RegExp) => (app: App) => app.page.getByText(text).first().click();

const presses: Record<string, Press> = {
  'the check of a new household user': {
    path: '/owner/eusers/checkUser',
    open: async (app) => {
      await app.open('CheckIdScreen', { type: 'Resident' });
      await app.page.getByLabel('NRIC or Passport Number').fill('A12345678');
    },
    press: ({ page }) => page.getByRole('button', { name: 'Next' }).click(),
    leadsTo: 'AddResidentDetailsScreen',
  },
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
      await app.open('PlanScreen', { type: 'internal', ...unit });
    },
    press: async (app) => {
      await tapRoom(app, unit.unit_id, 'Kitchen');
      await app.page.getByRole('button', { name: 'Next', exact: true }).click();
    },
    leadsTo: 'AddIssueScreen',
  },
  'the bill of a message': {
    path: '/bms/viewInvoice',
    open: openInbox,
    press: tap('Invoice INV-2051 is ready'),
    leadsTo: 'InvoiceDetailsScreen',
  },
  'how a bill from the inbox can be paid': {
    path: '/bms/getInvoice',
    open: async (app) => {
      Object.assign(app.server.world.accounts[0]!, { manual_payment: 0 });
      const item = { invoice_number: 'INV-2051', total: '320.00', status: 'Unpaid' };
      await app.open('InvoiceDetailsScreen', { item, ...unit, title: 'History', prev_title: 'Inbox', invoice_pdf: '' });
    },
    press: (app) => press(app, 'Payment'),
    leadsTo: 'BillingPaymentScreen',
  },
  'whether the bills of a payment are still owed': {
    path: '/bms/getInvoice',
    open: async (app) => {
      const bills = [{ invoice_number: 'INV-2051', total: '320.00', status: 'Unpaid' }];
      await app.open('BillingPaymentScreen', { bills, drawing_plan_id: unit.unit_id, project_id: unit.project_id });
      await app.page.waitForLoadState('networkidle');
      // What was looked up while the owner read the page is old by now.
      await app.phone(() => {
        const { now } = Date;
        Date.now = () => now() + 10_000;
      });
    },
    press: (app) => press(app, 'Confirm'),
    leadsTo: 'BillingGatewayScreen',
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

/** Pages that ask before they are left: what was asked for must not open behind the question. */
const questions: Record<string, Press & { leave: (app: App) => Promise<unknown>; asks: string }> = {
  'the plan': {
    ...presses['what a room offers, with nothing on the phone yet']!,
    // The overlay lies over the cross.
    leave: ({ page }) => page.goBack(),
    asks: 'Cancel add issue?',
  },
  'the days of a facility': {
    path: '/owner/facilityV2/timeslot',
    open: async (app) => {
      await openBookings(app);
      await chooseDay(app);
    },
    press: (app) => press(app, 'Next'),
    leave: (app) => press(app, 'Close'),
    asks: 'Cancel book Facility?',
    leadsTo: 'FacilityBookingTimeSlot',
  },
};

for (const [name, { path, open, press: pressNext, leave, asks, leadsTo }] of Object.entries(questions))
  test(`${name}: whoever wants to leave has given "Next" up, and may press it again`, async ({ app, page, server }) => {
    await app.startAtHome();
    await open(app);
    const place = (await app.phone(({ phone }) => phone.routeInFront())) as RouteName;
    server.faults.push({ path, kind: 'slow', milliseconds: 2500 });
    await pressNext(app);
    await leave(app);
    await says(app, asks);
    await page.waitForTimeout(3500);
    await app.answer('NO');
    await page.waitForTimeout(500);
    await app.sees(place);
    await press(app, 'Next');
    await app.sees(leadsTo);
  });

test('a page that still loads lets everybody go back: at once by what it shows, and under its overlay', async ({ app, page }) => {
  await app.startAtHome();
  const wait = page.getByRole('progressbar', { name: 'Please Wait' });
  const ways = [() => page.getByRole('button', { name: 'Back' }).click({ timeout: 3000 }), () => page.goBack()];
  for (const goBack of ways) {
    app.server.faults.push({ path: '/owner/eusers/listUser', kind: 'slow', milliseconds: 8000 });
    await app.open('EusersMainScreen');
    if (goBack === ways[1]) await expect(wait).toBeFocused();
    await goBack();
    await app.sees('HomeScreen');
  }
});

test('a slow message opens for whoever gives it up and taps it again', async ({ app, page, server }) => {
  const { path, open, press, leadsTo } = presses['the bill of a message']!;
  await app.startAtHome();
  await open(app);
  server.faults.push({ path, kind: 'slow', milliseconds: 8000 });
  await press(app);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await press(app);
  await app.sees(leadsTo);
  expect(server.received.filter((each) => each.path === path)).toHaveLength(1);
});

test('a clearance letter that was given up doesn’t choose its unit any more, whatever is chosen by then', async ({
  app,
  page,
  server,
}) => {
  const { path, open, press } = presses['the clearance letter of another unit']!;
  const chosen = () => app.phone(({ phone }) => String(phone.Global.UNIT_ID));
  await app.startAtHome();
  await open(app);
  server.faults.push({ path, kind: 'slow', milliseconds: 9000 });
  await press(app);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await app.sees('HomeScreen');
  await page.getByTestId('chosen-unit').click();
  const other = page.getByRole('radio', { checked: false }).last();
  await other.click();
  await expect.poll(chosen).not.toBe('1001');
  const unit = await chosen();
  await page.waitForTimeout(6000);
  expect(await chosen()).toBe(unit);
  expect(unit).not.toBe('1002');
});
