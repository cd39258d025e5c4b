import type { IssueRecord } from '@/core/records';
import { groupIssues, sortTitleWithCount } from '../groupIssues';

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

test('a location may be called by a number, or not at all', () => {
  const issues = JSON.parse('[{"location_name":"Yard"},{"location_name":12},{},{"location_name":"12"}]') as IssueRecord[];
  const groups = groupIssues(issues, 'Location').map(({ title, data }) => [title, data.length]);
  expect(groups).toEqual([
    ['12', 2],
    ['-', 1],
    ['Yard', 1],
  ]);
});
