import { type App, expect, test } from './app';
import { press, reads } from './hand';
import { addPicture } from './pictures';

/** Nothing is paid twice: each way to a payment and each way to pay, on a line that loses, delays and refuses answers. */

const ways = ['balance', 'proof', 'gateway'] as const;
const path = '/bms/makePaymentTransaction';
/** What becomes of the first try for each bill. */
const tries = { 'INV-2051': 'drop reply', 'INV-2038': 'refuse', 'INV-2017': 'slow' } as const;

const sent = ({ server }: App) => server.received.filter((call) => call.path === path).map(({ fields }) => fields);

/** From now on the app has another unit chosen than the one whose bills are paid. */
const chooseAnother = (app: App) =>
  app.phone(({ phone }) => Object.assign(phone.Global, { UNIT_ID: 1012, PROJECT_ID: 102 }) && undefined);

/** Opens one bill of a unit that isn't the chosen one, to pay it by itself. */
const roads = {
  hub: async (app: App, number: string) => {
    await app.open('BillingManagementScreen', { unit_id: 1001, project_id: 101, refreshing: true });
    await press(app, 'Deselect All');
    await app.page.getByRole('checkbox', { name: `Pay #${number}` }).click();
  },
  inbox: async (app: App, number: string) => {
    await app.open('InboxScreen');
    await app.page.getByText(`Please pay ${number}`).click();
    await app.sees('InvoiceDetailsScreen');
  },
};

for (const [road, chooseBill] of Object.entries(roads))
  for (const way of ways)
    test(`from the ${road} by ${way}`, async ({ app, page, server }) => {
      const { world } = server;
      world.accounts[0]!.balance = 5000;
      const numbers = Object.keys(tries);
      for (const [id, invoice_number] of numbers.entries())
        world.notifications.unshift({
          id,
          unit_id: 1001,
          type: 'invoice_ready',
          date_time: '2025-03-09 10:00:00',
          read_status: 0,
          message: `Please pay ${invoice_number}`,
          invoice_number,
        });
      await app.startAtHome();
      await chooseAnother(app);

      for (const [number, kind] of Object.entries(tries)) {
        const bill = world.bills.find(({ invoice_number }) => invoice_number === number)!;
        const total = Number(bill.total.replace(',', '')).toFixed(2);
        const before = sent(app).length;
        await chooseBill(app, number);
        await press(app, 'Payment');
        await press(app, way === 'proof' ? 'Manual Payment' : 'Online Payment');

        // The page is about this bill, and begins anew.
        if (way === 'proof') {
          await expect(page.getByTestId('page Manual Payment').getByText(`RM ${total}`)).toBeVisible();
          await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();
          await page.getByRole('button', { name: /^Payment Type/ }).click();
          await page.getByText('Cheque').click();
          await addPicture(app, 'Upload Image', 'Choose From Library');
          await expect(page.getByRole('button', { name: 'Replace' })).toBeVisible();
        } else {
          await expect(page.getByText(`Confirm to pay RM ${total} for 1 selected invoice(s)?`)).toBeVisible();
          if (way === 'balance') await page.getByRole('switch', { name: 'Use account balance' }).click();
        }

        const pay = page.getByRole('button', { name: way === 'proof' ? 'Submit' : 'Confirm' });
        server.faults.push({ path, kind, message: 'Not now', milliseconds: 1500 });
        await pay.dblclick();
        if (kind === 'slow' && way === 'gateway') {
          // A message that is tapped meanwhile waits for the gateway, and asks there.
          const data = { type: 'redo', project_id: '101', plan_id: '1001' };
          const tap = () => app.phone(({ phone }, message) => phone.push.deliver({ data: message }, 'opened'), data);
          await tap();
          await reads(app, 'Cancel payment session?', 'NO');
          // The way back and the message wait for one answer.
          await press(app, 'Back');
          await tap();
          await reads(app, 'Cancel payment session?', 'NO');
          await expect(page.getByRole('alertdialog')).toBeHidden();
        }
        if (kind !== 'slow') {
          await reads(app, kind === 'refuse' ? 'Not now' : 'Server cannot be reached.');
          await pay.click();
        }
        if (way === 'gateway') {
          await expect(page.frameLocator('iframe').getByText(`RM ${total}`)).toBeVisible();
          await page.frameLocator('iframe').getByRole('button', { name: 'Pay now' }).click();
        } else if (kind === 'drop reply') await reads(app, 'Your bills have changed in the meantime.');
        else if (way === 'proof') await reads(app, 'Your proof of payment has been successfully submitted.');
        else await expect(page.getByText('Thank you. Your Payment is successful')).toBeVisible();
        await app.sees(road === 'inbox' && way === 'gateway' ? 'InboxScreen' : 'BillingManagementScreen');
        // Not into the pages of the gateway.
        await page.goBack();
        await app.sees('HomeScreen');

        expect(bill.status).toBe(way === 'proof' ? 'Under Review' : 'Paid');
        const counted = world.payments.filter(({ invoices, status }) => invoices.includes(number) && status === bill.status);
        expect(counted).toMatchObject([{ amount_paid: total, invoices: [number] }]);
        const tried = sent(app).slice(before);
        expect(tried.length).toBeGreaterThan(0);
        for (const each of tried)
          expect([each.invoice_number, each.total_amount, String(each.drawing_plan_id)]).toEqual([[number], total, '1001']);
      }
    });

test('only what was ticked at the press is paid, as far as it is still owed', async ({ app, page, server }) => {
  const tick = (number: string) => page.getByRole('checkbox', { name: `Pay #${number}` });
  const statusOf = (number: string, status: 'Cancelled' | 'Unpaid') =>
    Object.assign(
      server.world.bills.find(({ invoice_number }) => invoice_number === number)!,
      { status },
    );
  const bills = { unit_id: 1001, project_id: 101 };
  await app.startAtHome();
  await app.open('BillingManagementScreen', bills);
  await tick('INV-2017').waitFor();

  // The hub loads anew; its deposits are late, its invoices come while the method is chosen.
  server.faults.push({ path: '/bms/getInvoice', kind: 'slow', milliseconds: 2500 });
  await app.open('BillingManagementScreen', { ...bills, refreshing: true });
  await tick('INV-2017').click();
  await press(app, 'Payment (2)');
  statusOf('INV-2038', 'Cancelled');
  await expect(page.getByText('Select Payment Method')).toBeVisible();
  await page.waitForTimeout(2500);
  await press(app, 'Online Payment');
  await reads(app, 'Some bills that you ticked have changed. They are left out of this payment.');
  await expect(page.getByText('Confirm to pay RM 320.00 for 1 selected invoice(s)?')).toBeVisible();

  // Called off before the payment goes out, while the owner was busy with something else.
  await page.waitForLoadState('networkidle');
  statusOf('INV-2051', 'Cancelled');
  await app.phone(() => {
    const { now } = Date;
    Date.now = () => now() + 10_000;
  });
  await press(app, 'Confirm');
  await reads(app, 'Your bills have changed in the meantime.');
  await expect(tick('INV-2051')).not.toBeChecked();
  expect(sent(app)).toEqual([]);

  // A removed bill stays removed, though the deposits couldn't be loaded; and the bills stay those of their unit.
  await chooseAnother(app);
  server.faults.push({ path: '/bms/getDeposit', kind: 'code', code: 502, message: 'Bad gateway' });
  await app.open('BillingManagementScreen', { ...bills, refreshing: true });
  await reads(app, 'Bad gateway');
  await page.getByText('INV-2017').click();
  await press(app, 'Remove Bill');
  await expect(tick('INV-2017')).not.toBeChecked();
  await page.getByText('INV-2017').click();
  await press(app, 'Back');
  await expect(tick('INV-2017')).not.toBeChecked();
});

test('where the server refuses lists that are empty, a unit without deposits pays twice in a row', async ({
  app,
  page,
  server,
}) => {
  server.refusesEmpty = true;
  server.world.bills = server.world.bills.filter(({ kind }) => kind === 'invoice');
  server.world.payments = [];
  server.world.accounts[0]!.balance = 5000;
  await app.startAtHome();
  await app.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
  await expect(page.getByText('RM 1666.00')).toBeVisible();
  for (const [number, left] of [
    ['INV-2017', 'RM 416.00'],
    ['INV-2038', 'RM 320.00'],
  ] as const) {
    await press(app, 'Deselect All');
    await page.getByRole('checkbox', { name: `Pay #${number}` }).click();
    await press(app, 'Payment');
    await press(app, 'Online Payment');
    await page.getByRole('switch', { name: 'Use account balance' }).click();
    await press(app, 'Confirm');
    await expect(page.getByText('Thank you. Your Payment is successful')).toBeVisible();
    await press(app, 'Next');
    await expect(page.getByText(left).first()).toBeVisible();
  }
});

test('what is typed on while a payment goes out doesn’t let it go out twice', async ({ app, page, server }) => {
  await app.startAtHome();
  await roads.hub(app, 'INV-2051');
  await press(app, 'Payment');
  await press(app, 'Manual Payment');
  await page.getByRole('button', { name: /^Payment Type/ }).click();
  await page.getByText('Cheque').click();
  server.faults.push({ path: '/bms/getInvoice', kind: 'slow', milliseconds: 1500 }, { path, kind: 'drop reply' });
  await addPicture(app, 'Upload Image', 'Choose From Library');
  await press(app, 'Submit');
  // Phones leave the keyboard open.
  await page.getByLabel('Remark(s)').evaluate((field: HTMLTextAreaElement) => {
    Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!.set!.call(field, 'Paid on Monday');
    field.dispatchEvent(new Event('input', { bubbles: true }));
  });
  await reads(app, 'Server cannot be reached.');
  await press(app, 'Submit');
  await reads(app, 'Your bills have changed in the meantime.');
  expect(sent(app)).toHaveLength(1);
});

test('while a payment is on its way no second one goes out', async ({ app, page, server }) => {
  await app.startAtHome();
  server.faults.push({ path, kind: 'slow', milliseconds: 4000 });
  for (const number of ['INV-2051', 'INV-2038']) {
    await roads.hub(app, number);
    await press(app, 'Payment');
    await press(app, 'Online Payment');
    await press(app, 'Confirm');
    await expect.poll(() => sent(app)).toHaveLength(1);
    if (number === 'INV-2051') await app.open('HomeScreen');
  }
  await reads(app, 'Your last payment is still being processed.');
  expect(sent(app)).toHaveLength(1);
  await expect(page.getByRole('button', { name: 'Confirm' })).toBeVisible();
});
