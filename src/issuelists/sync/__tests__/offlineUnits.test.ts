import { storeRecord } from '@/core/storage/store';
import { readSelection, storeSelection, syncUnits, unitsOf } from '../offlineUnits';

test('a unit that was sold keeps no other one from the phone', () => {
  const project = { id: 101, unit: [{ id: 1001 }, { id: 1002 }] };
  storeSelection([{ title: project, data: unitsOf(project) }]);
  const chosen = () => syncUnits(readSelection() ?? []).map(({ plan_id }) => plan_id);
  expect(chosen()).toEqual([1001, 1002]);
  storeRecord('PROJECT_LIST', [{ id: '101', unit: [{ id: '1001' }] }]);
  expect(chosen()).toEqual([1001]);
});
