import { expect, test } from './app';
import type { Phone } from './phone';

async function openBills(phone: Phone) {
  await phone.startAtHome();
  phone.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
}

test('the gateway’s page may fail, end and load again; the bills return once it has handed back', async ({ phone, system }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Online Payment', 'Confirm');
  const tell = (event: string, url: string) =>
    phone.gesture('web page', event, () => ({ nativeEvent: { url, loading: event === 'onLoadStart', description: 'Offline' } }));
  await tell('onError', 'https://bank.example/pay');
  await phone.shows(/^This page couldn't be loaded/);
  await tell('onLoadStart', 'https://bank.example/pay');
  await tell('onLoadEnd', 'https://bank.example/pay');
  expect(phone.find(/^This page couldn't be loaded/)).toBeUndefined();
  // Its owner is in the bank's app, and the phone needs room: the page begins anew when they are back.
  const { tag } = await phone.shows('web page');
  phone.changeState('background');
  await tell(system === 'ios' ? 'onContentProcessDidTerminate' : 'onRenderProcessGone', 'https://bank.example/pay');
  expect((await phone.shows('web page')).tag).toBe(tag);
  phone.changeState('active');
  await expect.poll(async () => (await phone.shows('web page')).tag).not.toBe(tag);
  await tell('onLoadStart', 'https://owner.example/callback?paid=1');
  // As long as the last page is on its way, nobody leaves it.
  await new Promise((resolve) => setTimeout(resolve, 3300));
  await phone.sees('BillingGatewayScreen');
  await tell('onLoadEnd', 'https://owner.example/thanks');
  await phone.sees('BillingManagementScreen');
  // Nobody knows what became of the first page: it may have paid what the server still lists. Another payment changes nothing.
  await phone.press('Deselect All', 'Pay #INV-2038', 'Payment', 'NO', 'Online Payment', 'Confirm');
  await phone.sees('BillingGatewayScreen');
  await phone.press('Back', 'YES', 'Payment (3)');
  await phone.shows(/^We don't know if your payment of RM/);
});

test('a payment outlives an app that the phone closes, and a last page that is lost; it can be called off', async ({
  phone,
  server,
}) => {
  const { payments } = server.world;
  const before = payments.length;
  const page = async () => {
    await phone.sees('BillingGatewayScreen');
    return (await phone.shows('web page')).props.newSource;
  };
  await openBills(phone);
  await phone.press('Payment (3)', 'Online Payment', 'Confirm');
  const first = await page();
  phone.close();

  await openBills(phone);
  await phone.press('Deselect All', 'Pay #INV-2038', 'Payment');
  // It is of more than what is ticked now.
  await phone.shows(/RM.1666\.00 for 3 invoice/);
  await phone.press('YES');
  expect(await page()).toEqual(first);
  const nativeEvent = { url: 'https://owner.example/callback?paid=1', loading: true };
  for (const event of ['onLoadStart', 'onError', 'onLoadEnd']) await phone.gesture('web page', event, () => ({ nativeEvent }));
  await phone.sees('BillingManagementScreen');
  await phone.press('Payment (3)', 'YES');
  expect(await page()).toEqual(first);
  expect(payments).toHaveLength(before + 1);
  await phone.press('Back', 'YES', 'Payment (3)', 'Online Payment', 'Confirm');
  expect(await page()).not.toEqual(first);
});

test('a payment whose end nobody knows is hidden by no earlier one', async ({ phone, server }) => {
  const closeInBank = async (...presses: string[]) => {
    await phone.press(...presses, 'Online Payment', 'Confirm');
    await phone.sees('BillingGatewayScreen');
    phone.close();
    await openBills(phone);
  };
  await openBills(phone);
  await closeInBank('Payment (3)');
  const payOne = () => closeInBank('Deselect All', 'Pay #INV-2038', 'Payment', 'NO');
  await payOne();
  // One question for each bill.
  await payOne();
  await phone.press('Payment (3)');
  await phone.shows(/RM.96\.00 for 1 invoice/);
  await phone.press('NO');
  await phone.shows(/RM.1666\.00 for 3 invoice/);
  // The earlier one was of this bill, too.
  server.world.bills.find(({ invoice_number }) => invoice_number === 'INV-2017')!.status = 'Paid';
  phone.close();
  await openBills(phone);
  await phone.press('Payment (2)');
  await phone.shows(/RM.96\.00 for 1 invoice/);
});

test('a bill that is taken back holds no other one, though a payment of it is open', async ({ phone, server }) => {
  const { world } = server;
  server.refusesEmpty = true;
  world.bills = world.bills.filter(({ kind }) => kind === 'invoice');
  await openBills(phone);
  await phone.press('Deselect All', 'Pay #INV-2038', 'Payment', 'Online Payment', 'Confirm');
  await phone.sees('BillingGatewayScreen');
  phone.close();
  await openBills(phone);
  await phone.shows('Payment (3)');
  world.bills = world.bills.filter(({ invoice_number }) => invoice_number !== 'INV-2038');
  await phone.press('Payment (3)', 'Online Payment', 'Confirm');
  await phone.shows(/^Your bills have changed/);
  await phone.press('OK', 'Payment (2)', 'Online Payment');
  await phone.shows('Confirm to pay RM 1570.00 for 2 selected invoice(s)?');
});

test('an invoice can be opened while its preview is still on its way', async ({ phone }) => {
  await openBills(phone);
  await phone.press('#INV-2017', 'View invoice');
  await phone.sees('ViewInvoiceScreen');
  // Each of the two that came is whole, and shows.
  await expect.poll(() => phone.calls.filter(({ method }) => method === 'ReactNativeBlobUtil.cp')).toHaveLength(2);
});

test('a proof of payment goes out with its picture', async ({ phone, server }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Manual Payment', /^Payment Type/, 'eWallet', 'Upload Image', 'Choose From Library');
  await phone.shows('Replace');
  await phone.press('Submit', 'OK');
  await phone.sees('BillingManagementScreen');
  expect(server.world.payments[0]).toMatchObject({ status: 'Under Review', payment_method: 'eWallet', amount_paid: '1666.00' });
});

test('a press on "Submit" waits for the new proof that replaces the first', async ({ phone, server }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Manual Payment', /^Payment Type/, 'eWallet', 'Upload Image', 'Choose From Library');
  await phone.press('Replace', 'Choose From Library', 'Submit');
  await phone.shows(/^Your proof of payment has been successfully submitted/);
  expect(server.received.find(({ fields }) => fields.attachment)?.fields.attachment).toMatchObject([{ name: '2.jpg' }]);
});

test('a proof that comes slowly takes the place of no later one', async ({ phone, server }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Manual Payment', /^Payment Type/, 'eWallet', 'Upload Image', 'Choose From Library');
  await phone.shows('Replace');
  phone.shrinkTime = 1000;
  await phone.press('Replace', 'Choose From Library', 'Remove');
  phone.shrinkTime = 100;
  await phone.press('Upload Image', 'Choose From Library', 'Submit');
  await phone.shows(/^Your proof of payment has been successfully submitted/);
  expect(phone.shrunk).toBe(3);
  expect(server.received.find(({ fields }) => fields.attachment)?.fields.attachment).toMatchObject([{ name: '2.jpg' }]);
});

test('a proof outlives an app that the phone closes for its camera', async ({ phone, server }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Manual Payment', /^Payment Type/, 'Cheque');
  await phone.closeForCamera('Upload Image', 'Take Photo');
  await openBills(phone);
  await phone.press('Payment (3)', 'Manual Payment');
  await phone.shows('Replace');
  await phone.press('Submit', 'OK');
  await phone.sees('BillingManagementScreen');
  expect(server.world.payments[0]).toMatchObject({ status: 'Under Review', payment_method: 'Cheque' });
});
