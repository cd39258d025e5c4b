import { Global, resetGlobal } from '@/core/Global';
import { displayStatus, getAuditIcon, getStatusColor } from '../issueStatuses';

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
