import * as http from '@/platform/http';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer, refusal, success } from '@/testing/fakeServer';
import { callingScreen } from '@/testing/screen';
import { callServer, wasTaken, type ServerCall } from '../call';
import { policies } from '../policies';
import { Global, resetGlobal } from '../../Global';
import * as navigation from '../../navigation/openRoute';
import { writeSession } from '../../session/session';
import { settings } from '../../settings';
import { clearStore, readData } from '../../storage/store';
import { requestLogout } from '../../session/logout';

const opened = jest.spyOn(navigation, 'openRoute').mockImplementation(() => undefined);
const now = new Date(2024, 2, 5, 14, 7, 9);
const sorry = 'Sorry.\nServer cannot be reached.\nPlease try again later.';
const versions = {
  last_app_update_version_owner: '1.0.1',
  last_app_update_description_owner: '',
  last_critical_app_update_version_owner: '1.0.0',
  last_critical_app_update_description_owner: '',
};

let server: FakeServer;

beforeEach(() => {
  jest.useFakeTimers({ now, doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] });
  resetGlobal();
  clearStore();
  Object.assign(Global, { TOKEN: 'T1', OS: 'AND', IMEI: 'AND:1', LINK: 'https://server/api' });
  server = new FakeServer();
  opened.mockClear();
});
afterEach(() => {
  takeAlerts();
  jest.useRealTimers();
});

interface Expected {
  why?: string;
  alerts?: string[];
  /** What the server's error log gets: response and entity. */
  log?: [response: string, entity: string];
  opens?: string;
  /** The update versions were kept. */
  saved?: boolean;
}

const code = (status_code: number, message: string) => ({ status_code, message });
const tokenExpired = code(500, 'Token has expired');
const inMaintenance = { AppData: { status: 'failed', error_code: 503, message: 'Later' } };
const refusedWithVersions = { AppData: { status: 'failed', message: 'No', ...versions } };
const loggedOut = { why: 'expired', alerts: ['Alert: Session Expired.'], opens: 'LoginScreen' };
const { sessionData, background, signIn } = policies;

const cases: [name: string, reply: object | string, call: Partial<ServerCall>, expected: Expected][] = [
  ['success keeps the versions', success([1], versions), {}, { saved: true }],
  [
    'a code is shown and logged',
    code(404, 'Gone'),
    {},
    { why: 'failed', alerts: ['Error 404: Gone'], log: ['Gone', 'Error 404'] },
  ],
  ['a code of 503 counts as absent', { ...code(503, 'Busy'), ...success(1) }, {}, {}],
  [
    'at sign-in it does not',
    { ...code(503, 'Busy'), ...success(1) },
    { policy: signIn },
    { why: 'failed', alerts: ['Error 503: Busy'] },
  ],
  ['an expired token in core data', tokenExpired, { policy: sessionData }, loggedOut],
  [
    'an expired token elsewhere',
    tokenExpired,
    {},
    { why: 'failed', alerts: ['Error 500: Token has expired'], log: ['Token has expired', 'Error 500'] },
  ],
  ['maintenance', { ...code(503, ''), ...inMaintenance }, {}, { why: 'maintenance', opens: 'MaintenanceScreen' }],
  ['an ended session', refusal('user_not_found'), {}, loggedOut],
  [
    'an ended session without logout',
    refusal('user_not_found'),
    { rules: { userNotFound: 'alert' } },
    { ...loggedOut, opens: undefined },
  ],
  [
    'an ended session in other words',
    refusal('user_not_found'),
    { expired: 'Sesi Tamat.' },
    { ...loggedOut, alerts: ['Alert: Sesi Tamat.'] },
  ],
  ['a refusal', refusedWithVersions, {}, { why: 'refused', alerts: ['Alert: No'] }],
  [
    'a refusal that is logged, after its versions',
    refusedWithVersions,
    { rules: { versions: 'always', refusal: 'alert and log' } },
    { why: 'refused', alerts: ['Alert: No'], log: ['No', 'ERROR 505'], saved: true },
  ],
  [
    'a refusal in other words',
    refusal('no'),
    { refusalText: (text) => `${text}requestIssues` },
    { why: 'refused', alerts: ['Alert: norequestIssues'] },
  ],
  [
    'a refusal for several reasons',
    { AppData: { status: 'failed', message: ['a', 'b'] } },
    {},
    { why: 'refused', alerts: ['Alert: ["a","b"]'] },
  ],
  ['a refused list', refusal('No record found.'), { rules: { refusal: 'silent' } }, { why: 'refused' }],
  [
    'a refused list with something in its place',
    { ...refusal('No'), Data: {} },
    { lists: 'Data' },
    { why: 'refused', alerts: ['Alert: No'] },
  ],
  ['a refusal without a message', refusal(), {}, { why: 'refused' }],
  [
    'the same where somebody waits for its reason',
    refusal(),
    { rules: { empty: 'refusal' } },
    { why: 'refused', alerts: ['Alert: The server has refused this without giving a reason.'] },
  ],
  ...['', [], undefined].map((Data): (typeof cases)[number] => [
    `a success that has ${JSON.stringify(Data) ?? 'nothing'} in place of what was asked for`,
    { AppData: { status: 'success', message: 'It comes by e-mail.' }, Data },
    { rules: { empty: 'as refusal' } },
    { why: 'refused', alerts: ['Alert: It comes by e-mail.'] },
  ]),
  ['the same at sign-in', refusal(), { policy: signIn }, { why: 'refused', alerts: [`2024-03-05 14:07:09: ${sorry}`] }],
  [
    'success without data at sign-in',
    success(),
    { policy: signIn },
    { why: 'refused', alerts: [`2024-03-05 14:07:09: ${sorry}`] },
  ],
  ['the same with an empty text: a code was right, and there is no more to say', success(''), { policy: signIn }, {}],
  ['a plain success, whatever comes with it', { success: true, AppData: versions }, { plainReply: true }, {}],
  ['maintenance before a plain reply', inMaintenance, { plainReply: true }, { why: 'maintenance', opens: 'MaintenanceScreen' }],
  ['a gate before the status', refusedWithVersions, { gate: () => true }, { why: 'stopped' }],
  ['a code in the background', tokenExpired, { policy: background }, { why: 'failed' }],
  ['maintenance in the background', inMaintenance, { policy: background }, { why: 'refused' }],
  ['an ended session in the background', refusal('user_not_found'), { policy: background }, { why: 'refused' }],
  ...[undefined, null, '', [null]].map((none): (typeof cases)[number] => [
    `no list but ${JSON.stringify(none)}`,
    success(none),
    { lists: 'Data' },
    {},
  ]),
  ['no record of lists but an empty text', success(''), { lists: ['visits'] }, {}],
  ...[{}, 'none', { visits: 'soon' }].map((other): (typeof cases)[number] => [
    `a list that is ${JSON.stringify(other)}`,
    success(other),
    { lists: typeof other === 'object' && 'visits' in other ? ['visits'] : 'Data', rules: { network: 'plain' } },
    { why: 'network', alerts: [`Alert: ${sorry}`] },
  ]),
  ...['<html>', '7', 'null', '{"Data":[]}', '{"status_code":503}'].map((reply): (typeof cases)[number] => [
    `an unreadable reply: ${reply}`,
    reply,
    { rules: { network: 'plain' } },
    { why: 'network', alerts: [`Alert: ${sorry}`] },
  ]),
];

test.each(cases)('%s', async (_name, reply, call, expected) => {
  server.answer('/x', reply);
  const outcome = await callServer({ path: '/x', ...call });
  const log = server.to('/apilog/add')[0]?.data;
  const result: Expected = {
    why: outcome.ok ? undefined : outcome.why,
    alerts: takeAlerts(),
    log: log && [log.response as string, log.entity as string],
    opens: opened.mock.calls[0]?.[0],
    saved: readData('APP_UPDATE') !== '',
  };
  expect(result).toEqual({ why: undefined, alerts: [], log: undefined, opens: undefined, saved: false, ...expected });
});

/** A screen that notes when its overlay changes, among the alerts that it got until then. */
function screen() {
  const seen: string[] = [];
  return {
    ...callingScreen(),
    seen,
    showOverlay: () => {
      seen.push('overlay');
      return () => void seen.push(`ended, ${takeAlerts().length} alerts`);
    },
  };
}

test('a failed line ends in one alert with the speed, and the overlay stays until then', async () => {
  server.answer('/x', new TypeError('Network request failed'));
  const caller = screen();
  const running = callServer({
    path: '/x',
    overlay: 'show',
    screen: caller,
    fields: { unit: 1 },
    report: 'fields',
    speedNote: ' at x',
  });
  await jest.advanceTimersByTimeAsync(0);
  await running;
  expect(caller.seen).toEqual(['overlay', 'ended, 0 alerts']);
  const speed = 'Internet Speed: 11444.092 MBps at x';
  expect(takeAlerts()).toEqual([`2024-03-05 14:07:09: ${sorry}\n\n${speed}`]);
  const { path, request, response, entity } = server.to('/apilog/add')[0]?.data ?? {};
  expect({ path, response, entity }).toEqual({
    path: 'https://server/api/x',
    response: 'Network request failed',
    entity: 'ERROR 505',
  });
  expect(JSON.parse(request as string)).toMatchObject({ os: 'AND', unit: 1, bandwidth: speed });
});

test('a server that never answers is given up after 45 seconds, and its speed test after ten more', async () => {
  const never = () => new Promise(() => undefined);
  server.answer('/x', never).answer(settings.speedTestFile, never);
  const caller = screen();
  const running = callServer({ path: '/x', overlay: 'show', screen: caller });
  await jest.advanceTimersByTimeAsync(54_999);
  expect(caller.seen).toEqual(['overlay']);
  await jest.advanceTimersByTimeAsync(1);
  expect(await running).toMatchObject({ why: 'network', message: 'Timeout:45s' });
  expect(caller.seen).toEqual(['overlay', 'ended, 0 alerts']);
  expect(takeAlerts()).toEqual([`2024-03-05 14:08:04: ${sorry}`]);
});

test('a form gets more time for its files, as much as a slow line needs', async () => {
  jest.spyOn(http, 'appendFile').mockResolvedValue(15 * 1024 * 1024);
  server.answer('/x', () => new Promise((resolve) => setTimeout(() => resolve(success()), 400_000)));
  const document = { uri: 'file:///brochure.pdf', type: 'application/pdf', name: 'services.pdf' };
  const running = callServer({ path: '/x', form: 'multipart', fields: { document } });
  await jest.advanceTimersByTimeAsync(400_000);
  expect(await running).toMatchObject({ ok: true });
});

test('a page that was left tells of nothing that it has lost, but of what was pressed', async () => {
  const path = Global.GET_ISSUES;
  server.answer(path, new TypeError('Network request failed'));
  const behind = { ...callingScreen(), isInFront: () => false };
  await callServer({ path, screen: behind, policy: policies.unlogged });
  expect(takeAlerts()).toEqual([]);
  await callServer({ path, screen: behind, policy: policies.unlogged, overlay: 'show' });
  expect(takeAlerts()).toEqual([`Alert: ${sorry}`]);
});

test('a reply to an ended session changes nothing, yet tells that the server took what was sent', async () => {
  server.answer('/x', () => {
    requestLogout();
    opened.mockClear();
    return success({ issue_id: 7 }, versions);
  });
  const outcome = await callServer<{ issue_id: number }>({ path: '/x', form: 'multipart' });
  expect(outcome).toMatchObject({ ok: false, why: 'superseded', reply: { Data: { issue_id: 7 } } });
  expect(wasTaken(outcome)).toBe(true);
  expect(readData('APP_UPDATE')).toBe('');

  server.answer('/x', () => {
    writeSession({ token: 'T2' }, 'next user');
    return refusal('user_not_found');
  });
  expect(wasTaken(await callServer({ path: '/x' }))).toBe(false);
  expect(wasTaken(await callServer({ path: '/x', token: false }))).toBe(false);
  expect(opened).not.toHaveBeenCalled();
  expect([Global.TOKEN, opened.mock.calls, takeAlerts()]).toEqual(['T2', [], []]);
});

test('without a connection nothing is sent', async () => {
  Global.INTERNET = false;
  expect(await callServer({ path: '/x', policy: background })).toMatchObject({ why: 'offline' });
  expect(takeAlerts()).toEqual([]);
  await callServer({ path: '/x' });
  expect(takeAlerts()).toEqual([expect.stringContaining('Alert: No internet connection was detected.')]);
  expect(server.sent).toEqual([]);
});

test('each form of a request carries the session and the device', async () => {
  const to = (path: string) => server.to(path)[0];
  const fields = { id: 7, photos: ['a', 'b'] };
  await callServer({ path: '/json', fields, os: 'IMEI', information: false });
  await callServer({ path: '/public', fields, token: false });
  await callServer({ path: '/form', fields, form: 'multipart', information: false });
  await callServer({ path: '/list', fields: [{ project_id: 1 }] });
  expect(to('/json')).toEqual({ path: '/json', token: 'T1', data: { ...fields, os: 'AND:1', imei: 'AND:1' } });
  expect(to('/public')).toMatchObject({
    token: null,
    data: { os: 'AND', information: expect.stringContaining('IMEI=AND:1') as string },
  });
  expect(to('/form')?.data).toEqual({
    'data[os]': 'AND',
    'data[id]': '7',
    'data[photos][0]': 'a',
    'data[photos][1]': 'b',
    'data[imei]': 'AND:1',
  });
  expect(to('/list')?.data).toEqual([{ project_id: 1 }]);
});
