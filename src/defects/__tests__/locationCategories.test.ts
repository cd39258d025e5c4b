import { Global, resetGlobal } from '@/core/Global';
import { clearStore } from '@/core/storage/store';
import { keepData } from '@/core/unit/data';
import { FakeServer } from '@/testing/fakeServer';
import { callingScreen } from '@/testing/screen';
import { requestSettings_ByLocation } from '../locationCategories';

jest.mock('@/core/storage/locationTrees', () => ({ getLocationSettings: async () => 'NODATA' }));

test('a poor line is asked for the settings of a location too, but nobody waits for them', async () => {
  resetGlobal();
  clearStore();
  Global.OFFLINE_MODE = true;
  keepData('settings', 1, { category: [] });
  let end!: (reply: Error) => void;
  const server = new FakeServer().answer(Global.LOCATION_SETTINGS, () => new Promise((resolve) => (end = resolve)));
  const prepare = () => requestSettings_ByLocation({ project_id: 1, plan_id: 5, location_id: 7 }, callingScreen());
  expect(await prepare()).toBe(true);
  end(new Error('Lost'));
  Global.INTERNET = false;
  expect(await prepare()).toBe(true);
  expect(server.to(Global.LOCATION_SETTINGS)).toHaveLength(1);
});
