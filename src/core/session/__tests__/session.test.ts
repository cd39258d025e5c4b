import * as pictureCache from '@/platform/pictureCache';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer, success } from '@/testing/fakeServer';
import { Global, isLumo, resetGlobal } from '../../Global';
import { readPhone } from '../../init';
import * as navigation from '../../navigation/openRoute';
import { callServer } from '../../server/call';
import { policies } from '../../server/policies';
import { requestGeneralSettings } from '../../unit/keepForLodging';
import type { UserProfile } from '../../records';
import { deletionUnanswered, expiredText } from '../expiry';
import { keepProfile, restoreSession, writeSession } from '../session';
import { clearStore, readData, readRecord, storeData, storeData_Encrypt, storeRecord } from '../../storage/store';
import { requestLogout, requestLogoutSplash } from '../logout';
import { checkNotificationPermission } from '../pushToken';

const mockPush = { allowed: true };
jest.mock('@/platform/push', () => ({
  askForNotifications: async () => mockPush.allowed,
  readPushToken: async () => 'push 1',
}));

const opened = jest.spyOn(navigation, 'openRoute').mockImplementation(() => undefined);

const profile: UserProfile = {
  token: 'T1',
  id: 7,
  name: 'Aina',
  email: 'aina@example.com',
  avatar: '',
  roles: [{ id: 3, display_name: 'Tenant' }],
  membership_no: 'M7',
  client_id: 9,
  ftl: 1,
};

let server: FakeServer;

beforeEach(() => {
  resetGlobal();
  clearStore();
  opened.mockClear();
  server = new FakeServer();
  mockPush.allowed = true;
});

/** A new run of the app. */
function restart() {
  resetGlobal();
  Global.INTERNET = true;
}

test('an app that is opened again asks the company’s own server from the first moment', () => {
  storeData('LINK', 'https://company/api');
  readPhone();
  expect(Global.LINK).toBe('https://company/api');
});

test('a sign-in is there again after a restart', () => {
  expect(writeSession(profile, 'aina')).toBe(true);
  const { TOKEN, USER_ID, SIDEMENU_NAME, SIDEMENU_EMAIL, ROLE_USER, ROLEUSER_ID, FTL } = Global;
  const session = { TOKEN, USER_ID, SIDEMENU_NAME, SIDEMENU_EMAIL, ROLE_USER, ROLEUSER_ID, FTL };
  expect(session).toEqual({
    TOKEN: 'T1',
    USER_ID: 7,
    SIDEMENU_NAME: 'Aina',
    SIDEMENU_EMAIL: 'aina@example.com',
    ROLE_USER: 'Tenant',
    ROLEUSER_ID: 3,
    FTL: 'YES',
  });
  expect(Global).toMatchObject({ CLIENT_ID: 9, ENCRYPTED_USER: 'M7', FIRSTTIME: true, LOGINDETECTED: true });
  expect([readData('LOGIN'), readData('CLIENT_ID'), readData('USERNAME', true), readData('FTL_MODE', true)]).toEqual([
    'YES',
    '9',
    'aina',
    'YES',
  ]);
  expect(readRecord('PROFILE')).toEqual(profile);

  restart();
  expect(restoreSession()).toBe(true);
  expect(Global).toMatchObject(session);

  // A profile that was refreshed without its token doesn't sign the user out.
  storeData_Encrypt('PROFILE', JSON.stringify({ ...profile, token: undefined, name: 'Aina B.' }));
  restart();
  expect(restoreSession()).toBe(true);
  expect(Global).toMatchObject({ TOKEN: 'T1', SIDEMENU_NAME: 'Aina B.' });
});

test('a newer profile takes the place of the old one, what was emptied included; the session stays', () => {
  writeSession({ ...profile, contact: '0123456789' }, 'aina');
  keepProfile({ name: 'Aina B.', email: 'aina@example.com', roles: [] });
  expect(readRecord('PROFILE')).toEqual({
    token: 'T1',
    id: 7,
    roles: profile.roles,
    membership_no: 'M7',
    name: 'Aina B.',
    email: 'aina@example.com',
  });
  expect(Global).toMatchObject({ TOKEN: 'T1', SIDEMENU_NAME: 'Aina B.' });
});

test('who still gets a profile reads at the end of the session of no deletion', () => {
  writeSession(profile, 'aina');
  storeData(deletionUnanswered, 'YES');
  expect(expiredText()).toContain('seems to have arrived');
  keepProfile(profile);
  expect(expiredText()).toBe('Session Expired.');
});

test('the next user sees nothing of the one before, and a sign-in without a token is none', () => {
  writeSession(profile, 'aina');
  expect(writeSession({ ...profile, token: undefined, name: 'Nobody' }, 'nobody')).toBe(false);
  expect([Global.TOKEN, Global.SIDEMENU_NAME, readData('USERNAME', true)]).toEqual(['T1', 'Aina', 'aina']);

  // Nobody has logged out: Ben signs in after a refused fingerprint.
  Object.assign(Global, { LINK: 'https://company/api', UNIT_ID: 20 });
  storeData('LINK', Global.LINK);
  storeRecord('PROJECT_LIST', [{ id: 2 }]);
  writeSession({ ...profile, token: 'T1b' }, 'aina');
  expect(readData('PROJECT_LIST')).not.toBe('');
  writeSession({ token: 'T2', id: 8, ftl: '0' }, 'ben');
  expect(Global).toMatchObject({ TOKEN: 'T2', ENCRYPTED_USER: '', FTL: '', UNIT_ID: '', LINK: 'https://company/api' });
  expect([readData('FTL_MODE', true), readData('PROJECT_LIST'), readData('LINK')]).toEqual(['NO', '', Global.LINK]);

  storeData_Encrypt('PROFILE', '{"token":');
  restart();
  expect(restoreSession()).toBe(false);
});

test.each(['tenvara', 'lumo'])('logout of %s tells the server and leaves four entries', async (brand) => {
  Global.APPNAME = brand;
  Global.LINK = 'https://company/api';
  writeSession(profile, 'aina');
  await checkNotificationPermission();
  expect(server.to(Global.PT)).toEqual([
    { path: Global.PT, token: 'T1', data: expect.objectContaining({ push_token: 'push 1' }) as object },
  ]);
  storeData_Encrypt('CURRENT_LANGUAGE', 'BM');
  storeData_Encrypt('EMAIL', 'aina@example.com');
  storeData_Encrypt('ISSUES_1', '[]');
  Object.assign(Global, { PROJECT_ID: '1', UNIT_ID: '2', PUSH_TOKEN: 'push 1' });

  requestLogout();
  expect(server.sent.at(-1)).toMatchObject({ path: Global.LOGOUT, token: 'T1' });
  expect(server.sent.at(-1)?.data).toMatchObject({ push_token: 'push 1', information: expect.any(String) as string });
  expect(opened.mock.calls).toEqual([isLumo() ? ['HomeScreen', { refreshing: true }] : ['LoginScreen']]);
  expect(Global).toMatchObject({ TOKEN: '', PROJECT_ID: '', UNIT_ID: '', LOGOUT_LABEL: true, LANGUAGE: 'BM', USER_ID: 7 });
  // Without a stored label the live server is the one in use from here on.
  expect(Global.LINK).toBe(Global.LIVE_LINK);
  const kept = ['SERVER_STATUS', 'EMAIL', 'USERNAME', 'CURRENT_LANGUAGE'].map((key) => readData(key, true));
  expect(kept).toEqual(['LIVE', 'aina@example.com', 'aina', 'BM']);
  expect(['PROFILE', 'TOKEN', 'LOGIN', 'PUSH_TOKEN', 'ISSUES_1'].map((key) => readData(key))).toEqual(['', '', '', '', '']);
  expect(restoreSession()).toBe(false);
});

test('the next user begins as after a fresh start, also where nothing is known of them yet', () => {
  const fresh = JSON.stringify(Global);
  writeSession(profile, 'aina');
  Object.assign(Global, {
    HANDED_OVER: 'handed over',
    LOT_ID: 5,
    BLN_SECURITYALERT: true,
    PROJECT_MODULE: [{ name: 'Billings' }],
  });
  requestLogout();
  writeSession({ token: 'T2', id: 8 }, 'ben');
  const { HANDED_OVER, LOT_ID, BLN_SECURITYALERT, PROJECT_MODULE } = Global;
  expect(JSON.parse(fresh)).toMatchObject({ HANDED_OVER, LOT_ID, BLN_SECURITYALERT, PROJECT_MODULE });
});

test('a guest has no session to end: only who has pressed something hears of it', async () => {
  const call = { path: Global.CONFIGUREMODULE, policy: policies.sessionData };
  server.answer(call.path, { status_code: 500, message: 'Token has expired' });
  await callServer(call);
  expect(takeAlerts()).toEqual([]);
  await callServer({ ...call, overlay: 'show' });
  expect(takeAlerts()).toEqual(['Alert: Session Expired.']);
  expect(opened).not.toHaveBeenCalled();
});

test('the start ends a session only when it can tell the server', async () => {
  writeSession(profile, 'aina');
  requestLogoutSplash();
  await checkNotificationPermission();
  Global.INTERNET = false;
  requestLogoutSplash();
  expect([Global.TOKEN, server.to(Global.LOGOUT)]).toEqual(['T1', []]);
  Global.INTERNET = true;
  requestLogoutSplash();
  expect([Global.TOKEN, server.to(Global.LOGOUT).length, opened.mock.calls]).toEqual(['', 1, []]);
});

test('a start without a session keeps what belongs to the guest', async () => {
  const forgetsPictures = jest.spyOn(pictureCache, 'forgetAllPictures');
  Global.APPNAME = 'lumo';
  await checkNotificationPermission();
  storeData_Encrypt('APP_CURRENT', '2026-03-01');
  storeRecord('REGISTEREVENT', { data: [{ uuid: 'e1' }] });
  requestLogoutSplash();
  expect(server.to(Global.LOGOUT)).toHaveLength(1);
  expect([readData('APP_CURRENT', true), readRecord('REGISTEREVENT')]).toEqual(['2026-03-01', { data: [{ uuid: 'e1' }] }]);
  // The code of an event is one.
  expect(forgetsPictures).not.toHaveBeenCalled();
  requestLogout();
  expect(forgetsPictures).toHaveBeenCalled();
});

test('refused notifications register nothing', async () => {
  mockPush.allowed = false;
  await checkNotificationPermission();
  expect([server.sent, readData('PUSH_TOKEN')]).toEqual([[], '']);
});

test("a project's settings and common areas are kept for offline use, in silence", async () => {
  writeSession(profile, 'aina');
  server.answer(Global.GENERAL_SETTINGS, success({ category: [] })).answer(Global.GET_COMMONAREA, success({ common: 1 }));
  for (const id of ['', 0, '0']) await requestGeneralSettings(id);
  expect(server.sent).toEqual([]);

  await requestGeneralSettings(12);
  expect([readRecord('SETTINGS_12'), readData('COMMONAREA_12')]).toEqual([{ category: [] }, '']);
  Global.PROJECT_ID = 12;
  await requestGeneralSettings(12);
  expect(readRecord('COMMONAREA_12')).toEqual({ common: 1 });

  server.answer(Global.GENERAL_SETTINGS, '<html>');
  await requestGeneralSettings(12);
  server.answer(Global.GENERAL_SETTINGS, () => {
    requestLogout();
    return success({});
  });
  await requestGeneralSettings(12);
  expect([readData('SETTINGS_12'), takeAlerts()]).toEqual(['', []]);
});
