import { Global, resetGlobal } from '@/core/Global';
import { clearStore } from '@/core/storage/store';
import { keepData, noteOutdated } from '@/core/unit/data';
import { FakeServer, refusal, success } from '@/testing/fakeServer';
import { callingScreen } from '@/testing/screen';
import { loadUnitIssues } from '../loadUnitIssues';

jest.mock('@/outbox/queuedInLists', () => ({ checkOfflineData: async (issues: unknown) => issues }));

test('issues that the phone keeps need no server; where it keeps none, the first ones may have come', async () => {
  resetGlobal();
  clearStore();
  Global.INTERNET = true;
  new FakeServer().answer(Global.GET_ISSUES, success([{ id: 7 }]));
  const show = jest.fn();
  const screen = callingScreen();
  keepData('issues', 1, []);
  await loadUnitIssues(1, { screen, show });
  keepData('issues', 2, [{ id: 2 }]);
  await loadUnitIssues(2, { screen, show });
  expect(show.mock.calls).toEqual([[[]], [[{ id: 7 }]], [[{ id: 2 }]]]);
  // A success that holds nothing changes nothing.
  new FakeServer().answer(Global.GET_ISSUES, success());
  await loadUnitIssues(2, { screen, anew: true, show });
  expect(show).toHaveBeenLastCalledWith([{ id: 2 }]);
  // Once the first one has gone out, a refused list is no empty one.
  new FakeServer().answer(Global.GET_ISSUES, refusal('Busy'));
  keepData('issues', 4, []);
  noteOutdated('issues', 4);
  await loadUnitIssues(4, { screen, show });
  expect(show).toHaveBeenLastCalledWith('failed');
  // Nobody knows those of a unit that was never looked at.
  Global.INTERNET = false;
  await loadUnitIssues(3, { screen, show });
  expect(show).toHaveBeenLastCalledWith('failed');
});
