import { test } from './app';

test('a message that wakes the closed app asks for no fingerprint before the app is opened', async ({ phone }) => {
  phone.signIn();
  phone.prepareStore({ BIO: 'YES' });
  phone.receive({ data: { type: 'new_issue', plan_id: '1001' } });
  // Android handles the message without a screen, iOS starts the whole app behind others.
  if (phone.system === 'ios') await phone.called('ExpoLocalAuthentication.isEnrolledAsync');
  await phone.start();
  await phone.sees('HomeScreen');
});
