import { pressAlert, takeAlerts } from '@/testing/alerts';
import { resetGlobal } from '../../Global';
import { checkUpdate, mustUpdate, offerUpdate, saveLatestVersion } from '../updates';
import { clearStore, readRecord } from '../../storage/store';

let mockVersion = '2.4.1';
jest.mock('@/platform/device', () => ({ installedVersion: () => mockVersion }));
const mockOpenStore = jest.fn();
jest.mock('../storePage', () => ({ clickToUpdate: () => mockOpenStore() as void }));

beforeEach(() => {
  resetGlobal();
  clearStore();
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

test('the prompts: an old app must update, others are asked once a day', async () => {
  mockVersion = '2.4.1';
  const info = {
    last_app_update_version_owner: '2.5.0',
    last_app_update_description_owner: 'Newest.',
    last_critical_app_update_version_owner: '2.4.0',
    last_critical_app_update_description_owner: 'Critical.',
  };
  const later = jest.fn();
  expect([mustUpdate(info), offerUpdate(info, later)]).toEqual([false, true]);
  await pressAlert('NO');
  expect([later.mock.calls.length, offerUpdate(info, later), takeAlerts()]).toEqual([1, false, []]);

  expect(mustUpdate({ ...info, last_critical_app_update_version_owner: '2.4.2' })).toBe(true);
  expect(readRecord('APP_UPDATE')).toMatchObject({ last_critical_app_update_version_owner: '2.4.2' });
  await pressAlert('OK');
  expect(mockOpenStore).toHaveBeenCalledTimes(1);

  saveLatestVersion({ ...info, last_app_update_description_owner: undefined });
  expect(readRecord('APP_UPDATE')).toMatchObject({ last_critical_app_update_version_owner: '2.4.2' });
  saveLatestVersion({ ...info, last_app_update_description_owner: '' });
  expect(readRecord('APP_UPDATE')).toEqual({ ...info, last_app_update_description_owner: '' });
});
