import { Global, resetGlobal } from '@/core/Global';
import * as navigation from '@/core/navigation/openRoute';
import { selectTable } from '@/core/storage/database';
import { insertRow } from '@/core/storage/insertRow';
import type { OfflineQueueRow } from '@/core/storage/tables';
import { draftForm, formSender, issueToSend } from '@/defects/issueToSend';
import { draftName, readDraft } from '@/outbox/draftStore';
import * as queue from '@/outbox/queue';
import type { QueuedImageChange, QueuedIssueData } from '@/outbox/queue';
import { entryOf, sendIssue, settleListed, type Entry } from '@/outbox/sendIssue';
import { requestLogout } from '@/core/session/logout';
import { clearStore, readData, storeData, storeRecord } from '@/core/storage/store';
import { keptData } from '@/core/unit/data';
import { openDatabase } from '@/testing/sqlite';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer, refusal, success, type Sent } from '@/testing/fakeServer';
import { callingScreen } from '@/testing/screen';
import { syncEngine } from '../syncEngine';
import earlierPhone from './earlierPhone.json';

const mockPhotos = new Set<string>();
let mockBytes = 0;
jest.mock('@/platform/photoFiles', () => ({
  findPhoto: async (path: string) => (mockPhotos.has(path) ? `found/${path}` : undefined),
  removePhoto: async (path: string) => void mockPhotos.delete(path),
}));
jest.mock('@/platform/http', () => ({
  send: (address: string, options: RequestInit) => fetch(address, options),
  appendFile: async (form: FormData, field: string, { uri, name }: { uri: string; name: string }) => {
    form.append(field, `${uri} as ${name}`);
    return mockBytes;
  },
}));

const opened = jest.spyOn(navigation, 'openRoute').mockImplementation(() => undefined);

const defect = (comment: string): QueuedIssueData => ({
  plan_id: 7,
  location_id: 31,
  issue_setting_id: 5,
  position_x: '100.5',
  position_y: '200',
  comment,
  os: 'AND',
  action: 'Add_Issue',
  ref_code: '',
});

const lodge = (comment: string, photos = ['a.jpg']) => queue.addIssue_Offline(defect(comment), true, photos);
const edit = (comment: string, issue: number, change?: QueuedImageChange) =>
  queue.editIssue_Offline('', issue, { ...defect(comment), action: 'Edit_Issue' }, !!change, change && [change]);
const addInfo = async (remarks: string, row: { issue_id?: number; link_reference?: string; image?: string }) =>
  (await openDatabase('ALV.db')).run(
    "INSERT INTO offline (action, email, issue_id, link_reference, image, data) VALUES ('Add_Info', ?, ?, ?, ?, ?)",
    [Global.SIDEMENU_EMAIL, row.issue_id ?? 0, row.link_reference ?? null, row.image ?? null, JSON.stringify({ remarks })],
  );

const states = async () =>
  ((await selectTable('SELECT server_id FROM offline ORDER BY id')) as { server_id: number }[]).map((row) => row.server_id);

let server: FakeServer;
const comments = (path: string) => server.to(path).map(({ data }) => data['data[comment]'] ?? data.comment);

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2024, 2, 5, 14, 7), doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  resetGlobal();
  clearStore();
  Object.assign(Global, { TOKEN: 'T1', OS: 'AND', USER_ID: 1, SIDEMENU_EMAIL: 'owner@example.com', PROJECT_ID: 12 });
  let lastId = 500;
  server = new FakeServer()
    .answer(Global.ADDISSUE, () => success({ issue_id: ++lastId }))
    .answer(Global.UPDATEISSUE, success())
    .answer(Global.ADDINFO, success());
  opened.mockClear();
  for (const photo of ['a.jpg', 'b.jpg', 'c.jpg']) mockPhotos.add(photo);
  await queue.pendingRows();
  await (await openDatabase('ALV.db')).run('DELETE FROM offline');
  mockBytes = 0;
});
afterEach(() => {
  jest.useRealTimers();
});

/** Uploads the queue. Gives what the user is told. */
async function submit(from?: 'IssueListScreen'): Promise<string[]> {
  let running = true;
  void syncEngine()
    .startSyncData({ from, upload: true, done: 'All sent.' })
    .finally(() => (running = false));
  while (running) await jest.advanceTimersByTimeAsync(500);
  return takeAlerts();
}

/** The same a minute later: until then a slow server may still be storing what its lists don't show. */
async function submitLater(): Promise<string[]> {
  jest.setSystemTime(Date.now() + 60_000);
  return submit();
}

const stays = (count: number) =>
  count === 1
    ? '1 item was not submitted. It stays on this phone until you submit it again.'
    : `${count} items were not submitted. They stay on this phone until you submit them again.`;
const noInternet = 'No internet connection was detected.\nPlease check your internet connectivity and try again.';
const never = () => new Promise(() => undefined);
const loseConnection = () => {
  Global.INTERNET = false;
  return new Error('Network request failed');
};
const logOutMeanwhile = () => {
  requestLogout();
  return success({ issue_id: 501 });
};

interface Outcome {
  answer: Parameters<FakeServer['answer']>[1];
  /** 0 pending, 1 sent, 2 failed. */
  state: number;
  /** The next row is sent as well. */
  goesOn: boolean;
  alerts: string[];
  opens?: string;
}
const outcomes: Record<string, Outcome> = {
  'a success with an id': { answer: success({ issue_id: 501 }), state: 1, goesOn: true, alerts: ['Success: All sent.'] },
  'a success without an id': { answer: success(), state: 1, goesOn: true, alerts: ['Success: All sent.'] },
  'a refusal': { answer: refusal('Invalid.'), state: 2, goesOn: true, alerts: [`Alert: ${stays(1)}\n\nInvalid.`] },
  'an error code': {
    answer: { status_code: 422, message: 'No such room' },
    state: 2,
    goesOn: true,
    alerts: [`Alert: ${stays(1)}\n\nNo such room`],
  },
  'a failure of the server': {
    answer: { status_code: 500, message: 'Undefined index' },
    state: 0,
    goesOn: true,
    alerts: [`Alert: ${stays(1)}`],
  },
  'no reply in time': { answer: never, state: 0, goesOn: true, alerts: [`Alert: ${stays(1)}`] },
  'an unreadable reply': { answer: '<html>Bad gateway</html>', state: 0, goesOn: true, alerts: [`Alert: ${stays(1)}`] },
  'a lost connection': {
    answer: loseConnection,
    state: 0,
    goesOn: false,
    alerts: [`Alert: ${noInternet}\n\n${stays(2)}`],
  },
  maintenance: {
    answer: { AppData: { status: 'failed', error_code: 503 } },
    state: 0,
    goesOn: false,
    alerts: [`Alert: The server is currently undergoing maintenance.\n\n${stays(2)}`],
    opens: 'MaintenanceScreen',
  },
  'an expired session': {
    answer: { status_code: 500, message: 'Token has expired' },
    state: 0,
    goesOn: false,
    alerts: ['Alert: Session Expired.'],
    opens: 'LoginScreen',
  },
  'a logout while it is sent': { answer: logOutMeanwhile, state: 1, goesOn: false, alerts: [], opens: 'LoginScreen' },
};

test.each(Object.entries(outcomes))('a row and the run after %s', async (_what, { answer, state, goesOn, alerts, opens }) => {
  await lodge('first');
  await lodge('second');
  server.answer(Global.ADDISSUE, (sent: Sent) =>
    sent.data['data[comment]'] !== 'first' ? success({ issue_id: 600 }) : typeof answer === 'function' ? answer(sent) : answer,
  );
  expect(await submit()).toEqual(alerts);
  expect(await states()).toEqual([state, goesOn ? 1 : 0]);
  expect(opened.mock.calls.map(([route]) => route)).toEqual(opens ? [opens] : []);
  expect(readData('SYNC_TIME', true)).toBe(alerts[0]?.startsWith('Success') ? '5th March 2024, 02:07 pm' : '');
});

test('three rows without an answer end the run; the next one begins with the others', async () => {
  for (const comment of ['1', '2', '3', '4']) await lodge(comment);
  server.answer(Global.ADDISSUE, never);
  expect(await submit()).toEqual([`Alert: Sorry.\nServer cannot be reached.\nPlease try again later.\n\n${stays(4)}`]);
  expect(comments(Global.ADDISSUE)).toEqual(['1', '2', '3']);
  server.answer(Global.ADDISSUE, success({ issue_id: 501 }));
  expect(await submitLater()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE).slice(3)).toEqual(['4', '1', '2', '3']);
});

test('a row of each kind carries what its form would send, with the photos that are still there', async () => {
  const fields = { plan_id: '7', location_id: '31', issue_setting_id: '5', position_x: '100.5', position_y: '200', os: 'AND' };
  const part = (record: object) => Object.fromEntries(Object.entries(record).map(([name, value]) => [`data[${name}]`, value]));
  await lodge('new', ['gone.jpg', 'a.jpg']);
  await lodge('bare', ['gone.jpg']);
  await edit('edited', 77, { image_remove: [3, 4], image_add: ['gone.jpg', 'b.jpg'], image_full: ['https://x/1.jpg', 'b.jpg'] });
  await edit('no photos', 78);
  await addInfo('see photo', { issue_id: 79, image: '["gone.jpg","c.jpg"]' });
  await addInfo('in words', { issue_id: 80, image: '["gone.jpg"]' });
  expect(await submit()).toEqual(['Success: All sent.\n\nPhotos that are no longer on this phone were left out.']);

  const [added, bare] = server.to(Global.ADDISSUE).map(({ data }) => data);
  expect(added).toMatchObject(
    part({ ...fields, comment: 'new', full_response: 'false', 'image][0': 'found/a.jpg as issue.jpg' }),
  );
  expect(Object.keys(bare ?? {}).filter((name) => name.includes('image'))).toEqual([]);
  const [edited, plain] = server.to(Global.UPDATEISSUE).map(({ data }) => data);
  expect(edited).toEqual({
    ...part({ ...fields, issue_id: '77', comment: 'edited', full_response: 'false', imei: '' }),
    ...part({ 'remove][0': '3', 'remove][1': '4', 'new][0': 'found/b.jpg as issue.jpg' }),
  });
  expect(plain).toMatchObject({ issue_id: '78', comment: 'no photos', location_id: 31, full_response: 'false' });
  const [shown, told] = server.to(Global.ADDINFO).map(({ data }) => data);
  expect(shown).toMatchObject(part({ issue_id: '79', remarks: 'see photo', 'image][0': 'found/c.jpg as AddInfo.jpg' }));
  expect(told).toMatchObject({ issue_id: '80', remarks: 'in words', os: 'AND' });
  // What the server has needs no room on the phone.
  expect([...mockPhotos]).toEqual([]);
});

test('linked rows wait for the id of their issue, and edits for the earlier ones', async () => {
  await lodge('new');
  const [added] = await queue.pendingRows();
  await addInfo('more', { link_reference: added?.reference ?? '' });
  await edit('old words', 77);
  await edit('new words', 77);
  server.answer(Global.ADDISSUE, refusal()).answer(Global.UPDATEISSUE, never);
  expect(await submit()).toEqual([`Alert: ${stays(4)}`]);
  expect([await states(), server.to(Global.ADDINFO), comments(Global.UPDATEISSUE)]).toEqual([[2, 0, 0, 0], [], ['old words']]);

  server.answer(Global.ADDISSUE, success({ issue_id: 501 })).answer(Global.UPDATEISSUE, success());
  expect(await submitLater()).toEqual(['Success: All sent.']);
  expect(server.to(Global.ADDINFO)[0]?.data).toMatchObject({ issue_id: '501', remarks: 'more' });
  expect(comments(Global.UPDATEISSUE).slice(1)).toEqual(['old words', 'new words']);
});

test('what arrived without an answer is not sent again', async () => {
  const lost = new Error('Network request failed');
  // This server keeps pins in whole pixels.
  const issue = { issue_id: 5, pos_x: '101', pos_y: 200 };
  const edited = { ...issue, remarks: 'edited', first: [{ id: 9, image: 'https://x/9.jpg' }] };
  server
    .answer(
      Global.GET_ISSUES,
      success([
        { ...issue, id: 501, remarks: 'arrived' },
        { ...edited, id: 77 },
        { ...edited, id: 78 },
      ]),
    )
    .answer(Global.ADDISSUE, ({ data }) => (data['data[comment]'] === 'answered' ? success({ issue_id: 502 }) : lost))
    .answer(Global.UPDATEISSUE, lost);
  for (const comment of ['arrived', 'missing', 'answered']) await lodge(comment);
  await edit('edited', 77, { image_remove: [], image_add: ['b.jpg'], image_full: ['b.jpg'] });
  // The server still has the photo that this one takes away.
  await edit('edited', 78, { image_remove: [9], image_add: ['b.jpg'], image_full: ['b.jpg'] });
  expect(await submit()).toEqual([`Alert: ${stays(2)}`]);
  expect(await states()).toEqual([1, 0, 1, 1, 0]);
  // Another row still needs it.
  expect(mockPhotos).toContain('b.jpg');

  server.answer(Global.ADDISSUE, success({ issue_id: 503 })).answer(Global.UPDATEISSUE, success());
  expect(await submitLater()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE)).toEqual(['arrived', 'missing', 'answered', 'missing']);
  expect(server.to(Global.UPDATEISSUE).map(({ data }) => data['data[issue_id]'])).toEqual(['77', '78', '78']);
  expect(await selectTable('SELECT issue_id FROM offline')).toEqual([501, 503, 502, 77, 78].map((issue_id) => ({ issue_id })));
});

test('what may have arrived waits while the server can not be asked, but not for ever', async () => {
  const failure = { status_code: 500, message: 'Out of order' };
  server.answer(Global.GET_ISSUES, failure).answer(Global.ADDISSUE, failure);
  await lodge('first');
  // Within the first minute nothing is believed to be missing, so these looks don't count.
  for (let run = 0; run < 3; run++) expect(await submit()).toEqual([`Alert: ${stays(1)}`]);
  server.answer(Global.ADDISSUE, success({ issue_id: 501 }));
  for (const answer of [failure, success({ message: 'No list' }), '<html>Bad gateway</html>']) {
    server.answer(Global.GET_ISSUES, answer);
    expect(await submitLater()).toEqual([`Alert: ${stays(1)}`]);
  }
  expect(comments(Global.ADDISSUE)).toEqual(['first']);
  expect(await submit()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE)).toEqual(['first', 'first']);
});

/** A form that is submitted again and again. */
function openForm(photos: string[]) {
  const issue: Entry['issue'] = { action: 'Add_Issue', project_id: 12, issue_id: 0, data: defect('first'), photos };
  const entry: Entry = { issue, note: (sent) => void (entry.unanswered = sent), taken: jest.fn() };
  const press = async () => (await sendIssue(entry, formSender(callingScreen(true), false, false))).fate;
  return { entry, press };
}

test('a form waits no longer than three such looks, and its next try waits for no minute', async () => {
  const failure = { status_code: 500, message: 'Out of order' };
  server.answer(Global.GET_ISSUES, failure).answer(Global.ADDISSUE, failure);
  const { press } = openForm([]);
  const fates: string[] = [];
  for (let time = 0; time < 5; time++) fates.push(await press());
  server.answer(Global.GET_ISSUES, refusal('No issues')).answer(Global.ADDISSUE, success({ issue_id: 501 }));
  fates.push(await press());
  expect(fates).toEqual(['unanswered', 'waits', 'waits', 'waits', 'unanswered', 'taken']);
});

test('where the phone has had a list of the unit, a refused one isn’t empty', async () => {
  storeRecord('ISSUES_7', []);
  server.answer(Global.GET_ISSUES, refusal('Too many requests')).answer(Global.ADDISSUE, new Error('Lost'));
  await lodge('first');
  for (let time = 0; time < 2; time++) expect(await submitLater()).toEqual([expect.stringContaining(stays(1))]);
  expect(comments(Global.ADDISSUE)).toEqual(['first']);
});

/** What the server makes of the defect that `lodge` queues. */
const stored = (id: number, remarks: string, photos = [`https://x/${id}.jpg`]) => ({
  id,
  remarks,
  issue_id: 5,
  pos_x: 100.5,
  pos_y: 200,
  first: photos.map((image) => ({ id: image, image })),
});

test('the photo of an earlier try is not taken for that of the last one', async () => {
  server.answer(Global.GET_ISSUES, new Error('Lost')).answer(Global.ADDISSUE, new Error('Lost'));
  const { entry, press } = openForm(['a.jpg']);
  for (let time = 0; time < 4; time++) await press();
  entry.issue = { ...entry.issue, photos: ['b.jpg'] };
  await press();
  server.answer(Global.GET_ISSUES, success([stored(501, 'first')]));
  expect(await press()).toBe('taken');
  expect(server.to(Global.UPDATEISSUE)[0]?.data).toMatchObject({
    'data[remove][0]': 'https://x/501.jpg',
    'data[image][0]': 'found/b.jpg as issue.jpg',
  });
});

test('the photo of an earlier try gives way to the new one, also when the edit that says so was lost', async () => {
  const lost = new Error('Lost');
  server.answer(Global.GET_ISSUES, lost).answer(Global.ADDISSUE, lost).answer(Global.UPDATEISSUE, lost);
  const { entry, press } = openForm(['a.jpg']);
  for (let time = 0; time < 4; time++) await press();
  entry.issue = { ...entry.issue, data: defect('second'), photos: ['b.jpg'] };
  await press();
  server.answer(Global.GET_ISSUES, success([stored(501, 'first')]));
  for (let time = 0; time < 2; time++) expect(await press()).toBe('unanswered');
  const removed = server.to(Global.UPDATEISSUE).map(({ data }) => data['data[remove][0]']);
  expect(removed).toEqual(['https://x/501.jpg', 'https://x/501.jpg']);
});

test('of two defects of one kind on one spot, both arrive', async () => {
  // The form has lodged a third one.
  await queue.noteLodged(500);
  await lodge('');
  await lodge('');
  const issues = [stored(500, ''), stored(501, '')];
  server
    .answer(Global.GET_ISSUES, () => success(issues))
    .answer(Global.ADDISSUE, () => (server.to(Global.ADDISSUE).length === 1 ? success({ issue_id: 501 }) : new Error('Lost')));
  expect(await submit()).toEqual([`Alert: ${stays(1)}`]);
  server.answer(Global.ADDISSUE, () => success({ issue_id: 502 }));
  expect(await submitLater()).toEqual(['Success: All sent.']);
  expect(server.to(Global.ADDISSUE)).toHaveLength(3);
});

test('what was changed after it had arrived without an answer goes out as an edit, with its photos, until that has arrived', async () => {
  await lodge('two\nlines', ['a.jpg', 'b.jpg']);
  server.answer(Global.GET_ISSUES, new Error('Lost')).answer(Global.ADDISSUE, new Error('Lost'));
  expect(await submit()).toEqual([`Alert: ${stays(1)}`]);
  const [row] = await queue.pendingRows();
  await queue.editIssue_Offline('', row?.reference ?? '', defect('clearer'), true, ['a.jpg', 'c.jpg']);

  server.answer(Global.GET_ISSUES, success([stored(501, 'two\r\nlines')])).answer(Global.UPDATEISSUE, new Error('Lost'));
  expect(await submit()).toEqual([`Alert: ${stays(1)}`]);
  // The edit hasn't arrived: the photo there is still the one of the first try.
  expect(await submitLater()).toEqual([`Alert: ${stays(1)}`]);
  const [edited, again] = server.to(Global.UPDATEISSUE).map(({ data }) => data);
  expect(again).toEqual(edited);
  expect(edited).toMatchObject({
    'data[issue_id]': '501',
    'data[comment]': 'clearer',
    'data[remove][0]': 'https://x/501.jpg',
    'data[new][0]': 'found/a.jpg as issue.jpg',
    'data[new][1]': 'found/c.jpg as issue.jpg',
  });
  server.answer(Global.GET_ISSUES, success([stored(501, 'clearer', ['https://x/1.jpg', 'https://x/2.jpg'])]));
  expect(await submit()).toEqual(['Success: All sent.']);
  expect([server.to(Global.UPDATEISSUE).length, comments(Global.ADDISSUE)]).toEqual([2, ['two\nlines']]);
});

test('what a list has shown once is not lodged anew when the server can not be asked any more', async () => {
  server
    .answer(Global.ADDISSUE, new Error('Lost'))
    .answer(Global.UPDATEISSUE, new Error('Lost'))
    .answer(Global.GET_ISSUES, success([]));
  await lodge('first');
  await submit();
  const [row] = await queue.pendingRows();
  await queue.editIssue_Offline('', row?.reference ?? '', defect('changed'), true, ['a.jpg']);
  server.answer(Global.GET_ISSUES, success([stored(501, 'first')]));
  await submit();
  server.answer(Global.GET_ISSUES, new Error('Lost')).answer(Global.UPDATEISSUE, success());
  for (let run = 0; run < 4; run++) await submitLater();
  expect([comments(Global.ADDISSUE), comments(Global.UPDATEISSUE)]).toEqual([['first'], ['changed', 'changed']]);
});

test('a list that shows an issue just as it goes out again makes no second one of it', async () => {
  server.answer(Global.ADDISSUE, new Error('Lost')).answer(Global.GET_ISSUES, success([]));
  await lodge('first');
  await submit();
  const [row] = await queue.pendingRows();
  await queue.editIssue_Offline('', row?.reference ?? '', defect('changed'), true, ['a.jpg']);
  const [goingOut] = await queue.pendingRows();
  await settleListed([stored(501, 'first')], 7);
  server.answer(Global.GET_ISSUES, success([stored(501, 'first')]));
  await sendIssue(entryOf(goingOut!), formSender(callingScreen(), false, false));
  expect([comments(Global.ADDISSUE), comments(Global.UPDATEISSUE)]).toEqual([['first'], ['changed']]);
});

test('that a unit had no issues counts no more once the first goes out, though the app may be closed over it', async () => {
  storeRecord('ISSUES_7', []);
  server.answer(Global.ADDISSUE, refusal('No'));
  await lodge('first');
  await submit();
  expect(keptData('issues', 7)).toEqual([]);

  const answer = jest.fn(() => success({ issue_id: 501, kept: keptData('issues', 7) }));
  server.answer(Global.ADDISSUE, answer);
  await submit();
  expect(answer).toHaveReturnedWith(success({ issue_id: 501 }));
});

test('what a slow server stores later than its list tells is not sent again', async () => {
  const issues: object[] = [];
  server.answer(Global.GET_ISSUES, () => success(issues)).answer(Global.ADDISSUE, new Error('Lost'));
  await lodge('first');
  expect([await submit(), await submit()]).toEqual([[`Alert: ${stays(1)}`], [`Alert: ${stays(1)}`]]);
  issues.push(stored(501, 'first'));
  expect(await submit()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE)).toEqual(['first']);

  // It takes even longer, and the owner has changed the defect meanwhile.
  await lodge('second', ['b.jpg']);
  await submit();
  const [row] = await queue.pendingRows();
  await queue.editIssue_Offline('', row?.reference ?? '', defect('second, changed'), true, ['b.jpg']);
  expect(await submitLater()).toEqual([`Alert: ${stays(1)}`]);
  issues.push(stored(502, 'second'));
  expect(await submitLater()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE)).toEqual(['first', 'second', 'second, changed']);
  expect(server.to(Global.UPDATEISSUE).map(({ data }) => [data['data[issue_id]'], data['data[comment]']])).toEqual([
    ['502', 'second, changed'],
  ]);
});

test('what a server stores only after the phone has given it up is not sent again, however long its photos took', async () => {
  mockBytes = 1_000_000;
  const issues: object[] = [];
  server.answer(Global.GET_ISSUES, () => success([...issues])).answer(Global.ADDISSUE, never);
  await lodge('first');
  expect(await submit()).toEqual([`Alert: ${stays(1)}`]);
  issues.push(stored(501, 'first'));
  expect(await submit()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE)).toEqual(['first']);
});

test('a list that was asked for too early does not tell that something is missing', async () => {
  const issues: object[] = [];
  server.answer(Global.GET_ISSUES, () => success([...issues])).answer(Global.ADDISSUE, new Error('Lost'));
  await lodge('yesterday, 1');
  await lodge('yesterday, 2');
  await submit();
  jest.setSystemTime(Date.now() + 24 * 60 * 60_000);
  await lodge('today');
  server.answer(Global.ADDISSUE, async ({ data }) => {
    const comment = data['data[comment]'] as string;
    await new Promise((resolve) => setTimeout(resolve, comment === 'today' ? 55_000 : 30_000));
    return success({ issue_id: issues.push(stored(600 + issues.length, comment)) + 599 });
  });
  expect(await submit()).toEqual(['Success: All sent.']);
  expect(comments(Global.ADDISSUE).slice(2)).toEqual(['today', 'yesterday, 1', 'yesterday, 2']);
});

const adds = (photos: string[]) => [...photos, 'theirs'];
const removes = (photos: string[]) => photos.filter((photo) => photo !== 'old');
test.each([
  { what: 'a joint owner had added one', before: adds, fates: ['lost'], there: ['old', 'theirs', 'a.jpg'] },
  { what: 'a joint owner adds one then', after: adds, fates: ['arrived'], there: ['old', 'a.jpg', 'theirs'] },
  { what: 'a joint owner removes one then', after: removes, fates: ['arrived'], there: ['a.jpg'] },
  { what: 'the edit before it has brought one', fates: ['answered', 'lost'], there: ['old', 'a.jpg', 'b.jpg'] },
])('a photo without an answer is neither lost nor doubled when $what', async ({ before, after, fates, there }) => {
  let photos = ['old'];
  const issues = () => [stored(77, 'words', photos)];
  if (before) photos = before(photos);
  storeRecord('ISSUES_7', issues());
  server
    .answer(Global.GET_ISSUES, () => success(issues()))
    .answer(Global.UPDATEISSUE, ({ data }) => {
      const fate = fates[server.to(Global.UPDATEISSUE).length - 1] ?? 'answered';
      if (fate !== 'lost') photos = [...photos, /\w\.jpg/.exec(String(data['data[new][0]']))![0]];
      if (fate === 'answered') return success();
      if (after) photos = after(photos);
      return new Error('Lost');
    });
  for (const photo of ['a.jpg', 'b.jpg'].slice(0, fates.length))
    await edit('words', 77, { image_remove: [], image_add: [photo], image_full: ['old', photo], image_keep: ['old'] });
  await submit();
  await submitLater();
  expect([photos, await states()]).toEqual([there, fates.map(() => 1)]);
});

test('an edit that the server refuses gives way to the next one, which takes its photos along', async () => {
  const change = (photo: string) => ({ image_remove: [], image_add: [photo], image_full: ['https://x/9.jpg', photo] });
  await edit('old words', 77, change('b.jpg'));
  await addInfo('more', { issue_id: 77 });
  server.answer(Global.UPDATEISSUE, refusal('Not now'));
  expect(await submit()).toEqual([`Alert: ${stays(1)}\n\nNot now`]);
  await edit('new words', 77, change('c.jpg'));
  server.answer(Global.UPDATEISSUE, success());
  expect(await submit()).toEqual(['Success: All sent.']);
  expect(server.to(Global.UPDATEISSUE)[1]?.data).toMatchObject({
    'data[comment]': 'new words',
    'data[new][0]': 'found/c.jpg as issue.jpg',
    'data[new][1]': 'found/b.jpg as issue.jpg',
  });
  await submit();
  expect(server.to(Global.UPDATEISSUE)).toHaveLength(2);
});

test('all that an earlier version of the app has left on the phone goes out', async () => {
  const db = await openDatabase('ALV.db');
  await db.exec(`DROP TABLE offline; ${earlierPhone.table}`);
  for (const row of earlierPhone.rows) await insertRow(db, row as Partial<OfflineQueueRow>);
  for (const [key, value] of Object.entries(earlierPhone.store)) storeData(key, value);
  for (const photo of [1, 2, 3, 4, 5, 6]) mockPhotos.add(`file:///data/LUMO/${photo}.jpg`);
  server.answer(Global.GET_ISSUES, success([]));
  // Nobody knows when the unanswered one went out.
  expect(await submit()).toEqual([`Alert: ${stays(1)}`]);
  expect(await submitLater()).toEqual(['Success: All sent.']);
  expect([comments(Global.ADDISSUE), comments(Global.UPDATEISSUE)]).toEqual([['waiting', 'refused', 'unanswered'], ['edit']]);
  expect(server.to(Global.ADDINFO)[0]?.data).toMatchObject({ 'data[issue_id]': '501', 'data[remarks]': 'information' });

  const draft = readDraft(draftName(7))!;
  const entry = { issue: issueToSend(draftForm(draft)), unanswered: draft.unanswered, note: jest.fn(), taken: jest.fn() };
  await sendIssue(entry, formSender(callingScreen(), false, false));
  expect(entry.taken).toHaveBeenCalledWith(504, false);
  expect(server.to(Global.ADDISSUE).at(-1)?.data).toMatchObject({
    'data[plan_id]': '7',
    'data[comment]': 'draft',
    'data[image][0]': 'found/file:///data/LUMO/6.jpg as issue.jpg',
  });
});

test('a defect of a common area is looked for in the lists of all the units there', async () => {
  storeRecord('PROJECT_LIST', [
    { id: '12', unit: [{ id: 7 }, { id: 8 }] },
    { id: 13, unit: [{ id: 9 }] },
  ]);
  Object.assign(Global, { PROJECT_ID: 13, UNIT_ID: 9 });
  await queue.addIssue_Offline({ ...defect('The swing'), plan_id: 900 }, true, ['a.jpg']);
  await (await openDatabase('ALV.db')).run('UPDATE offline SET project_id = 12');
  const issuesOf = ({ data }: Sent) => success(data.drawing_plan_id === 8 ? [stored(501, 'The swing')] : []);
  server.answer(Global.ADDISSUE, new Error('Lost')).answer(Global.GET_ISSUES, issuesOf);
  expect(await submit()).toEqual(['Success: All sent.']);
});

test('a row that never left is as it was; a clock that is set back holds nothing up', async () => {
  await lodge('first');
  await lodge('second');
  server.answer(Global.ADDISSUE, () => {
    jest.setSystemTime(new Date(2020, 0, 1));
    setTimeout(() => (Global.INTERNET = false), 100);
    return success({ issue_id: 501 });
  });
  expect(await submit()).toEqual([`Alert: ${noInternet}\n\n${stays(1)}`]);
  expect(await queue.pendingRows()).toMatchObject([{ data: { comment: 'second' }, unanswered: undefined }]);
});

test('of a row that was taken nothing stays but what tells it from others', async () => {
  await lodge('first');
  await submit();
  const [row] = (await selectTable('SELECT * FROM offline')) as object[];
  expect(row).toMatchObject({ issue_id: 501, reference: expect.stringMatching(/^12_/), data: '{}', image: null, email: null });
});

test('a queue that fails ends the run before the server has what could not be marked', async () => {
  const failing = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  await lodge('first');
  jest.spyOn(queue, 'noteSent').mockResolvedValueOnce('FAIL:-:"database or disk is full"');
  expect(await submit()).toEqual([
    `Alert: The storage of this phone is full. Please free some space and try again.\n\n${stays(1)}`,
  ]);
  jest.spyOn(queue, 'pendingRows').mockRejectedValueOnce(new Error('disk full'));
  expect(await submit()).toEqual([`Alert: Database Error!\n\n${stays(1)}`]);
  expect([server.sent, readData('SYNC_TIME', true), failing.mock.calls.length]).toEqual([[], '', 2]);
  failing.mockRestore();
});

test('there is one run at a time; it shows its progress, and ends without a word when it is stopped', async () => {
  for (const comment of ['1', '2', '3']) await lodge(comment);
  const seen: string[] = [];
  const unwatch = syncEngine().watch((state) => {
    const step = /\d of \d/.exec(state.loadingMessageStep)?.[0] ?? 'idle';
    const line = `${step} ${state.intLoadingCurrentCount}/${state.intLoadingTotalCount} ${Math.round(state.intLoadingCountPercent)}%`;
    if (seen[seen.length - 1] !== line) seen.push(line);
  });
  server.answer(Global.ADDISSUE, () => {
    if (server.sent.length === 2) syncEngine().leave('IssueListScreen');
    return success({ issue_id: 501 });
  });
  void syncEngine().startSyncData({ from: 'IssueListScreen', upload: true, done: 'Another run.' });
  expect(await submit('IssueListScreen')).toEqual([]);
  unwatch();
  expect(seen).toEqual(['1 of 8 0/0 0%', '1 of 8 0/3 0%', '1 of 8 1/3 33%', '1 of 8 2/3 67%', 'idle 0/0 0%']);
  expect(await states()).toEqual([1, 1, 0]);

  // Whoever has left a run and asks for the next one at once gets it.
  void syncEngine().startSyncData({ from: 'IssueListScreen', upload: true, done: 'Another run.' });
  syncEngine().leave('IssueListScreen');
  expect(await submit()).toEqual(['Success: All sent.']);
  expect(await states()).toEqual([1, 1, 1]);
});

test('a run shows in the screen that ordered it; what another one orders meanwhile comes after it', async () => {
  await lodge('1');
  void syncEngine().startSyncData({ from: 'SyncScreen', upload: true, done: 'The hub is done.' });
  const shows = () => (['SyncScreen', 'IssueListScreen', 'SyncProjectScreen'] as const).filter(syncEngine().isFor);
  expect(shows()).toEqual(['SyncScreen']);
  const submitted = submit('IssueListScreen');
  expect(shows()).toEqual(['SyncScreen', 'IssueListScreen']);
  expect(await submitted).toEqual(['Success: The hub is done.', 'Success: All sent.']);
});
