import type { StandIn } from '../server/frame';
import { expect, test } from './app';

/** Its id is no UUID: iOS takes no other. */
const call = {
  type: 'intercom',
  uuid: 'call-17',
  caller_name: 'Guard House',
  session_id: 'audio-1',
  project_id: '101',
  drawing_plan_id: '1001',
};

const told = ({ received }: StandIn) => received.find(({ path }) => path === '/intercom/rejectCall')?.fields;

test.beforeEach('the call wakes the closed app', async ({ phone }) => {
  await phone.startAtHome('resident');
  phone.close();
  phone.receive({ data: call });
  await expect.poll(() => phone.callScreen.call?.caller).toBe('Guard House');
});

test('a call opens in the app once it is answered, and ends wherever it is ended', async ({ phone, server }) => {
  phone.callScreen.answer();
  // iOS opens the app of an answered call by itself.
  if (phone.system === 'ios') await phone.start();
  await phone.sees('IntercomAnswerScreen');
  const [key, session] = await phone.called('OpentokReactNative.initSession');
  expect([key, session]).toEqual(['4700', 'audio-1']);
  expect(await phone.called('CallAudio.begin')).toEqual([true]);
  // Whoever locks the phone is still heard.
  if (phone.system === 'android')
    expect(await phone.called('RNBackgroundActions.start')).toMatchObject([
      { foregroundServiceType: ['phoneCall', 'microphone'] },
    ]);
  await phone.press('End Call');
  await phone.called('OpentokReactNative.disconnect');
  if (phone.system === 'android') await phone.called('RNBackgroundActions.stop');
  await phone.sees('HomeScreen');
  expect(phone.callScreen.call).toBeUndefined();
  expect(server.received.filter(({ path }) => /cancelCall|rejectCall/.test(path))).toHaveLength(1);
});

test('whoever answers on a locked iPhone is heard, though the app never comes to the front', async ({ phone }) => {
  test.skip(phone.system === 'android', 'Android brings the app in front of its lock');
  phone.callScreen.answer();
  await phone.called('OpentokReactNative.initSession');
  expect(await phone.called('CallAudio.begin')).toEqual([true]);
  expect(phone.state).toBe('background');
});

test('whoever answers a second call leaves the first one, and has the sound', async ({ phone }) => {
  phone.callScreen.answer();
  if (phone.system === 'ios') await phone.start();
  await phone.called('OpentokReactNative.initSession');
  phone.receive({ data: { ...call, uuid: 'call-18', session_id: 'audio-2', caller_name: 'Lobby' } });
  await expect.poll(() => phone.callScreen.call?.caller).toBe('Lobby');
  phone.callScreen.answer();
  const done = (name: string) => phone.calls.filter(({ method }) => method.startsWith(name));
  await expect.poll(() => done('OpentokReactNative.initSession').map(({ values }) => values[1])).toEqual(['audio-1', 'audio-2']);
  expect(done('CallAudio.').map(({ method }) => method)).toEqual(['CallAudio.begin', 'CallAudio.end', 'CallAudio.begin']);
});

test('whoever calls while another call rings rings after it', async ({ phone }) => {
  test.skip(phone.system === 'ios', 'iPhones show both');
  phone.receive({ data: { ...call, uuid: 'call-18', session_id: 'audio-2', caller_name: 'Lobby' } });
  await expect.poll(() => phone.calls.filter(({ method }) => method === 'RNCallKeep.displayIncomingCall')).toHaveLength(2);
  expect(phone.callScreen.call?.caller).toBe('Guard House');
  phone.callScreen.ringOut();
  await expect.poll(() => phone.callScreen.call?.caller).toBe('Lobby');
});

test('a call to the guards has the sound without the system, and says when the microphone was refused', async ({ phone }) => {
  phone.callScreen.end();
  phone.mayRecord = false;
  await phone.start();
  await phone.shows('A-12-05');
  phone.open('IntercomListScreen');
  await phone.press('Call Guard House', 'Call');
  expect(await phone.called('CallAudio.begin')).toEqual([false]);
  await phone.shows(/^You may not hear each other/);
});

test('a call that the media service refuses says that nobody is heard', async ({ phone }) => {
  phone.callScreen.answer();
  if (phone.system === 'ios') await phone.start();
  const [fail] = (await phone.called('OpentokReactNative.onSessionError')) as [(error: object) => void];
  fail({ sessionId: 'audio-1', code: '1004', message: 'The token is invalid' });
  await phone.shows(/^You may not hear each other/);
});

test('a declined call is told to the server at once and once, one that rang out is not', async ({ phone, server }) => {
  const path = '/intercom/rejectCall';
  phone.callScreen.ringOut();
  phone.receive({ data: { ...call, uuid: 'call-18', session_id: 'audio-2', caller_name: 'Lobby' } });
  await expect.poll(() => phone.callScreen.call?.caller).toBe('Lobby');
  server.faults.push({ path, kind: 'code', code: 502, message: 'Bad gateway' });
  phone.callScreen.end();
  await expect.poll(() => told(server)).toMatchObject({ project_id: '101', session_id: 'audio-2' });
  // Whoever opens the app later reads nothing of its failure.
  await phone.start();
  await phone.shows('A-12-05');
  expect(phone.find('Bad gateway')).toBeUndefined();
  expect(server.received.filter((each) => each.path === path)).toHaveLength(1);
});

test('a caller who gives up ends the ringing for good', async ({ phone }) => {
  phone.receive({ data: { ...call, type: 'intercom_missed_call' } });
  await expect.poll(() => phone.callScreen.call).toBeUndefined();
  // Messages don't always come in their order, and the notification of the call stays until it is tapped.
  phone.receive({ data: call });
  phone.close();
  await phone.tap({ data: { ...call, intercom_id: '5' } });
  await phone.sees('HomeScreen');
  await phone.shows('A-12-05');
  expect(phone.callScreen.call).toBeUndefined();
});

test('a caller who gives up at once rings nowhere, and in the instant of the answer has nobody wait', async ({
  phone,
  server,
}) => {
  phone.callScreen.end();
  const next = { ...call, uuid: 'call-18', session_id: 'audio-2' };
  phone.receive({ data: next });
  phone.receive({ data: { ...next, type: 'intercom_missed_call' } });
  const ended = () => phone.calls.filter(({ method }) => method === 'RNCallKeep.endCall').length;
  await expect.poll(ended).toBeGreaterThan(0);
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(phone.callScreen.call).toBeUndefined();

  await phone.start();
  await phone.shows('A-12-05');
  const last = { ...call, uuid: 'call-19', session_id: 'audio-3' };
  phone.receive({ data: last });
  await expect.poll(() => phone.callScreen.call).toBeDefined();
  phone.callScreen.answer();
  phone.receive({ data: { ...last, type: 'intercom_end_call' } });
  await expect.poll(ended).toBeGreaterThan(1);
  await phone.sees('HomeScreen');
  expect(server.received.some(({ path }) => path === '/intercom/answerCall')).toBe(false);
  // What has the sound for nothing would keep it from the next call, and the screen off at the ear.
  const sounds = () => phone.calls.filter(({ method }) => method.startsWith('CallAudio.')).map(({ method }) => method);
  await expect.poll(() => sounds().at(-1)).not.toBe('CallAudio.begin');
});

test('nothing comes between two who talk', async ({ phone, server }) => {
  phone.callScreen.answer();
  if (phone.system === 'ios') await phone.start();
  await phone.called('OpentokReactNative.initSession');
  server.world.maintenance = true;
  const issues = () => server.received.filter(({ path }) => path === '/owner/issue/getIssue').length;
  const before = issues();
  await phone.tap({ data: { type: 'completed', project_id: '102', plan_id: '1012' } });
  await expect.poll(issues).toBeGreaterThan(before);
  await phone.shows('Calling....');
  expect(phone.callScreen.call).toBeDefined();
  await phone.press('End Call');
  await phone.sees('MaintenanceScreen');
});

test("so is one of iOS's own push channel, also from before the app ran", async ({ phone, server }) => {
  test.skip(phone.system === 'android', 'Android has no such channel');
  phone.close();
  const uuid = '0731961B-415B-44F3-A960-DD94EF3372FC';
  phone.receiveCall({ uuid, callerName: 'Lobby', session_id: 'audio-2', property_id: '101', protocol: 'intercom' });
  phone.callScreen.end();
  await expect.poll(() => told(server)).toMatchObject({ project_id: '101', session_id: 'audio-2' });
});
