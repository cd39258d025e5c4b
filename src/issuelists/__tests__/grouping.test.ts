import type { IssueRecord } from '@/core/records';
import { groupIssues, type Grouping } from '../grouping';

const issues = (member: keyof IssueRecord, values: string) =>
  values.split(', ').map((value, id): IssueRecord => ({ id, created_at: '01/01/2024', [member]: value }));

const queued = { offline_status: 'New *Offline', status_ex_color: '#999999' };

test.each<[by: Grouping, list: IssueRecord[], titles: string]>([
  [
    'Status',
    issues(
      'status_external',
      'WIP, Decline, VOID, Closed, Close External, Pending Owner Acceptance, Close Internal, Completed, Redo, W.I.P, ' +
        'Reassign, Not Me, Pending Access, Pending Start, New, LODGED, archived',
    ),
    'LODGED, New, Pending Start, Pending Access, Not Me, Reassign, W.I.P, Redo, Completed, Closed, ' +
      'Pending Owner Acceptance, Closed, Close External, VOID, Decline, archived, WIP',
  ],
  [
    'Location',
    issues('location_name', 'Kitchenette, Bedroom, Kitchen, bathroom, Bedroom 2, Balcony, Kitchen'),
    'Balcony, bathroom, Bedroom 2, Bedroom, Kitchen, Kitchenette',
  ],
  ['Date', issues('created_at', '31/01/2024, , 05/06/2023, 01/02/2024, 31/01/2024'), '01 Feb 2024, 31 Jan 2024, 05 Jun 2023, -'],
  ['Status', [], ''],
])('groups by %s stand in their order', (by, list, titles) => {
  const groups = groupIssues(list, by);
  expect(groups.map(({ title }) => title).join(', ')).toBe(titles);
  expect(groups.flatMap(({ data }) => data)).toHaveLength(list.length);
});

test('a group shows its newest issues first, in the colour that the server gives the newest', () => {
  const lodged = { status_external: 'Lodged' };
  const list: IssueRecord[] = [
    { ...lodged, id: 'older', created_at: '31/01/2024', status_ex_color: '#111111' },
    { ...lodged, id: 'first of the day', created_at: '01/02/2024', status_ex_color: '#3962FF' },
    { ...lodged, id: 'second of the day', created_at: '01/02/2024', status_ex_color: '#222222' },
    { ...lodged, ...queued, id: 'queued', created_at: '02/02/2024' },
    { ...queued, id: 'queued alone', status_external: 'New' },
    { id: 'without a colour', status_external: 'VOID' },
  ];
  const groups = groupIssues(list, 'Status');
  expect(groups.map(({ colour }) => colour)).toEqual(['#3962FF', '#999999', '#000000']);
  expect(groups[0]?.data.map(({ id }) => id)).toEqual(['queued', 'first of the day', 'second of the day', 'older']);
  expect(groupIssues(list, 'Location')[0]?.colour).toBe('#000000');
});
