import type { UnitEntry } from '../../records';
import { Global } from '../../Global';
import { storeRecord } from '../../storage/store';
import { chosenUnit, factsOf, unitFacts } from '../chosen';

const noon = Date.parse('2024-06-15T12:00:00Z');

/** A unit whose defect-liability period runs until the end of the year. */
const liable: UnitEntry = {
  id: 1,
  dlp_status: 1,
  dlp_start_date: '2024-01-01',
  dlp_expiry_date: '2024-12-31',
  dlp_extend_date: '',
  dlp_post_end_date: '',
  owner_add_issue_dlp: 0,
  owner_add_issue_post_dlp: 0,
};
const over: UnitEntry = { ...liable, dlp_expiry_date: '2024-06-14' };

test.each<[string, Partial<UnitEntry>, boolean]>([
  ['runs', liable, true],
  ['is switched off', { ...liable, dlp_status: '0' }, false],
  ['begins tomorrow', { ...liable, dlp_start_date: '2024-06-16' }, false],
  ['ends today, at midnight UTC', { ...liable, dlp_expiry_date: '2024-06-15' }, false],
  ['is over', over, false],
  ['was extended, but not for this owner', { ...over, dlp_extend_date: '2024-07-15' }, false],
  ['was extended for this owner', { ...over, dlp_extend_date: '2024-07-15', owner_add_issue_dlp: '1' }, true],
  ['has a period after it', { ...over, dlp_post_end_date: '2024-07-15 10:00:00', owner_add_issue_post_dlp: 1 }, true],
  ['has no readable dates', { ...liable, dlp_expiry_date: 'soon' }, false],
  ['was never extended', { ...liable, dlp_extend_date: null }, true],
  ['has nothing after it', { ...liable, dlp_post_end_date: null, owner_add_issue_post_dlp: null }, true],
  ['lacks a date', { ...liable, dlp_extend_date: undefined }, false],
])('issues can be added while the defect-liability period allows it: it %s', (_case, unit, allowed) => {
  expect(unitFacts({ id: 7 }, { ...unit, id: 1 }, noon).BLN_DLP).toBe(allowed);
});

test('a record of another unit has the facts of its own, whatever is chosen', () => {
  storeRecord('PROJECT_LIST', [{ id: 101, project_name: 'Lakeside', unit: [{ id: 7, block: 'A', level: 0, unit: '05' }] }]);
  Object.assign(Global, { UNIT_ID: 9, UNIT_NAME: 'B-1', PROJECT_ID: '102', PROJECT_NAME: 'Hill' });
  const [known, chosen, unknown] = [factsOf('7'), factsOf(), factsOf(8, 101)];
  Global.UNIT_ID = 7;
  expect([known, chosen, unknown].map((facts) => Object.values(chosenUnit(facts)))).toEqual([
    ['A-0-05', 7, 'Lakeside', '101'],
    ['B-1', 9, 'Hill', '102'],
    ['', 8, 'Lakeside', '101'],
  ]);
});
