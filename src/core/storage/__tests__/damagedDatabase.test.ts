import { damage, openDatabase } from '@/testing/sqlite';
import type { QueuedIssueData } from '@/outbox/queue';

/** What outlives a restart of the app. */
const mockPhone = { openDatabase, entries: new Map<string, string>() };
jest.mock('@/platform/sqlite', () => ({ openDatabase: (name: string) => mockPhone.openDatabase(name) }));
jest.mock('@/platform/keyValueStore', () => ({
  phoneStore: {
    get: (key: string) => mockPhone.entries.get(key) ?? null,
    set: (key: string, value: string) => !!mockPhone.entries.set(key, value),
  },
}));

const pageSize = 4096;
/** Each row lies on a page of its own. */
const remark = (number: number) => `Defect ${number} ${'x'.repeat(0.6 * pageSize)}`;

function startApp() {
  type App = typeof import('@/outbox/queue') & typeof import('../../Global') & typeof import('@/testing/alerts');
  let app = {} as App;
  jest.isolateModules(() => {
    const load = (name: string) => jest.requireActual<object>(name);
    app = Object.assign({}, load('@/outbox/queue'), load('../../Global'), load('@/testing/alerts')) as App;
  });
  app.Global.USER_ID = 1;
  const lodge = (number: number) =>
    app.addIssue_Offline({ comment: remark(number), created_by: { id: 1 } } as QueuedIssueData, false);
  const left = async () => (await app.pendingRows()).map(({ data }) => Number(data.comment.split(' ')[1]));
  return { lodge, left, alerts: app.takeAlerts };
}

test('a damaged file is set aside, and what can be read of the queue waits on in a new one', async () => {
  let app = startApp();
  for (let number = 1; number <= 5; number++) expect(await app.lodge(number)).toBe('OK');
  await damage('ALV.db', (file) => {
    const place = file.indexOf(remark(3).slice(0, 20));
    file.fill(0xff, place - (place % pageSize), place);
  });
  expect(await app.left()).toEqual([1, 2, 4, 5]);
  expect(app.alerts()).toEqual([expect.stringContaining('Some of what waited to be submitted may be missing.')]);
  expect(await app.lodge(6)).toBe('OK');

  app = startApp();
  expect(await app.left()).toEqual([1, 2, 4, 5, 6]);
  expect(app.alerts()).toEqual([]);

  // The next time nothing of it can be read.
  await damage(mockPhone.entries.get('DATABASE') ?? '', (file) => file.fill(0, 0, 100));
  app = startApp();
  expect(await app.lodge(7)).toBe('OK');
  expect(await app.left()).toEqual([7]);
});
