import { openDatabase } from '@/testing/sqlite';
import { Global, resetGlobal } from '@/core/Global';
import {
  addIssue_Offline,
  editIssue_Offline,
  newQueueReference,
  pendingRows,
  RemoveOfflineIssues,
  updateServerID,
  updateServerID_Fail,
  type QueuedRow,
  type QueuedIssueData,
} from '../queue';
import { checkOfflineData } from '../queuedInLists';
import { getLocationSettings, saveLocationSettings } from '@/core/storage/locationTrees';
import { selectTable } from '@/core/storage/database';
import type { IssueRecord } from '@/core/records';
import { removeData, storeRecord } from '@/core/storage/store';

const mockOpen = jest.fn(openDatabase);
jest.mock('@/platform/sqlite', () => ({ openDatabase: (name: string) => mockOpen(name) }));

/** The queue of an app that starts anew. */
function restarted() {
  type Storage = typeof import('@/core/storage/database') & typeof import('../queue') & typeof import('../queuedInLists');
  let storage = {} as Storage;
  jest.isolateModules(() => {
    jest.requireActual<typeof import('@/core/Global')>('@/core/Global').Global.PROJECT_ID = 12;
    storage = Object.assign(
      {},
      ...['@/core/storage/database', '../queue', '../queuedInLists'].map((name) => jest.requireActual(name)),
    );
  });
  return storage;
}

const defect: QueuedIssueData = {
  plan_id: 7,
  location_id: 31,
  issue_setting_id: 5,
  position_x: 100,
  position_y: 200,
  comment: "The door's frame",
  os: 'AND',
  action: 'Add_Issue',
  ref_code: '',
  category_display: 'Doors',
  issue_status: 'Lodged',
  created_at: '05/03/2024',
};

const lodged = (): IssueRecord => ({ id: 77, reference: 'A-77', remarks: 'old', pos_x: 1, pos_y: 2, status_external: 'Lodged' });

async function lodge(changes: Partial<QueuedIssueData> = {}, photos = ['file:///a.jpg']): Promise<string> {
  const ref_code = await newQueueReference();
  expect(await addIssue_Offline({ ...defect, ...changes, ref_code }, photos.length > 0, photos)).toBe('OK');
  return ref_code;
}

const edit = (changes: Partial<QueuedIssueData> = {}, issue: string | number = 77) =>
  editIssue_Offline('', issue, { ...defect, ...changes, action: 'Edit_Issue' }, true, [
    { image_remove: [3], image_add: ['file:///new.jpg'], image_full: ['https://x/1.jpg', 'file:///new.jpg'] },
  ]);

const only = async (): Promise<QueuedRow> => {
  const [row, ...others] = await pendingRows();
  expect(others).toEqual([]);
  return row as QueuedRow;
};

/** How many rows wait, whoever queued them. */
const waiting = async () => (await selectTable('SELECT id FROM offline WHERE server_id <> 1')).length;

const signIn = (USER_ID: number, SIDEMENU_EMAIL: string) => Object.assign(Global, { USER_ID, SIDEMENU_EMAIL });

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2024, 2, 3, 14, 5, 9), doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  resetGlobal();
  Global.PROJECT_ID = 12;
  signIn(1, 'owner@example.com');
  await pendingRows();
  await (await openDatabase('ALV.db')).run('DELETE FROM offline');
});
afterEach(() => jest.useRealTimers());

test('a queued issue shows in the lists of its unit, its project and its user', async () => {
  const reference = await lodge();
  const [issue] = await checkOfflineData([], '7');
  expect(issue).toMatchObject({
    id: reference,
    reference: `${reference} (Offline)`,
    first: [{ image: 'file:///a.jpg', thumb_image: 'file:///a.jpg' }],
    remarks: "The door's frame",
    status_external: 'Lodged',
    offline_status: 'New *Offline',
  });
  expect(await checkOfflineData([], 8)).toEqual([]);
  Global.PROJECT_ID = 13;
  expect(await checkOfflineData([], 7)).toEqual([]);
  Global.PROJECT_ID = 12;
  signIn(2, 'tenant@example.com');
  expect(await checkOfflineData([], 7)).toEqual([]);
  expect(await pendingRows()).toEqual([]);
  expect(await waiting()).toBe(1);
});

test('an issue in a common area of the project shows in the lists of every unit', async () => {
  await lodge({ plan_id: 900 });
  expect(await checkOfflineData([], 7)).toEqual([]);
  storeRecord('COMMONAREA_12', { common_area_with_drill: [], common_area_without_drill: [{ id: '900' }] });
  expect(await checkOfflineData([], 7)).toHaveLength(1);
  expect(await checkOfflineData([], 8)).toHaveLength(1);
  removeData('COMMONAREA_12');
});

test('references stay apart within one second and twelve hours later', async () => {
  jest.setSystemTime(new Date(2024, 2, 4, 2, 59, 59));
  expect(await lodge()).toBe('12_20240304025959');
  jest.setSystemTime(new Date(2024, 2, 4, 14, 59, 59));
  expect([await lodge(), await newQueueReference()]).toEqual(['12_20240304030000', '12_20240304030001']);
  for (const row of await pendingRows()) expect(row.data.ref_code).toBe(row.reference);
  // What an earlier run of the app has queued counts as well.
  expect(await restarted().newQueueReference()).toBe('12_20240304030001');
});

test('what the form leaves out is refused and nothing is written', async () => {
  expect(await addIssue_Offline(defect, true, [])).toBe('FAIL:-:Image are required');
  expect(await addIssue_Offline(undefined as never, false)).toBe('FAIL:-:Field are required');
  expect(await RemoveOfflineIssues('')).toBe('FAIL:-:Field are required');
  expect(await waiting()).toBe(0);
});

test('queued edits lie over their issue, and the list stays as the server sent it', async () => {
  await edit({ comment: 'first' });
  await edit({ comment: 'second', position_x: '', position_y: 9 });
  const list = [{ id: 1 }, lodged()];
  const merged = await checkOfflineData(list, 7);
  expect(merged[1]).toMatchObject({
    id: 77,
    reference: 'A-77 (Offline) (Offline)',
    remarks: 'second',
    pos_x: 100,
    pos_y: 9,
    first: [{ image: 'https://x/1.jpg' }, { image: 'file:///new.jpg' }],
    created_at: '03/03/2024',
    status_external: 'Lodged',
    offline_status: 'New *Offline',
  });
  expect(list).toEqual([{ id: 1 }, lodged()]);
});

test('a queued edit whose issue is gone from the server shows by itself, so that it can be removed', async () => {
  await edit({ comment: 'first' });
  await edit({ comment: 'second', issue_status: undefined, created_at: undefined });
  expect(await checkOfflineData([{ id: 1 }], 8)).toHaveLength(1);
  const [, gone, ...others] = await checkOfflineData([{ id: 1 }], 7);
  expect(gone).toMatchObject({ id: 77, remarks: 'second', status_external: 'Lodged', created_at: '03/03/2024' });
  expect(others).toEqual([]);
  await RemoveOfflineIssues(gone?.id ?? '');
  expect(await pendingRows()).toEqual([]);
});

test('an edit of an issue that is still queued changes its row; once the server has it, the edit is one of its own', async () => {
  const reference = await lodge();
  expect(await edit({ comment: 'clearer', position_x: 1 }, reference)).toBe('OK');
  const row = await only();
  expect(row).toMatchObject({ action: 'Add_Issue', photos: ['https://x/1.jpg', 'file:///new.jpg'] });
  expect(row.data).toMatchObject({ comment: 'clearer', position_x: 100, issue_status: 'Lodged' });

  await updateServerID(row, 501);
  await edit({ comment: 'late' }, reference);
  expect(await only()).toMatchObject({ action: 'Edit_Issue', issue_id: 501, data: { comment: 'late' } });
});

test('each row is marked by itself: refused ones wait on, sent ones leave', async () => {
  await edit({ comment: 'mine, first' });
  await edit({ comment: 'mine, second' });
  signIn(2, 'spouse@example.com');
  await edit({ comment: 'theirs' });
  signIn(1, 'owner@example.com');
  const [first, second] = (await pendingRows()) as [QueuedRow, QueuedRow];

  await updateServerID_Fail(second);
  expect(await pendingRows()).toHaveLength(2);
  expect((await checkOfflineData([lodged()], 7))[0]?.remarks).toBe('mine, second');

  await updateServerID(first);
  expect((await only()).data.comment).toBe('mine, second');
  expect(await waiting()).toBe(2);

  expect(await RemoveOfflineIssues('77')).toBe('OK');
  expect(await waiting()).toBe(1);
  signIn(2, 'spouse@example.com');
  expect((await only()).data.comment).toBe('theirs');
});

test('rows linked to a new issue get its server id and still wait', async () => {
  const reference = await lodge();
  const added = await only();
  const db = await openDatabase('ALV.db');
  await db.run("INSERT INTO offline (link_reference, email, action, data) VALUES (?, ?, 'Add_Info', '{}')", [
    reference,
    Global.SIDEMENU_EMAIL,
  ]);
  await updateServerID(added, '501');
  expect(await only()).toMatchObject({ action: 'Add_Info', issue_id: 501 });
});

test('a changed e-mail address keeps the queue of its user', async () => {
  await lodge({ created_by: { id: 1 } });
  signIn(1, 'new@example.com');
  expect(await pendingRows()).toHaveLength(1);
});

test('one settings tree is kept for each location', async () => {
  expect(await getLocationSettings(31)).toBe('NODATA');
  expect(await saveLocationSettings('12', '7', [{ location_id: '31', data: '{"a":1}' }])).toBe('OK');
  expect(await saveLocationSettings('12', '7', [{ location_id: 31, data: '{"a":2}' }])).toBe('OK');
  expect(await getLocationSettings('31')).toMatchObject([{ location_id: 31, data: '{"a":2}' }]);
});

test('a database of an earlier version gets the new columns and keeps its rows', async () => {
  const db = await openDatabase('ALV.db');
  await db.exec('DROP TABLE offline');
  await db.exec(
    'CREATE TABLE offline (id INTEGER PRIMARY KEY AUTOINCREMENT, server_id INTEGER DEFAULT 0, email TEXT, data TEXT)',
  );
  await db.run('INSERT INTO offline (email, data) VALUES (?, ?)', ['owner@example.com', '{"comment":"kept"}']);
  const [row] = await restarted().selectTable('SELECT * FROM offline');
  expect(row).toMatchObject({ issue_id: 0, action: null, data: '{"comment":"kept"}' });
});

test('without a database nothing is lost silently, and the next use tries again', async () => {
  mockOpen.mockImplementation(() => Promise.reject(new Error('disk full')));
  const queue = restarted();
  expect(await queue.addIssue_Offline(defect, false)).toBe('FAIL:-:Databse Error');
  expect(await queue.checkOfflineData([lodged()], 7)).toEqual([lodged()]);
  await expect(queue.pendingRows()).rejects.toThrow('disk full');
  expect(await queue.selectTable('SELECT 1')).toEqual([]);
  mockOpen.mockImplementation(openDatabase);
  expect(await queue.addIssue_Offline(defect, false)).toBe('OK');
});

test('what one user queued is not another’s, though neither has an e-mail address', async () => {
  signIn(1, '');
  await lodge({ created_by: { id: 1 } });
  signIn(2, '');
  expect(await pendingRows()).toEqual([]);
  signIn(1, 'new@example.com');
  expect(await pendingRows()).toHaveLength(1);
});
