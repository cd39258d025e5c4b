import { Global, resetGlobal } from '@/core/Global';
import * as navigation from '@/core/navigation/openRoute';
import { getLocationSettings } from '@/core/storage/locationTrees';
import { clearStore, readData, readList, readRecord, storeRecord } from '@/core/storage/store';
import { keyValueStore } from '@/platform/keyValueStore';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer, refusal, success } from '@/testing/fakeServer';
import { syncEngine } from '../syncEngine';

const mockPictures = new Map<string, number>();
jest.mock('@/platform/pictureCache', () => ({
  cachePicture: async (url: string) => {
    if (url.includes('broken')) throw new Error('Not there');
    mockPictures.set(url, (mockPictures.get(url) ?? 0) + 1);
  },
  forgetPicture: async (url: string) => void mockPictures.delete(url),
  forgetAllPictures: async () => mockPictures.clear(),
}));

jest.spyOn(navigation, 'openRoute').mockImplementation(() => undefined);

const units = [
  { project_id: 12, plan_id: 7, name: 'A-7' },
  { project_id: '12', plan_id: '8', name: 'A-8' },
  { project_id: 13, plan_id: 9, name: 'B-9' },
];
const links = (...names: string[]) => names.map((name) => ({ link: `https://x/${name}.jpg` }));

let server: FakeServer;

// Opening the database takes real time.
beforeAll(() => getLocationSettings(0));
beforeEach(() => {
  jest.useFakeTimers({ now: new Date(2024, 2, 5, 14, 7), doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  resetGlobal();
  clearStore();
  mockPictures.clear();
  Object.assign(Global, { TOKEN: 'T1', OS: 'AND' });
  const days = ['31/01/2024', '01/02/2024'].map((created_at, id) => ({ id, created_at, status_external: 'Rejected' }));
  const matrix = { defect_matrix: [{ location_id: [31, 32], category: [{ cat_id: 1 }] }, { category: [] }], not_me: 'x' };
  server = new FakeServer()
    .answer(Global.GET_ISSUES, success(days))
    .answer(Global.DASHBOARD_INFO, success({ pa_count: 2 }))
    .answer(Global.GET_LOCATION_BY_UNIT, ({ data }) => success(data.drawing_plan_id === 9 ? [] : [{ width: 100 }, {}]))
    .answer(Global.GENERAL_SETTINGS, success({ category: [] }))
    .answer(Global.GET_COMMONAREA, success({ common_area_with_drill: [] }))
    .answer(Global.LOCATION_SETTINGS_BYUNIT, success(matrix))
    .answer(
      Global.SYNC_DATA_OFFLINE,
      success({ file_image: { plan_image: links('plan', 'broken'), issue_image: links('plan', 'one') } }),
    );
});
afterEach(() => jest.useRealTimers());

/** Downloads the units. Gives what the user is told. */
async function download(chosen = units): Promise<string[]> {
  let running = true;
  void syncEngine()
    .startSyncData({ upload: false, units: chosen, done: 'Data sync completed.' })
    .finally(() => (running = false));
  while (running) await jest.advanceTimersByTimeAsync(500);
  return takeAlerts();
}

test('each unit and each project is asked for once, and kept for work without a connection', async () => {
  const steps = new Set<string | undefined>();
  const unwatch = syncEngine().watch(({ loadingMessageStep: text }) => steps.add(/\d of \d/.exec(text)?.[0]));
  expect(await download()).toEqual(['Success: Data sync completed.\n\n1 photo could not be downloaded.']);
  unwatch();
  expect([...steps]).toEqual(['2 of 5', '3 of 8', '4 of 8', '5 of 8', '6 of 8', '7 of 8', '8 of 8', undefined]);
  expect(server.to(Global.GET_ISSUES).map(({ data }) => data.drawing_plan_id)).toEqual([7, '8', 9]);
  expect(server.to(Global.GENERAL_SETTINGS).map(({ data }) => data.project_id)).toEqual([12, 13]);
  expect(server.to(Global.LOCATION_SETTINGS_BYUNIT).map(({ data }) => data.drawing_plan_id)).toEqual([[7, '8'], [9]]);
  expect(server.to(Global.SYNC_DATA_OFFLINE)[0]?.data).toEqual([
    { project_id: 12, plan_id: [7, '8'] },
    { project_id: 13, plan_id: [9] },
  ]);

  expect(readList<{ id: number }>('ISSUES_8')?.map(({ id }) => id)).toEqual([1, 0]);
  expect([readRecord('DASHBOARD_INFO_7'), readRecord('PLAN_UNIT_7'), readRecord('PLAN_UNIT_9')]).toEqual([
    { pa_count: 2 },
    { width: 100 },
    {},
  ]);
  expect([readRecord('SETTINGS_13'), readRecord('COMMONAREA_12')]).toEqual([{ category: [] }, { common_area_with_drill: [] }]);
  const [row] = (await getLocationSettings(32)) as { data: string }[];
  expect(JSON.parse(row?.data ?? '')).toMatchObject({ category: [{ cat_id: 1 }], priority: [], not_me: 'x' });
  expect([...mockPictures]).toEqual([
    ['https://x/plan.jpg', 1],
    ['https://x/one.jpg', 1],
  ]);
  expect(readData('SYNC_TIME', true)).toBe('5th March 2024, 02:07 pm');
});

test('a picture is dropped only once a new list lacks it, and no plan of the user’s own needs it', async () => {
  storeRecord('PROJECT_LIST', [{ id: 12, unit: [{ id: 77 }] }]);
  storeRecord('PLAN_UNIT_77', { image: 'https://x/plan.jpg' });
  await download();
  const kept = [...mockPictures.keys()];
  server.answer(Global.SYNC_DATA_OFFLINE, refusal('Busy'));
  expect(await download()).toEqual(['Alert: Busy']);
  server.answer(Global.SYNC_DATA_OFFLINE, refusal());
  expect(await download()).toEqual(['Alert: The server has refused this without giving a reason.']);
  server.answer(Global.SYNC_DATA_OFFLINE, success({}));
  await download();
  expect([...mockPictures.keys()]).toEqual(kept);
  server.answer(Global.SYNC_DATA_OFFLINE, success({ file_image: { issue_image: links('one', 'two') } }));
  await download();
  expect([...mockPictures.keys()]).toEqual(['https://x/plan.jpg', 'https://x/one.jpg', 'https://x/two.jpg']);
  expect(await download([])).toEqual(['Success: Data sync completed.']);
  expect([...mockPictures.keys()]).toEqual(['https://x/plan.jpg']);
});

test('units that could not be downloaded are named, and the time of the last success stays', async () => {
  await download();
  jest.setSystemTime(new Date(2024, 2, 6));
  server
    .answer(Global.DASHBOARD_INFO, ({ data }) => (data.drawing_plan_id === 9 ? new Error('Network request failed') : success()))
    .answer(Global.GET_COMMONAREA, ({ data }) => (data.project_id === 12 ? refusal('No such project') : success()));
  server.answer(Global.SYNC_DATA_OFFLINE, success({ file_image: {} }));
  expect(await download()).toEqual(['Alert: These units could not be downloaded: B-9, A-7, A-8.']);
  expect(readData('SYNC_TIME', true)).toBe('5th March 2024, 02:07 pm');
  expect(readRecord('DASHBOARD_INFO_9')).toEqual({ pa_count: 2 });
});

test('a unit whose empty lists and unset settings the server refuses is there all the same', async () => {
  server.answer(Global.GENERAL_SETTINGS, refusal('Defect matrix not found.'));
  server.answer(Global.GET_ISSUES, refusal('No record found.')).answer(Global.GET_COMMONAREA, refusal('No record found.'));
  server.answer(Global.SYNC_DATA_OFFLINE, success({ file_image: {} }));
  expect(await download()).toEqual(['Success: Data sync completed.']);
});

test('what finds no room on the phone is not there', async () => {
  const set = keyValueStore.set.bind(keyValueStore);
  const full = jest.spyOn(keyValueStore, 'set').mockImplementation((key, value) => key !== 'ISSUES_8' && set(key, value));
  const warned = jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  expect(await download()).toEqual([
    expect.stringMatching(/^Alert: These units could not be downloaded: A-8\.\n\nThe storage of this phone is full\./),
  ]);
  expect(readData('SYNC_TIME', true)).toBe('');
  full.mockRestore();
  warned.mockRestore();
});

test('a unit without the picture of its plan is not there', async () => {
  const image = 'https://x/broken-plan.jpg';
  server.answer(Global.GET_LOCATION_BY_UNIT, ({ data }) => success([data.drawing_plan_id === 9 ? {} : { image }]));
  expect(await download()).toEqual(['Alert: These units could not be downloaded: A-7, A-8.\n\n1 photo could not be downloaded.']);
  expect(readData('SYNC_TIME', true)).toBe('');
});

test('without a connection or a session the run ends at once', async () => {
  server.answer(Global.GET_LOCATION_BY_UNIT, () => {
    Global.INTERNET = false;
    return success([]);
  });
  expect(await download()).toEqual([expect.stringContaining('No internet connection')]);
  expect(server.to(Global.GET_LOCATION_BY_UNIT)).toHaveLength(1);
  Global.INTERNET = true;
  server.answer(Global.DASHBOARD_INFO, refusal('user_not_found'));
  expect(await download()).toEqual(['Alert: Session Expired.']);
  expect(server.to(Global.GET_LOCATION_BY_UNIT)).toHaveLength(1);
});
