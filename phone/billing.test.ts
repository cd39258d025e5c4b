import { expect, test } from './app';

test('the gateway’s page may fail and load again; the bills return once it has handed back', async ({ phone }) => {
  await phone.startAtHome();
  phone.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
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

test('a proof of payment goes out with its picture', async ({ phone, server }) => {
  await phone.startAtHome();
  phone.open('BillingManagementScreen', { unit_id: 1001, project_id: 101 });
  await phone.press('Payment (3)', 'Manual Payment', /^Payment Type/, 'eWallet', 'Upload Image', 'Choose From Library');
  await phone.shows('Replace');
  await phone.press('Submit', 'OK');
  await phone.sees('BillingManagementScreen');
  expect(server.world.payments[0]).toMatchObject({ status: 'Under Review', payment_method: 'eWallet', amount_paid: '1666.00' });
});
