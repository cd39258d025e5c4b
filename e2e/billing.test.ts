import { readFileSync } from 'node:fs';
import { type App, brands, expect, test } from './app';
import { press, reads, says } from './hand';
import { addPicture } from './pictures';

/** Bills, as owners pay them. */

const tick = ({ page }: App, number: string) => page.getByRole('checkbox', { name: `Pay #${number}` });
const sent = ({ server }: App, path: string) => server.received.filter((each) => each.path === path).map(({ fields }) => fields);
const payments = (app: App) => sent(app, '/bms/makePaymentTransaction');
const statusOf = ({ server }: App, number: string) =>
  server.world.bills.find(({ invoice_number }) => invoice_number === number)?.status;

async function openBills(app: App): Promise<void> {
  await app.startAtHome();
  await app.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
  await expect(app.page.getByText('Payable Invoice List')).toBeVisible();
}

/** From the ticked bills to the screen that pays them. */
async function choose(app: App, method: string, button = 'Payment (3)'): Promise<void> {
  await press(app, button);
  await press(app, method);
}

/** Waits until the hub is back and its bills have loaded anew. */
async function backAtBills({ page }: App): Promise<void> {
  await expect(page.getByTestId('page Billings')).toBeVisible();
  await expect(page.getByTestId('loading')).toHaveCount(0);
}

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('three bills are paid online once; refused or left, none is', async ({ app, page, server }) => {
      const gateway = page.frameLocator('iframe');
      await openBills(app);
      await expect(page.getByText('RM1666.00')).toBeVisible();
      await app.shot('bills');
      await choose(app, 'Online Payment');
      await expect(page.getByText('Confirm to pay RM 1666.00 for 3 selected invoice(s)?')).toBeVisible();
      await app.shot('pay-online');
      await page.getByRole('button', { name: 'Confirm' }).dblclick();
      await gateway.getByRole('button', { name: 'Refuse' }).click();
      await expect(gateway.getByText('Payment refused')).toBeVisible();
      await app.sees('BillingManagementScreen');
      await backAtBills(app);

      await choose(app, 'Online Payment');
      await press(app, 'Confirm');
      await expect(gateway.getByText('RM 1666.00')).toBeVisible();
      await app.shot('gateway');
      await press(app, 'Back');
      await reads(app, 'Cancel payment session?', 'YES');
      await app.sees('BillingManagementScreen');
      await backAtBills(app);
      expect(['INV-2051', 'INV-2038', 'INV-2017'].map((number) => statusOf(app, number))).not.toContain('Paid');

      await choose(app, 'Online Payment');
      await press(app, 'Confirm');
      await gateway.getByRole('button', { name: 'Pay now' }).click();
      // What was opened meanwhile stays in front.
      await app.open('InboxScreen');
      await page.waitForTimeout(3500);
      await app.sees('InboxScreen');
      await press(app, 'Back');
      await app.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
      await expect(page.getByText('Pending(3)')).toBeVisible();
      await expect(page.getByText('RM0.00')).toBeVisible();
      expect(['INV-2051', 'INV-2038', 'INV-2017'].map((number) => statusOf(app, number))).toEqual(['Paid', 'Paid', 'Paid']);
      expect(payments(app)).toHaveLength(3);
      expect(
        server.world.payments.filter(({ amount_paid, status }) => amount_paid === '1666.00' && status === 'Paid'),
      ).toHaveLength(1);
    });

    test('the account balance lowers what is left to pay, down to nothing', async ({ app, page, server }) => {
      await openBills(app);
      // A joint owner has used some of it since.
      server.world.accounts[0]!.balance = 20;
      await choose(app, 'Online Payment');
      await page.getByRole('switch', { name: 'Use account balance' }).click();
      await press(app, 'Confirm');
      await reads(app, 'Your account balance has changed in the meantime.');
      await backAtBills(app);
      await choose(app, 'Online Payment');
      await page.getByRole('switch', { name: 'Use account balance' }).click();
      await expect(page.getByText('Confirm to pay RM 1646.00 for 3 selected invoice(s)?')).toBeVisible();
      await app.shot('pay-with-balance');
      await press(app, 'Confirm');
      await page.frameLocator('iframe').getByText('RM 1646.00').waitFor();
      // The phone closes the app while its owner is in the bank's.
      await openBills(app);
      await press(app, 'Payment (3)');
      await says(app, "We don't know if your payment of RM\u00a01646.00 for 3 invoice(s) went through.");
      await app.shot('open-payment');
      await app.answer('YES');
      await page.frameLocator('iframe').getByRole('button', { name: 'Pay now' }).click();
      await app.sees('BillingManagementScreen');
      await expect(page.getByText('Pending(3)')).toBeVisible();
      expect(payments(app)).toMatchObject([{ total_amount: '1666.00', account_balance: true, payment_type: 'online' }]);
      expect(server.world.accounts[0]!.balance).toBe(0);

      // Enough for all: the gateway isn't needed.
      server.world.accounts[0]!.balance = 5000;
      await app.open('BillingManagementScreen', { refreshing: true });
      await expect(page.getByText('RM 5000.00')).toBeVisible();
      await page.getByRole('tab', { name: /^Deposit/ }).click();
      await choose(app, 'Online Payment', 'Payment');
      await page.getByRole('switch', { name: 'Use account balance' }).click();
      await expect(page.getByText('Confirm to pay RM 0 for 1 selected invoice(s)?')).toBeVisible();
      await press(app, 'Confirm');
      await expect(page.getByText('Thank you. Your Payment is successful')).toBeVisible();
      await app.shot('thanks');
      await app.sees('BillingManagementScreen');
      await expect(page.getByText('RM 4000.00')).toBeVisible();
      expect(statusOf(app, 'DEP-0412')).toBe('Paid');
    });

    test('a proof is sent again only when the first didn’t arrive', async ({ app, page, server }) => {
      await openBills(app);
      await tick(app, 'INV-2017').click();
      await choose(app, 'Manual Payment', 'Payment (2)');
      await expect(page.getByText('RM 416.00')).toBeVisible();
      await expect(page.getByText('5140 2288 0917')).toBeVisible();
      const submit = page.getByRole('button', { name: 'Submit' });
      await page.getByRole('button', { name: 'Payment Type' }).click();
      await page.getByText('Bank Transfer').click();
      await page.getByLabel('Remark(s)').fill('Paid at the branch');
      await expect(submit).toBeDisabled();
      await app.shot('proof-missing');
      await addPicture(app, 'Upload Image', 'Choose From Library');
      await expect(page.getByRole('button', { name: 'Replace' })).toBeVisible();
      await app.shot('proof');
      // Whoever submits while another one is being prepared sends that.
      await addPicture(app, 'Replace', 'Choose From Library');

      // The line breaks before the server gets it: what was entered stays, and goes out again.
      server.faults.push({ path: '/bms/makePaymentTransaction', kind: 'drop request' });
      await submit.click();
      await reads(app, 'Server cannot be reached.');
      // This time only the answer is lost: the bills are under review by now.
      server.faults.push({ path: '/bms/makePaymentTransaction', kind: 'drop reply' });
      await submit.click();
      await reads(app, 'Server cannot be reached.');
      // Nothing is paid while nobody knows.
      server.faults.push({ path: '/bms/getInvoice', kind: 'code', code: 502, message: 'Bad gateway' });
      await submit.click();
      await reads(app, 'Bad gateway');
      server.faults.push({ path: '/bms/getInvoice', kind: 'refuse', message: 'Too many requests' });
      await submit.click();
      await reads(app, 'Too many requests');
      await submit.click();
      await reads(app, 'Your bills have changed in the meantime.');
      await backAtBills(app);
      await expect(tick(app, 'INV-2038')).toHaveCount(0);
      expect(payments(app)).toMatchObject([
        {
          payment_type: 'bank_transfer',
          total_amount: '416.00',
          invoice_number: ['INV-2038', 'INV-2051'],
          remarks: 'Paid at the branch',
          attachment: [{ type: 'image/jpeg' }],
        },
      ]);

      await choose(app, 'Manual Payment', 'Payment');
      await expect(page.getByText('1 invoice(s)')).toBeVisible();
    });

    test('a payment under review is cancelled with a reason; from the inbox its unit’s bills show', async ({
      app,
      page,
      server,
    }) => {
      server.world.notifications.unshift({
        id: 1,
        unit_id: 1001,
        type: 'payment_received',
        date_time: '2025-03-09 10:00:00',
        read_status: 0,
        title: 'We look at it',
        message: 'Your proof is here.',
        reference_number: 'PAY-1203',
      });
      await app.startAtHome();
      await app.phone(({ phone }) => Object.assign(phone.Global, { UNIT_ID: 1012, PROJECT_ID: 102 }) && undefined);
      await app.open('InboxScreen');
      await page.getByText('Your proof is here.').click();
      await press(app, 'Cancel Payment');
      await press(app, 'Submit');
      await reads(app, 'Please provide a cancellation reason.');
      await page.getByPlaceholder('Enter cancellation reason...').fill('Wrong amount');
      await app.shot('cancel-payment');
      for (const kind of ['refuse', 'drop request'] as const) {
        server.faults.push({ path: '/bms/cancelPaymentTransaction', kind, message: '' });
        await press(app, 'Submit');
        await reads(app, kind === 'refuse' ? 'without giving a reason.' : 'Server cannot be reached.');
      }
      await page.getByRole('button', { name: 'Submit' }).dblclick();
      await reads(app, 'Your payment has been successfully cancelled.');
      await app.sees('BillingManagementScreen');
      await expect(tick(app, 'INV-2013')).toBeChecked();
      expect(sent(app, '/bms/cancelPaymentTransaction')).toHaveLength(2);
      expect(sent(app, '/bms/getInvoice')).toMatchObject([{ project_id: 101, drawing_plan_id: 1001 }]);
      await choose(app, 'Manual Payment', 'Payment (4)');
      await expect(page.getByText(/,\sA-12-05$/)).toBeVisible();
    });

    test('invoice, receipt and statement are read and saved', async ({ app, page, server }) => {
      const save = async () => {
        await expect(page.getByRole('img', { name: 'Page 1' }).last()).toBeVisible();
        const saving = page.waitForEvent('download');
        await page.getByRole('button', { name: 'Download' }).click();
        const file = await saving;
        await app.answer('OK');
        return [file.suggestedFilename(), readFileSync(await file.path(), 'latin1')] as const;
      };
      const expectFile = ([name, content]: Awaited<ReturnType<typeof save>>, wanted: string, text: string) => {
        expect(name).toBe(wanted);
        expect(content).toMatch(/^%PDF-/);
        expect(content).toContain(text);
      };
      await openBills(app);
      await page.getByRole('tab', { name: 'Invoices', exact: true }).click();
      server.faults.push({ path: '/bms/viewInvoice', kind: 'drop reply' });
      await page.getByText('INV-1992').click();
      await reads(app, 'Server cannot be reached.');
      await app.shot('invoice-without-document');
      await press(app, 'Try again');
      await page.getByRole('button', { name: 'View invoice' }).waitFor();
      await app.shot('invoice-paid');
      await press(app, 'View invoice');
      expectFile(await save(), 'INV-1992.pdf', 'Invoice INV-1992');
      await press(app, 'Back');
      await page.getByRole('button', { name: 'Paid under receipt' }).click();
      await app.shot('payment');
      await press(app, 'View receipt');
      await app.shot('receipt');
      expectFile(await save(), 'PAY-1180.pdf', 'Receipt PAY-1180');
      await press(app, 'Back');
      await press(app, 'Back');
      await press(app, 'Statement');
      await page.getByRole('tab', { name: 'For 6 Months' }).click();
      await app.shot('statement');
      expectFile(await save(), 'Account_Statement_6_Month.pdf', 'Statement of 6 months');
    });

    test('what is ticked is paid, whichever screen ticks it', async ({ app, page }) => {
      await openBills(app);
      await expect(tick(app, 'INV-2009')).not.toBeChecked();
      await press(app, 'Deselect All');
      await expect(page.getByRole('button', { name: 'Payment', exact: true })).toBeDisabled();
      await page.getByText('INV-2038').click();
      await app.shot('invoice-pending');
      await press(app, 'Add Bill');
      await expect(tick(app, 'INV-2038')).toBeChecked();
      await expect(page.getByText('RM96.00')).toBeVisible();
      await page.getByText('INV-2017').click();
      await choose(app, 'Online Payment', 'Payment (1)');
      await expect(page.getByText('Confirm to pay RM 1346.00 for 2 selected invoice(s)?')).toBeVisible();
      await press(app, 'Back');
      await expect(tick(app, 'INV-2017')).toBeChecked();
      await press(app, 'Select All');
      await expect(page.getByRole('button', { name: 'Payment (3)' })).toBeVisible();
      await page.getByText('INV-2017').click();
      await press(app, 'Remove Bill');
      await expect(page.getByText('RM416.00')).toBeVisible();
    });

    test('bills that could not be loaded don’t look like none; late ones change nothing', async ({ app, page, server }) => {
      server.faults.push({ path: '/bms/getInvoice', kind: 'code', code: 502, message: 'Please ask the office.' });
      await app.startAtHome();
      await app.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
      await reads(app, 'Please ask the office.');
      await expect(page.getByText('RM 0.00')).toHaveCount(0);
      await app.shot('bills-failed');
      // How the unit pays wasn't told with them: the press asks for it.
      await page.getByRole('tab', { name: /^Deposit/ }).click();
      await press(app, 'Payment');
      await expect(page.getByText('Select Payment Method')).toBeVisible();
      await press(app, 'Close');
      await page
        .getByRole('tab', { name: /^Invoices/ })
        .last()
        .click();
      server.faults.push({ path: '/bms/getInvoice', kind: 'slow', milliseconds: 1500 });
      await press(app, 'Try again');
      // Another unit shows before the answer is there.
      await app.open('BillingManagementScreen', { unit_id: 1012, project_id: 102 });
      await expect(page.getByText('There are no pending Invoices!')).toBeVisible();
      await page.waitForTimeout(1600);
      await expect(page.getByText('There are no pending Invoices!')).toBeVisible();
      await page.getByRole('tab', { name: 'Payment' }).click();
      await expect(page.getByText('There are no invoice!')).toBeVisible();
    });
  });

test('bills that the server refuses tell no amounts', async ({ app, page, server }) => {
  server.faults.push({ path: '/bms/getInvoice', kind: 'refuse' }, { path: '/bms/getDeposit', kind: 'refuse' });
  await app.startAtHome();
  await app.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
  await expect(page.getByText('There are no pending Invoices!')).toBeVisible();
  await expect(page.getByText('–', { exact: true })).toHaveCount(3);
  await app.shot('bills-refused');
  // Whoever pulls wants to know why.
  server.faults.push({ path: '/bms/getInvoice', kind: 'refuse', message: 'Your access has ended.' });
  await app.pull(page.getByText('There are no pending Invoices!'));
  await reads(app, 'Your access has ended.');
  await app.pull(page.getByText('There are no pending Invoices!'));
  await expect(page.getByText('RM 2666.00')).toBeVisible();
});

test('after a first payment without an answer nobody reads that there is none', async ({ app, page, server }) => {
  server.world.payments = [];
  await openBills(app);
  await press(app, 'Deselect All');
  await tick(app, 'INV-2038').click();
  await choose(app, 'Manual Payment', 'Payment');
  await page.getByRole('button', { name: /^Payment Type/ }).click();
  await page.getByText('Cheque').click();
  await addPicture(app, 'Upload Image', 'Choose From Library');
  server.faults.push({ path: '/bms/makePaymentTransaction', kind: 'drop reply' });
  await press(app, 'Submit');
  await reads(app, 'Server cannot be reached.');
  await app.cutConnection();
  await press(app, 'Back');
  await reads(app, 'No internet connection was detected.');
  await page.getByRole('tab', { name: 'Payment' }).click();
  await expect(page.getByText("This list couldn't be loaded.")).toBeVisible();
  await app.cutConnection(false);
  await expect(page.getByText('Under Review')).toBeVisible();
});

test('a filter takes payments without a number away, too', async ({ app, page, server }) => {
  const { payments: all } = server.world;
  const failed = { ...all[0]!, reference_number: '', status: 'Failed' } as const;
  all.unshift({ ...failed, amount_paid: '11.00' }, { ...failed, amount_paid: '22.00' });
  await openBills(app);
  await page.getByRole('tab', { name: 'Payment' }).click();
  await press(app, 'Latest');
  await page.getByRole('radio', { name: 'Paid' }).click();
  await expect(page.getByText('3 of 3')).toBeVisible();
  await expect(page.getByText(/RM (11|22)\.00/)).toHaveCount(0);
});

test('a payment that can’t be cancelled any more shows how it stands, there and in the list', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('BillingManagementScreen');
  await page.getByText('Payment', { exact: true }).first().click();
  const payment = page.getByTestId('page Billings').getByRole('button', { name: /PAY-1203/ });
  await payment.click();
  await press(app, 'Cancel Payment');
  await page.getByPlaceholder('Enter cancellation reason...').fill('Wrong amount');
  server.faults.push({ path: '/bms/cancelPaymentTransaction', kind: 'drop reply' });
  await press(app, 'Submit');
  await reads(app, 'Server cannot be reached.');
  await press(app, 'Submit');
  await reads(app, 'This payment can no longer be cancelled.');
  await expect(page.getByText('Cancellation Remarks')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit' })).toHaveCount(0);
  await press(app, 'Back');
  await expect(payment).toContainText('Cancelled');
});

test('a bill that somebody else has paid meanwhile can’t be paid from its page, and leaves the list', async ({
  app,
  page,
  server,
}) => {
  await openBills(app);
  await press(app, 'Deselect All');
  const settled = { status: 'Paid', reference_number: 'PAY-1198' } as const;
  Object.assign(
    server.world.bills.find(({ invoice_number }) => invoice_number === 'INV-2051')!,
    settled,
  );
  await page.getByText('#INV-2051').click();
  await expect(page.getByText('Paid under receipt')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Payment' })).toHaveCount(0);
  await press(app, 'Back');
  await expect(tick(app, 'INV-2051')).toHaveCount(0);
  await expect(tick(app, 'INV-2038')).toBeChecked();
});

test('a bill whose amount has changed is paid as its page shows it, once the list does so too', async ({ app, page, server }) => {
  await openBills(app);
  await press(app, 'Deselect All');
  server.world.bills.find(({ invoice_number }) => invoice_number === 'INV-2038')!.total = '106.00';
  await page.getByText('#INV-2038').click();
  await expect(page.getByText('RM 106.00')).toBeVisible();
  await press(app, 'Add Bill');
  await choose(app, 'Online Payment', 'Payment');
  await reads(app, 'Some bills that you ticked have changed.');
  await expect(page.getByText('RM 106.00')).toBeVisible();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(0);
  await tick(app, 'INV-2038').click();
  await choose(app, 'Online Payment', 'Payment');
  await expect(page.getByText('Confirm to pay RM 106.00 for 1 selected invoice(s)?')).toBeVisible();
});

test('bills that can’t be drawn leave the way back, and load anew', async ({ app, page }) => {
  await app.startAtHome();
  await page.route('**/bms/getInvoice*', async (route) => {
    const response = await route.fetch();
    const reply = (await response.json()) as { Data: { invoices: { bill: object }[][] } };
    reply.Data.invoices.flat().forEach((bill) => (bill.bill = { name: { en: 'Service charge' } }));
    await route.fulfill({ response, json: reply });
  });
  await app.open('BillingManagementScreen');
  await expect(page.getByText("This page can't be shown.")).toBeVisible();
  await page.unrouteAll({ behavior: 'wait' });
  await press(app, 'Try again');
  await expect(tick(app, 'INV-2017')).toBeChecked();
  await press(app, 'Back');
  await app.sees('HomeScreen');
});

test('a credit alone is nothing to pay, in the list as on its page', async ({ app, page, server }) => {
  const [first] = server.world.bills;
  server.world.bills = [{ ...first!, total: '-50.00' }];
  await openBills(app);
  await expect(page.getByText('RM-50.00')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Payment', exact: true })).toBeDisabled();
  await page.getByText(first!.invoice_number).click();
  await expect(page.getByRole('button', { name: 'Payment (1)' })).toBeDisabled();
});

test('what is settled without the gateway is paid, however the server tells it', async ({ app, page, server }) => {
  server.world.accounts[0]!.balance = 5000;
  await page.route('**/bms/makePaymentTransaction*', async (route) => {
    const response = await route.fetch();
    const reply = (await response.json()) as { Data: object };
    await route.fulfill({ response, json: { ...reply, Data: [reply.Data] } });
  });
  await openBills(app);
  await choose(app, 'Online Payment');
  await page.getByRole('switch', { name: 'Use account balance' }).click();
  await press(app, 'Confirm');
  await expect(page.getByText('Thank you. Your Payment is successful')).toBeVisible();
});

test('a message that is tapped while a payment is sent opens once its end was read of', async ({ app, page, server }) => {
  const path = '/bms/makePaymentTransaction';
  server.world.accounts[0]!.balance = 5000;
  await openBills(app);
  await choose(app, 'Online Payment');
  await page.getByRole('switch', { name: 'Use account balance' }).click();
  server.faults.push({ path, kind: 'slow', milliseconds: 1500 });
  await press(app, 'Confirm');
  await expect.poll(() => server.received.at(-1)?.path).toBe(path);
  await app.phone(({ phone }) => phone.push.deliver({ data: { type: 'redo', project_id: '101', plan_id: '1001' } }, 'opened'));
  await reads(app, 'Your Payment is successful');
  await app.sees('HomeScreen');
});

test('only a statement that couldn’t be loaded is asked for again', async ({ app, page }) => {
  let asked = 0;
  await page.route('**/bms/getAccountStatement*', async (route) => {
    const { data } = route.request().postDataJSON() as { data: { durations: string } };
    if (data.durations === '3') return route.fulfill({ json: { AppData: { status: 'success' }, Data: {} } });
    return asked++ ? route.fallback() : route.fulfill({ json: { status_code: 502, message: 'Bad gateway' } });
  });
  await app.startAtHome();
  await app.open('ViewStatementScreen', { unit_id: 1001 });
  await reads(app, 'Bad gateway');
  await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
  await page.getByRole('tab', { name: 'For 6 Months' }).click();
  await press(app, 'Try again');
  await expect(page.getByRole('button', { name: 'Download' })).toBeVisible();
});
