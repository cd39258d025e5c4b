import { endCall, onCallEvent, showIncomingCall, type CallEvent } from '@/platform/callScreen';
import { handleBackgroundMessages, onForegroundMessage, onOpenedMessage, type PushMessage } from '@/platform/push';
import { onVoip } from '@/platform/voip';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer, refusal, success } from '@/testing/fakeServer';
import { Global, resetGlobal } from '@/core/Global';
import { openRoute } from '@/core/navigation/openRoute';
import { leadTo } from '@/core/navigation/leadTo';
import type { PushPayload } from '@/core/records';
import { OpenDatabase } from '@/core/storage/database';
import { clearStore, readData, readList, readRecord, storeData_Encrypt, storeRecord } from '@/core/storage/store';
import { requestLogout } from '@/core/session/logout';
import { followCalls, noteCalls } from '@/intercom/incomingCalls';
import { followMessages, noteMessages } from '../pushMessages';

jest.mock('@/platform/push', () => ({
  askForNotifications: async () => false,
  initialMessage: async () => undefined,
  onForegroundMessage: jest.fn(() => () => undefined),
  onOpenedMessage: jest.fn(() => () => undefined),
  handleBackgroundMessages: jest.fn(),
}));
jest.mock('@/platform/callScreen', () => ({
  callId: (id: string) => id,
  prepareCallScreen: async () => undefined,
  onCallEvent: jest.fn(),
  showIncomingCall: jest.fn(),
  endCall: jest.fn(),
  bringToFront: jest.fn(),
}));
jest.mock('@/platform/voip', () => ({ onVoip: jest.fn(), completeVoipCall: jest.fn() }));
jest.mock('@/platform/appLife', () => ({ appState: () => 'active' }));
let mockOnline = true;
jest.mock('@/platform/reachability', () => ({
  readReachability: async () => mockOnline,
  onReachability: () => () => undefined,
}));
jest.mock('@/core/navigation/leadTo', () => ({ leadTo: jest.fn(async () => true) }));
jest.mock('@/core/navigation/openRoute', () => ({
  openRoute: jest.fn(),
  closeSession: jest.fn(),
  isOpen: (name: string) => name === 'HomeScreen',
  routeInFront: () => 'HomeScreen',
  emergencies: [],
  emergencyInFront: () => false,
}));

const road = { toLoginPage: jest.fn() };
const call = { type: 'intercom', uuid: 'u1', caller_name: 'Guard', session_id: 's1', drawing_plan_id: '7', project_id: '3' };

let server: FakeServer;
const asked = () => server.sent.map(({ path }) => path);

/** Hands over a message as the push service does, and waits until all is done. */
async function deliver(data: PushPayload, moment: 'foreground' | 'background' | 'opened') {
  const ways = { foreground: onForegroundMessage, background: handleBackgroundMessages, opened: onOpenedMessage };
  const handler = jest.mocked(ways[moment]).mock.lastCall![0];
  await (handler({ data: { ...data }, title: '', body: '' } satisfies PushMessage) as unknown);
  await settle();
}

const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
const callScreen = (event: CallEvent) => jest.mocked(onCallEvent).mock.lastCall![0](event);

const [old, fresh] = [
  { id: 1, created_at: '01/02/2024' },
  { id: 2, created_at: '03/02/2024' },
];

// It takes longer than a test waits.
beforeAll(OpenDatabase);
beforeEach(() => {
  jest.clearAllMocks();
  resetGlobal();
  clearStore();
  mockOnline = true;
  server = new FakeServer()
    .answer(Global.GET_ISSUES, success([old, fresh]))
    .answer(Global.GET_INFO, success({ level: '3' }))
    .answer(Global.INTERCOM_REJECTCALL, success({ status: 'rejected' }));
  Object.assign(Global, { TOKEN: 'token', OS: 'AND' });
  noteCalls();
  noteMessages();
});

test('a call rings once; what is said of it touches no other', async () => {
  const second = { ...call, uuid: 'u2', session_id: 's2' };
  for (const each of [call, call, second]) await deliver(each, 'background');
  expect(jest.mocked(showIncomingCall).mock.calls).toEqual([
    ['u1', 'Guard'],
    ['u2', 'Guard'],
  ]);
  await deliver({ ...call, type: 'intercom_missed_call' }, 'background');
  expect(endCall).toHaveBeenCalledWith('u1');
  expect(Global.INTERCOM_DETAILS).toEqual([second]);
  // The phone's call screen reports each end, whoever brought it about.
  callScreen({ kind: 'ended', uuid: 'u1' });
  await deliver({ type: 'new_issue', plan_id: '7' }, 'background');
  expect(asked()).toEqual([]);
});

test('a call that is over rings no more: neither when its message comes late nor when its notification is tapped', async () => {
  followMessages(road);
  await deliver({ ...call, type: 'intercom_missed_call' }, 'background');
  await deliver(call, 'background');
  await deliver(call, 'opened');
  expect(showIncomingCall).not.toHaveBeenCalled();
  // The same guard calls again.
  await deliver({ ...call, uuid: 'u8' }, 'background');
  expect(showIncomingCall).toHaveBeenCalledTimes(1);
});

test('whoever rings at the logout is told so before the session ends', async () => {
  storeData_Encrypt('PUSH_TOKEN', 'push');
  Global.INTERNET = true;
  await deliver(call, 'background');
  requestLogout();
  expect(endCall).toHaveBeenCalledWith('u1');
  await settle();
  expect(server.sent).toMatchObject([
    { path: Global.INTERCOM_REJECTCALL, token: 'token', data: { project_id: '3', session_id: 's1' } },
    { path: Global.LOGOUT },
  ]);
});

test('on Android the notification of a missed call leads home', async () => {
  followMessages(road);
  for (const system of ['IOS', 'AND']) {
    Global.OS = system;
    await deliver({ ...call, type: 'intercom_missed_call' }, 'opened');
    expect(leadTo).toHaveBeenCalledTimes(system === 'AND' ? 1 : 0);
  }
});

test('a call for a user who has signed out does not ring, also after a new start', async () => {
  Global.TOKEN = '';
  const late = { ...call, uuid: 'u2' };
  await deliver(late, 'background');
  expect(showIncomingCall).not.toHaveBeenCalled();
  jest.mocked(onVoip).mock.lastCall![0].call({ uuid: 'u3', session_id: 's3' });
  expect(endCall).toHaveBeenCalledWith('u3');
  expect(Global.INTERCOM_DETAILS).toEqual([]);
  storeRecord('PROFILE', { token: 'token' });
  await deliver(late, 'background');
  expect(showIncomingCall).toHaveBeenCalledWith('u2', 'Guard');
});

test('a call that was answered before the app was ready is joined then, unless it has ended', async () => {
  await deliver(call, 'background');
  callScreen({ kind: 'answered', uuid: 'u1' });
  callScreen({ kind: 'ended', uuid: 'u1' });
  await settle();
  expect(asked()).toEqual([Global.INTERCOM_REJECTCALL]);
  // iOS may tell of the answer before it tells whose call it is.
  callScreen({ kind: 'answered', uuid: 'u2' });
  const open = jest.fn();
  followCalls(open);
  expect(open).not.toHaveBeenCalled();
  jest.mocked(onVoip).mock.lastCall![0].call({ uuid: 'u2', callerName: 'Lobby', session_id: 's2', id: '7', property_id: '3' });
  expect(open).toHaveBeenCalledWith({
    uuid: 'u2',
    caller_name: 'Lobby',
    session_id: 's2',
    drawing_plan_id: '7',
    project_id: '3',
  });
});

test('a message that arrives brings the data that it is about, and moves nobody to its unit', async () => {
  followMessages(road);
  await deliver({ type: 'redo', plan_id: '7', project_id: '3' }, 'foreground');
  expect(readList('ISSUES_7')).toEqual([fresh, old]);
  await deliver({ type: 'clearance_letter', plan_id: '8' }, 'background');
  expect(readRecord('GENERAL_INFO_8')).toEqual({ level: '3' });
  await deliver({ type: 'appointment_reminder', plan_id: '7' }, 'foreground');

  server.answer(Global.GET_ISSUES, success([]));
  storeRecord('ISSUES_9', [{ id: 1 }]);
  await deliver({ type: 'completed', plan_id: '9' }, 'foreground');
  expect(readList('ISSUES_9')).toEqual([]);
  expect(asked()).toEqual([Global.GET_ISSUES, Global.GET_INFO, Global.GET_ISSUES]);
  expect(readData('PUSH_NOTIFICATION')).toBe('');
  expect(leadTo).not.toHaveBeenCalled();
});

test.each(['redo', 'appointment_reminder', 'clearance_letter'])(
  'who taps a message (%s) is led to its unit, also without a connection',
  async (type) => {
    mockOnline = false;
    followMessages(road);
    const message = { type, plan_id: '7', project_id: '3' };
    await deliver(message, 'opened');
    expect(readRecord('PUSH_NOTIFICATION')).toEqual(message);
    expect(jest.mocked(leadTo).mock.calls).toEqual([['HomeScreen']]);
    expect(asked()).toEqual([]);
  },
);

test.each([
  { what: 'a failing server', reply: { status_code: 502, message: 'Bad' }, leads: [] },
  { what: 'an ended session', reply: { status_code: 500, message: 'Token has expired' }, leads: ['login'] },
  { what: 'an unknown user', reply: refusal('user_not_found'), leads: ['login'] },
  { what: 'maintenance', reply: { AppData: { error_code: 503 } }, leads: ['MaintenanceScreen'] },
])('$what leads to $leads', async ({ reply: answer, leads }) => {
  server.answer(Global.GET_ISSUES, answer);
  followMessages(road);
  await deliver({ type: 'redo', plan_id: '7' }, 'foreground');
  expect([...road.toLoginPage.mock.calls.map(() => 'login'), ...jest.mocked(openRoute).mock.calls.flat()]).toEqual(leads);
  // Nobody is sent to the sign-in without a word.
  expect(takeAlerts()).toEqual(leads.includes('login') ? ['Alert: Session Expired.'] : []);
});

test('in maintenance nothing is fetched, and after a logout nothing happens', async () => {
  storeData_Encrypt('APP_MODE', 'MaintenanceMode');
  followMessages(road);
  await deliver({ type: 'redo', plan_id: '7' }, 'foreground');
  expect(openRoute).toHaveBeenCalledWith('MaintenanceScreen');
  Global.TOKEN = '';
  await deliver(call, 'foreground');
  expect(showIncomingCall).not.toHaveBeenCalled();
  expect(asked()).toEqual([]);
});

test('a call of the VoIP channel is noted without leaving its secrets in the store', () => {
  const { token, call: ring } = jest.mocked(onVoip).mock.lastCall![0];
  token('voip-token');
  ring({ uuid: 'u2', callerName: 'Lobby', session_id: 'secret', id: '7', property_id: '3', protocol: 'intercom' });
  expect(Global.VOIP_PUSHTOKEN).toBe('voip-token');
  expect(Global.INTERCOM_DETAILS).toMatchObject([{ caller_name: 'Lobby', drawing_plan_id: '7', project_id: '3' }]);
  expect(readData('VOIP')).toContain('u2');
  expect(readData('VOIP')).not.toMatch(/secret|voip-token/);
});
