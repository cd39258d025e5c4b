import { expect, test } from './app';
import type { Phone } from './phone';

async function openBills(phone: Phone) {
  await phone.startAtHome();
  phone.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
}

test('the gateway’s page may fail and load again; the bills return once it has handed back', async ({ phone }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Online Payment', 'Confirm');
  const tell = (event: string, url: string) =>
    phone.gesture('web page', event, () => ({ nativeEvent: { url, loading: event === 'onLoadStart', description: 'Offline' } }));
  await tell('onError', 'https://bank.example/pay');
  await phone.shows(/^This page couldn't be loaded/);
  await tell('onLoadStart', 'https://bank.example/pay');
  await tell('onLoadEnd', 'https://bank.example/pay');
  expect(phone.find(/^This page couldn't be loaded/)).toBeUndefined();
  await tell('onLoadStart', 'https://owner.example/callback?paid=1');
  // As long as the last page is on its way, nobody leaves it.
  await new Promise((resolve) => setTimeout(resolve, 3300));
  await phone.sees('BillingGatewayScreen');
  await tell('onLoadEnd', 'https://owner.example/thanks');
  await phone.sees('BillingManagementScreen');
});

test('a payment outlives an app that the phone closes for the bank’s, and can be called off', async ({ phone, server }) => {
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
  expect(await page()).toEqual(first);
  expect(payments).toHaveLength(before + 1);
  await phone.press('Back', 'YES', 'Payment (3)', 'Online Payment', 'Confirm');
  expect(await page()).not.toEqual(first);
});

test('a proof of payment goes out with its picture', async ({ phone, server }) => {
  await openBills(phone);
  await phone.press('Payment (3)', 'Manual Payment', /^Payment Type/, 'eWallet', 'Upload Image', 'Choose From Library');
  await phone.shows('Replace');
  await phone.press('Submit', 'OK');
  await phone.sees('BillingManagementScreen');
  expect(server.world.payments[0]).toMatchObject({ status: 'Under Review', payment_method: 'eWallet', amount_paid: '1666.00' });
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
