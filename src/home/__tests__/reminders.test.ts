import { rateReminder } from '../reminders';

test('the rating reminder comes once a day for each unit', () => {
  const steps: [unit: string, toRate: number, day: string, due: boolean][] = [
    ['1', 2, '2024-05-01', true],
    ['1', 2, '2024-05-01', false],
    ['2', 0, '2024-05-01', false],
    // The day on which a unit is first looked at counts as reminded.
    ['2', 1, '2024-05-01', false],
    ['2', 1, '2024-05-02', true],
    ['1', 0, '2024-05-02', false],
    ['1', 1, '2024-05-02', true],
  ];
  let records: { unit_id: string; date: string }[] = [];
  for (const [unit, toRate, day, due] of steps) {
    const result = rateReminder(records, unit, toRate, day);
    expect([unit, day, toRate, result.due]).toEqual([unit, day, toRate, due]);
    records = result.records;
  }
  expect(records).toHaveLength(2);
});
