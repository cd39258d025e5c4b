import { readData, storeData } from '@/core/storage/store';
import { getYearItems, keptYears, saveNomineeToStorage, withKept } from '../nominees';

const year_1 = { start_date: '2025-08-01', end_date: '2026-07-31', nominees: [{ name: 'A' }] };
const year_2 = { start_date: '2026-08-01 00:00:00', end_date: '2027-07-31' };

test('each year is open on its own days; without a first year none is', () => {
  const open = (day: string, years: Parameters<typeof getYearItems>[0] = { year_1, year_2 }) =>
    getYearItems(years, new Date(`${day}T23:30:00`)).map(({ title, isActiveYear }) => [title, isActiveYear]);
  const expected = (first: boolean, second: boolean) => [
    ['Year 1', first],
    ['Year 2', second],
  ];
  expect(open('2025-07-31')).toEqual(expected(false, false));
  expect(open('2025-08-01')).toEqual(expected(true, false));
  expect(open('2026-07-31')).toEqual(expected(true, false));
  expect(open('2026-08-02')).toEqual(expected(false, true));
  expect(open('2026-08-02', { year_2 })).toEqual([['Year 2', false]]);
  expect(open('2025-08-01', { year_1: { ...year_1, end_date: undefined } })).toEqual([['Year 1', false]]);
});

test('nominees that were registered with this phone show again, whatever lay in the store before', () => {
  const slot = (slot_index: number) => ({ unit_id: 7, unit_name: 'A-1', year_label: 'Year 1', slot_index });
  const nominee = (name: string) => ({ name, status: 'submitted', ic_number: '880714', uuid: `voucher ${name}` });
  storeData('MEDICAL_NOMINEES_7', '{"years":');
  expect(keptYears(7)).toEqual([]);
  saveNomineeToStorage(slot(2), nominee('B'));
  expect(JSON.parse(readData('MEDICAL_NOMINEES_7'))).toMatchObject({
    years: {
      'Year 1': {
        nominees: [
          { status: 'Available', name: '' },
          { status: 'submitted', nric: '880714', unit_no: 'A-1' },
        ],
      },
    },
  });
  saveNomineeToStorage(slot(4), nominee('D'));
  expect(keptYears(7)).toMatchObject([
    {
      title: 'Year 1',
      isActiveYear: false,
      nominees: [undefined, { name: 'B', ic_number: '880714', uuid: 'voucher B' }, undefined, { name: 'D' }],
    },
  ]);
});

test('who was just registered has the place that the last list calls free, and takes nobody else’s', () => {
  const slot = (slot_index: number) => ({ unit_id: 8, unit_name: 'A-2', year_label: 'Year 1', slot_index });
  const names = (nominees: object[]) =>
    withKept(getYearItems({ year_1: { ...year_1, nominees }, year_2 }), 8).map((year) => year.nominees.map((each) => each?.name));
  expect(names([{ name: 'A' }])).toEqual([['A'], []]);
  saveNomineeToStorage(slot(2), { name: 'B', status: 'submitted' });
  expect(names([{ name: 'A' }])).toEqual([['A', 'B'], []]);
  expect(names([{ name: 'A' }, { status: 'Available' }])).toEqual([['A', 'B'], []]);
  expect(names([{ name: 'A' }, { name: 'C', status: 'Pending' }])).toEqual([['A', 'C'], []]);
  // The server may give another place.
  saveNomineeToStorage(slot(2), { name: 'B', status: 'submitted', ic_number: '880714-10' });
  expect(names([{ name: 'B', ic_number: '880714 10' }, { status: 'Available' }])).toEqual([['B', undefined], []]);
});
