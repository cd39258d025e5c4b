import { groupByDay } from '../groups';

const record = (id: string, date?: string | null) => ({ id, date });
const records = [
  record('a', '2024-03-05'),
  record('b', '2024-03-03 23:59:00'),
  record('c', null),
  record('d', '2024-03-05 00:10:00'),
  record('e', 'soon'),
  record('f', '2023-12-31'),
];
const group = (latestFirst: boolean) =>
  groupByDay(records, { dateOf: ({ date }) => date, latestFirst }).map(({ title, data }) => [
    title,
    data.map(({ id }) => id).join(''),
  ]);

test('records stand under their days; those without a readable one come last', () => {
  const [march5, march3, december] = [
    ['05 Mar 2024', 'ad'],
    ['03 Mar 2024', 'b'],
    ['31 Dec 2023', 'f'],
  ];
  expect(group(true)).toEqual([march5, march3, december, ['-', 'ce']]);
  expect(group(false)).toEqual([december, march3, march5, ['-', 'ce']]);
});
