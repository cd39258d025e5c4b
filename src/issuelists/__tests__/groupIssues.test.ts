import { sortTitleWithCount } from '../groupIssues';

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
