import { Global, resetGlobal } from '../../Global';
import { checkLetter, displayStatus, getAuditIcon, getStatusColor, sortTitleWithCount } from '../statuses';

afterEach(resetGlobal);

test.each([
  ['EN', 'Lodged', '#3962FF', 'flag'],
  ['EN', 'WIP', '#FCB739', 'repair'],
  ['EN', 'W.I.P', '#FCB739', 'repair'],
  ['EN', 'Re-Do', '#FF4A93', 'redo'],
  ['EN', 'NOT ME', '#1C9DFF', 'notMe'],
  ['EN', 'poa', '#EF7215', undefined],
  ['EN', 'New *Offline', '#999999', undefined],
  ['EN', 'Void', undefined, undefined],
  ['EN', 'Ditolak', undefined, undefined],
  ['EN', undefined, undefined, undefined],
  ['BM', 'Ditolak', '#FF3939', 'failure'],
  ['BM', 'BUKAN SAYA', '#1C9DFF', 'notMe'],
  ['BM', 'Closed', '#58BA63', 'closed'],
] as const)('%s: %s has its colour and icon', (language, status, colour, icon) => {
  Global.LANGUAGE = language;
  expect([getStatusColor(status), getAuditIcon(status)]).toEqual([colour, icon]);
});

test('one client sees work to be done again as work in progress', () => {
  Global.CLIENT = 'ZEPH';
  expect([getStatusColor('Redo'), getAuditIcon('Redo')]).toEqual(['#F6C607', getAuditIcon('WIP')]);
});

test('closed issues are shown as closed', () => {
  expect(['Close Internal', 'Close External', 'Lodged'].map(displayStatus)).toEqual(['Closed', 'Close External', 'Lodged']);
});

test('status groups follow the workflow, unknown ones come last by name', () => {
  const names = ['b', 'Rejected', 'WIP', 'Void', 'Completed', 'a', 'Decline', 'W.I.P', 'Lodged'];
  const sorted = (order?: 'desc') =>
    names
      .map((name) => ({ title: { name } }))
      .sort(sortTitleWithCount('title', order))
      .map(({ title }) => title.name);
  const expected = ['Lodged', 'W.I.P', 'Completed', 'Void', 'Decline', 'Rejected', 'WIP', 'a', 'b'];
  expect(sorted()).toEqual(expected);
  expect(sorted('desc')).toEqual(expected.reverse());
  expect(sortTitleWithCount('title')({}, { title: { name: 'New' } })).toBe(0);
});

test('a username needs a letter', () => {
  expect(['123', undefined, 'A12'].map(checkLetter)).toEqual([false, false, true]);
});
