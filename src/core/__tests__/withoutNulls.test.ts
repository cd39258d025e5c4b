import { withoutNulls } from '../withoutNulls';
import { readList, readRecord, storeRecord } from '../storage/store';

test.each([
  ['a record', { a: null, b: 0, c: '', d: false }, { b: 0, c: '', d: false }],
  ['a list', [null, 1, null, [null]], [1, []]],
  ['records in records', { units: [{ owner: null, dates: { first: null } }, null] }, { units: [{ dates: {} }] }],
  [
    'a later period that was never agreed',
    [{ dlp_extend_date: null, dlp_post_end_date: null, dlp_start_date: null }],
    [{ dlp_extend_date: null, dlp_post_end_date: null }],
  ],
  ['a text', 'null', 'null'],
  ['nothing', null, null],
])('%s has no nulls', (_name, sent, expected) => expect(withoutNulls(sent)).toStrictEqual(expected));

test('what was kept in another form is not there', () => {
  storeRecord('PROMOTION', { 0: 'x' });
  expect([readList('PROMOTION'), readRecord('PROMOTION')]).toEqual([undefined, { 0: 'x' }]);
  storeRecord('PROMOTION', [null, { id: 1 }]);
  expect([readList('PROMOTION'), readRecord('PROMOTION')]).toEqual([[{ id: 1 }], undefined]);
});
