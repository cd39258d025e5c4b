import { Global } from '@/core/Global';
import * as navigation from '@/core/navigation/openRoute';
import { expiredText } from '@/core/session/expiry';
import { writeSession } from '@/core/session/session';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer } from '@/testing/fakeServer';
import { requestDeleteAccount } from '../requestDeleteAccount';

jest.spyOn(navigation, 'openRoute').mockImplementation(() => undefined);

test('a request that met a maintenance has not arrived; one without an answer may have', async () => {
  const server = new FakeServer();
  writeSession({ token: 'T1', id: 7 }, 'aina');
  Global.INTERNET = true;
  server.answer(Global.DELETION_ACCOUNT_REQUEST, { AppData: { error_code: 503, message: 'Back soon.' } });
  await requestDeleteAccount();
  expect(expiredText()).toBe('Session Expired.');

  server.answer(Global.DELETION_ACCOUNT_REQUEST, '<html>');
  await requestDeleteAccount();
  expect(expiredText()).toContain('seems to have arrived');
  takeAlerts();
});
