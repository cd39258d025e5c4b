import { pressAlert, takeAlerts } from '@/testing/alerts';
import { resetGlobal } from '../Global';
import { checkUpdate, mustUpdate, offerUpdate, remindOfForcedUpdate, saveLatestVersion } from '../appUpdates';
import { clearStore, readRecord } from '../storage/store';

let mockVersion = '2.4.1';
jest.mock('@/platform/device', () => ({ installedVersion: () => mockVersion }));
const mockOpenStore = jest.fn();
jest.mock('../appStorePage', () => ({ clickToUpdate: async () => mockOpenStore() as void }));

beforeEach(() => {
  resetGlobal();
  clearStore();
  mockOpenStore.mockClear();
});

test.each([
  ['2.4.1', '2.4.10', true],
  ['2.4.1', '2.4.1', false],
  ['2.4.1', '2.3.9', false],
  ['2.4.1', '3.0', true],
  ['2.4.1', 2.5, true],
  ['2.4', '2.4.0', true],
  ['2.4.0', '2.4', false],
  ['2.4.0', '', false],
  ['2.4.0', undefined, false],
  ['0.0.1', '0.0', false],
  ['2.4.0', '3', false],
  ['2.4.0', '2.x.1', true],
])('installed %s, asked for %s: update %s', (installed, given, update) => {
  mockVersion = installed;
  expect(checkUpdate(given)).toBe(update ? 'FORCEUPDATE' : 'NOUPDATE');
});

const info = {
  last_app_update_version_owner: '2.5.0',
  last_app_update_description_owner: 'Newest.',
  last_critical_app_update_version_owner: '2.4.0',
  last_critical_app_update_description_owner: 'Critical.',
};

test('a newer version is offered once a day, however many replies tell of it', async () => {
  mockVersion = '2.4.1';
  const answers = Promise.all([offerUpdate(info), offerUpdate(info)]);
  await pressAlert('NO');
  expect([await answers, await offerUpdate(info), takeAlerts()]).toEqual([[true, true], true, []]);
  clearStore();
  const answer = offerUpdate(info);
  await pressAlert('YES');
  expect([await answer, mockOpenStore.mock.calls.length]).toEqual([false, 1]);
});

test('an app that is too old says so in one alert, and again each time it comes to the front', async () => {
  mockVersion = '2.3.9';
  for (const last_app_update_description_owner of ['Newest.', 'Newest.', 'Another.'])
    expect(mustUpdate({ ...info, last_app_update_description_owner })).toBe(true);
  await pressAlert('OK');
  expect([mockOpenStore.mock.calls.length, takeAlerts()]).toEqual([1, []]);

  remindOfForcedUpdate();
  remindOfForcedUpdate();
  expect(takeAlerts()).toHaveLength(1);
  mockVersion = '2.4.0';
  remindOfForcedUpdate();
  expect(takeAlerts()).toEqual([]);
});

test('the versions of a reply are kept when it carries all four members', () => {
  saveLatestVersion(info);
  saveLatestVersion({ ...info, last_critical_app_update_version_owner: '2.6', last_app_update_description_owner: undefined });
  expect(readRecord('APP_UPDATE')).toEqual(info);
  saveLatestVersion({ ...info, last_app_update_description_owner: '' });
  expect(readRecord('APP_UPDATE')).toEqual({ ...info, last_app_update_description_owner: '' });
});
