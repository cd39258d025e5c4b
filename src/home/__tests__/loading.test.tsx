import { act, render } from '@testing-library/react-native';
import { closeDialog, currentDialog } from '@/core/dialogs';
import { Global, resetGlobal } from '@/core/Global';
import { now } from '@/core/helpers/dates';
import type { ProjectEntry } from '@/core/records';
import { clearLogin } from '@/core/session/logout';
import { clearStore, readData, readList, readRecord, storeData, storeRecord } from '@/core/storage/store';
import { HomeScreen } from '../HomeScreen';
import { clickUnitSelected } from '../unitSelection';
import { requestDashboardInfo, requestIssues } from '../unitFigures';

jest.mock('../HomeLayout', () => ({ HomeLayout: () => null }));
jest.mock('@/platform/reachability', () => ({ onReachability: () => () => undefined }));

const projects: ProjectEntry[] = [
  { id: 1, project_name: 'Empty' },
  {
    id: 2,
    project_name: 'Cendana',
    unit: [
      { id: 20, name: 'A-1' },
      { id: 21, name: 'A-2' },
    ],
  },
];

const handover = { id: 1, appointment_type: 'Handover', status: 'Active' };

/** What the server has been asked, as path and unit, in order. */
let asked: string[];
const replies: Record<string, unknown> = {
  [Global.PROJECT_LIST]: projects,
  [Global.EUSERLISTPROJECT]: projects.slice(1),
  [Global.PROFILE]: { id: 5, name: 'Aisyah' },
  [Global.DASHBOARD_INFO]: { poa_count: 2, appointment: [handover] },
  [Global.GET_ISSUES]: [{ id: 9, created_at: '01/02/2024' }],
};
const background = [Global.GENERAL_SETTINGS, Global.GET_COMMONAREA, Global.ERROR_LOG];

beforeEach(() => {
  resetGlobal();
  clearStore();
  asked = [];
  globalThis.fetch = jest.fn(async (address: string, { body }: { body: string }) => {
    const path = address.replace(Global.LINK, '').replace(/\?.*/, '');
    const unit = (JSON.parse(body) as { data: { drawing_plan_id?: number } }).data.drawing_plan_id;
    if (!background.includes(path)) asked.push(unit ? `${path} ${unit}` : path);
    return {
      status: 200,
      text: async () => JSON.stringify({ AppData: { status: 'success' }, Data: path in replies ? replies[path] : [] }),
    };
  }) as unknown as typeof fetch;
  while (currentDialog()) closeDialog(currentDialog()!.key);
});

function signIn(role = 'Owner') {
  storeData('LOGIN', 'YES');
  Object.assign(Global, { TOKEN: 'token', ROLE_USER: role });
}

/** Opens the home screen and waits until its first load has ended. */
async function openHome(online = true): Promise<HomeScreen> {
  Global.INTERNET = online;
  let screen: HomeScreen | null = null;
  const navigation = { addListener: () => () => undefined, isFocused: () => true, setParams: () => undefined };
  render(<HomeScreen ref={(it) => void (screen = it)} navigation={navigation} route={{ key: 'home', name: 'HomeScreen' }} />);
  await settle();
  return screen!;
}

const settle = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 400)));

const contents = [Global.CLIENT_ANNOUNCEMENT, Global.RETAIL, Global.BANNER, Global.REWARDSLIST];

test('a guest gets the contents and no project', async () => {
  const screen = await openHome();
  expect(asked.slice().sort()).toEqual([Global.CONFIGUREMODULE, ...contents].sort());
  expect(screen.state).toMatchObject({ bln_Loading: false, refreshing: false });
});

test.each([
  ['Owner', Global.PROJECT_LIST],
  ['Tenant', Global.EUSERLISTPROJECT],
])('the start of an %s loads the projects, then what belongs to the first unit, and nothing twice', async (role, list) => {
  signIn(role);
  const screen = await openHome();
  expect(asked.slice(0, 3)).toEqual([Global.CONFIGUREMODULE, list, Global.PROFILE]);
  const ofUnit = [Global.DASHBOARD_INFO, Global.GET_ISSUES, Global.GET_LOCATION_BY_UNIT, Global.GET_INFO].map(
    (path) => `${path} 20`,
  );
  expect(asked).toEqual(expect.arrayContaining(ofUnit));
  expect(asked.filter((path) => !contents.includes(path))).toHaveLength(7);
  expect(screen.state).toMatchObject({ strPropertyUnitName: 'A-1', intPOACount: 2, refreshing: false });
  expect(Global).toMatchObject({ PROJECT_ID: '2', PROJECT_NAME: 'Cendana', UNIT_ID: 20, MAKEAPPTH: true });
  expect(readRecord('PROFILE')).toMatchObject({ name: 'Aisyah', token: 'token' });
});

test('without a connection the start tells so once and works from what the phone keeps; so does a pick', async () => {
  signIn();
  storeRecord('PROJECT_LIST', projects);
  const screen = await openHome(false);
  expect(currentDialog()).toMatchObject({ title: 'Alert' });
  closeDialog(currentDialog()!.key);
  expect(Global.UNIT_ID).toBe(20);
  act(() => clickUnitSelected(screen, '21', '2'));
  expect(Global).toMatchObject({ UNIT_ID: 21, UNIT_NAME: 'A-2' });
  expect(screen.state.strPropertyUnitName).toBe('A-2');
  expect(currentDialog()).toBeUndefined();
  expect(asked).toEqual([]);
});

test.each([
  ['another', projects, { PROJECT_ID: '2', UNIT_ID: 20 }],
  ['none', [], { PROJECT_ID: '', UNIT_ID: '', PROJECT_MODULE: [] }],
])('a unit that the user has lost since the last start gives way: there is %s', async (_name, list, chosen) => {
  signIn();
  storeRecord('PROJECT_LIST', [{ id: 3, project_name: 'Sold', unit: [{ id: 30, name: 'B-1' }] }]);
  replies[Global.PROJECT_LIST] = list;
  await openHome();
  replies[Global.PROJECT_LIST] = projects;
  expect(Global).toMatchObject(chosen);
});

test('a reply for a unit that is no longer chosen is kept for that unit and shown nowhere', async () => {
  signIn();
  storeRecord('PROJECT_LIST', projects);
  const screen = await openHome(false);
  Global.INTERNET = true;
  const late = [requestDashboardInfo(screen), requestIssues(screen)];
  act(() => clickUnitSelected(screen, 21, 2));
  await act(() => Promise.all(late));
  expect(readRecord('DASHBOARD_INFO_20')).toMatchObject({ poa_count: 2 });
  expect(readList('ISSUES_20')).toHaveLength(1);
  expect(screen.state).toMatchObject({ strPropertyUnitId: 21, intPOACount: 0 });
});

test('until its replies are there a unit shows what the phone keeps of it, and never what it keeps of another', async () => {
  signIn();
  storeRecord('PROJECT_LIST', projects);
  storeRecord('DASHBOARD_INFO_20', { pa_count: 1, poa_count: 1, invoice_count: 1, appointment: [handover] });
  storeRecord('ISSUES_20', [
    { id: 1, created_at: now('DD/MM/YYYY') },
    { id: 2, created_at: '01/02/2024', status_external: 'Close Internal', rating: { question_submitted_date: '' } },
  ]);
  // Its issues never came: that isn't the same as none.
  storeRecord('DASHBOARD_INFO_21', { appointment: [] });
  const screen = await openHome(false);
  expect(screen.state).toMatchObject({ intAppt: 1, intIssueCount: 1, intRatingIssueCount: 1 });
  // What was due may have been settled since.
  expect(screen.state).toMatchObject({ bln_ReminderPA: false, blnWarningInvoice: false, bln_POASignOff: false });
  expect(Global.MAKEAPPTH).toBe(true);

  // The issues of the unit in between are still to be counted when the next one is picked.
  act(() => [21, 20, 21].forEach((unit) => clickUnitSelected(screen, unit, 2)));
  await settle();
  expect(screen.state).toMatchObject({ intAppt: 0, intIssueCount: undefined, intRatingIssueCount: undefined });
  expect(Global.MAKEAPPTH).toBe(false);
});

test.each([
  ['reminded on the return', 20, expect.objectContaining({ message: 'You have 1 issues been closed to rate' })],
  ['not reminded of a unit that was left meanwhile', 21, undefined],
])('whoever is elsewhere when closed issues arrive is %s', async (_name, unit, expected) => {
  let reminder: unknown = expected;
  signIn();
  Global.APPNAME = 'lumo';
  const screen = await openHome();
  storeData('RATE_DATE', JSON.stringify([{ unit_id: '20', date: '2024-01-01' }]));
  const comeBack = jest.spyOn(screen, 'whenInFront').mockImplementation();
  const issues = replies[Global.GET_ISSUES];
  replies[Global.GET_ISSUES] = [{ id: 9, status_external: 'Close Internal', rating: { question_submitted_date: '' } }];
  await act(() => requestIssues(screen));
  await act(() => requestIssues(screen));
  replies[Global.GET_ISSUES] = issues;
  expect(currentDialog()).toBeUndefined();
  // Who closes the app without having seen it is reminded at the next start.
  expect(readData('RATE_DATE')).toContain('2024-01-01');
  Global.UNIT_ID = unit;
  // Once a day is enough.
  comeBack.mock.calls.forEach(([step]) => {
    step();
    const dialog = currentDialog();
    expect(dialog).toEqual(reminder);
    if (dialog) closeDialog(dialog.key);
    reminder = undefined;
  });
});

test('a new unit has no issues and no appointments, also where the server leaves out what is empty', async () => {
  signIn();
  const { [Global.DASHBOARD_INFO]: dashboard, [Global.GET_ISSUES]: issues } = replies;
  Object.assign(replies, { [Global.DASHBOARD_INFO]: undefined, [Global.GET_ISSUES]: undefined });
  const screen = await openHome();
  Object.assign(replies, { [Global.DASHBOARD_INFO]: dashboard, [Global.GET_ISSUES]: issues });
  expect(screen.state).toMatchObject({ intAppt: 0, intIssueCount: 0, intRatingIssueCount: 0 });
});

/** From now on no reply arrives, until the returned function is called. */
function holdReplies(): () => void {
  const answer = globalThis.fetch;
  let arrive = () => undefined as void;
  const line = new Promise<void>((resolve) => (arrive = resolve));
  globalThis.fetch = jest.fn((...call: Parameters<typeof fetch>) => {
    const reply = answer(...call);
    return line.then(() => reply);
  });
  return () => arrive();
}

const ofUnit = [`${Global.GET_ISSUES} 20`, `${Global.DASHBOARD_INFO} 20`];

test('a pull asks for everything side by side: on a slow line nothing waits for the rest', async () => {
  signIn();
  const screen = await openHome();
  asked = [];
  const arrive = holdReplies();
  act(() => screen._onRefresh());
  await settle();
  const all = [Global.CONFIGUREMODULE, Global.PROJECT_LIST, ...ofUnit, Global.PROFILE, ...contents];
  expect(asked.slice().sort()).toEqual(all.sort());
  arrive();
  await settle();
  expect(screen.state.refreshing).toBe(false);
});

test('a return asks for the unit, and then for the news: what is opened meanwhile finds a free line', async () => {
  signIn();
  const screen = await openHome();
  // The focus of the start.
  act(() => screen.refocus());
  asked = [];
  const arrive = holdReplies();
  Object.assign(screen.props.route, { params: { refreshing: true } });
  act(() => screen.refocus());
  await settle();
  expect(asked.slice().sort()).toEqual([Global.PROJECT_LIST, ...ofUnit, Global.PROFILE].sort());
  arrive();
  await settle();
  expect(asked.slice(4)).toEqual(expect.arrayContaining(contents));
});

test('after a logout a pull asks for nothing more: the server would call the session expired', async () => {
  signIn();
  const screen = await openHome();
  asked = [];
  act(() => screen._onRefresh());
  clearLogin();
  await settle();
  expect(asked).toEqual([]);
  expect(screen.state.refreshing).toBe(false);
});

test('no unit is one thing, a list that never came another: then the home asks until it has it', async () => {
  signIn();
  for (const none of [[], undefined]) {
    replies[Global.PROJECT_LIST] = none;
    expect((await openHome()).state.blnNoUnits).toBe(true);
  }

  resetGlobal();
  signIn();
  const answer = globalThis.fetch;
  globalThis.fetch = jest.fn(async () => Promise.reject(new TypeError('Network request failed')));
  jest.useFakeTimers();
  const opening = openHome();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  const screen = await opening;
  expect(screen.state).toMatchObject({ blnNoUnits: false, refreshing: false });
  replies[Global.PROJECT_LIST] = projects;
  globalThis.fetch = answer;
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  jest.useRealTimers();
  expect(Global.UNIT_ID).toBe(20);
});
