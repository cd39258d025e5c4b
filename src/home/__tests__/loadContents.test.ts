import { callServer } from '@/core/server/call';
import { formatDate } from '@/core/helpers/dates';
import { Global, resetGlobal } from '@/core/Global';
import type { NoticeRecord } from '@/core/records';
import { clearStore, readList } from '@/core/storage/store';
import { takeAlerts } from '@/testing/alerts';
import { FakeServer, refusal, success } from '@/testing/fakeServer';
import { callingScreen } from '@/testing/screen';
import { chooseAnnouncements, requestAnnouncement, requestBanner, requestPromo, requestRewards } from '../loadContents';
import type { HomeScreen } from '../HomeScreen';
import { initialState } from '../homeState';

let server: FakeServer;
let screen: HomeScreen;

beforeEach(() => {
  resetGlobal();
  clearStore();
  takeAlerts();
  Global.APPNAME = 'lumo';
  server = new FakeServer();
  const fake = {
    state: initialState(),
    setState: (values: object) => Object.assign(fake.state, values),
    ...callingScreen(),
    call: (call: Parameters<HomeScreen['call']>[0]) => callServer({ ...call, screen: fake }),
  };
  screen = fake as unknown as HomeScreen;
});

/** A moment so many hours from now, as the server writes it. */
const hours = (count: number) => formatDate(new Date(Date.now() + count * 3_600_000), 'YYYY-MM-DD HH:mm:ss');
const day = (days: number) => hours(24 * days).slice(0, 10);

const notice = (id: number, more: Partial<NoticeRecord> = {}): NoticeRecord => ({
  id,
  category: 'news',
  status: 'Active',
  type: ['LUMO'],
  date: day(-id),
  ...more,
});
const event = (id: number, event_end_date: string, more: Partial<NoticeRecord> = {}) =>
  notice(id, { category: 'events', event_end_date, ...more });

test("What's New holds the live announcements of the brand for this reader, newest first", () => {
  const client_announcement = [
    notice(900),
    notice(2, { status: 'Inactive' }),
    notice(3, { type: ['ALV Owner'], popup: 1 }),
    notice(4, { for_member: '1', popup: '1' }),
    event(5, `${day(-1)} 23:00:00`, { popup: '1' }),
    event(6, `${day(0)} 00:00:00`),
    event(7, day(0)),
    event(8, ''),
    notice(1, { category: 'other' }),
    event(9, day(1), { category: 'workshop' }),
  ];
  const guest = chooseAnnouncements({ client_announcement });
  expect(guest.whatsNew.map(({ id }) => id)).toEqual([6, 7, 9, 900]);
  expect(guest.popups.map(({ record }) => record.id)).toEqual([3]);
  Global.LOGINDETECTED = true;
  expect(chooseAnnouncements({ client_announcement }).whatsNew.map(({ id }) => id)).toEqual([4, 6, 7, 9, 900]);
});

test.each([
  ['an event that ended yesterday', event(1, `${day(-1)} 23:00:00`), false],
  ['an event that ends today, whatever its status', event(1, day(0), { status: 'Inactive' }), true],
  ['an inactive notice', notice(1, { status: 'Inactive' }), false],
  ['a notice', notice(1), true],
  ['a notice of the other brand', notice(1, { type: ['ALV Owner'] }), false],
])('the red dot of the community notices: %s', (_name, record, expected) => {
  expect(chooseAnnouncements({ project_announcement: [record] }).hasNotices).toBe(expected);
});

test('one popup for each run: that of the client comes before that of the project and of a reward', async () => {
  server.answer(
    Global.CLIENT_ANNOUNCEMENT,
    success({
      project_announcement: [notice(1, { popup: '1' })],
      client_announcement: [notice(2, { popup: 1, popup_button: 'Go' })],
    }),
  );
  server.answer(Global.REWARDSLIST, success({ rewards: [{ id: 3, popup: '1' }] }));
  await requestAnnouncement(screen);
  await requestRewards(screen);
  expect(screen.state).toMatchObject({ blnPopup: true, objPopup: { id: 2 }, strTitleNav: 'client', strButtonPopup: 'Go' });
});

test.each([
  ['lumo', true],
  ['tenvara', false],
])('a reward pops up where it has a page: %s', async (APPNAME, blnPopup) => {
  Global.APPNAME = APPNAME;
  server.answer(Global.REWARDSLIST, success({ rewards: [{ id: 3, popup: '1' }] }));
  await requestRewards(screen);
  expect(screen.state.blnPopup).toBe(blnPopup);
});

test('a refusal empties announcements and rewards; a forced update leaves them', async () => {
  Object.assign(screen.state, { arrayAnnouncement: [notice(1)], arrayRewards: [{ id: 1 }] });
  server.answer(
    Global.CLIENT_ANNOUNCEMENT,
    success({ client_announcement: [] }, { last_critical_app_update_version_owner: '99.0' }),
  );
  await requestAnnouncement(screen);
  expect(takeAlerts()).toEqual([expect.stringContaining('new version')]);
  expect(screen.state.arrayAnnouncement).toHaveLength(1);
  server.answer(Global.CLIENT_ANNOUNCEMENT, refusal('Closed')).answer(Global.REWARDSLIST, refusal('Closed'));
  await requestAnnouncement(screen);
  await requestRewards(screen);
  expect(screen.state).toMatchObject({ arrayAnnouncement: [], arrayRewards: [] });
  expect(takeAlerts()).toEqual(['Alert: Closed']);
});

test('a reply for a project that is no longer chosen changes nothing', async () => {
  Global.PROJECT_ID = 1;
  server.answer(Global.CLIENT_ANNOUNCEMENT, success({ client_announcement: [notice(1)] }));
  const late = requestAnnouncement(screen);
  Global.PROJECT_ID = 2;
  await late;
  expect(screen.state.arrayAnnouncement).toBeUndefined();
});

test('the five newest promotions of all outlets show; an empty list takes none away', async () => {
  const promotion = (id: number, created_at: string) => ({ id, created_at });
  const outlets = [
    { id: 1, promotion_details: [promotion(1, day(-3)), promotion(2, day(-9)), promotion(3, day(-1))] },
    { id: 2 },
    { id: 3, promotion_details: [promotion(4, day(-3)), promotion(5, day(-2)), promotion(6, day(-8)), promotion(7, day(-7))] },
  ];
  server.answer(Global.RETAIL, success(outlets)).answer(Global.BANNER, success([{ photo: 'a' }]));
  await Promise.all([requestPromo(screen), requestBanner(screen)]);
  const shown = [3, 5, 4, 1, 7];
  expect(screen.state.aryPromo?.map(({ id }) => id)).toEqual(shown);
  expect(readList('PROMOTION')).toHaveLength(7);
  server.answer(Global.RETAIL, success([])).answer(Global.BANNER, success([]));
  await Promise.all([requestPromo(screen), requestBanner(screen)]);
  expect(screen.state.aryPromo?.map(({ id }) => id)).toEqual(shown);
  expect(screen.state.aryBanner).toHaveLength(1);
});
