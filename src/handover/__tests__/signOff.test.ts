import { submissionsByDay } from '../OwnerAcceptanceScreen';
import { signOffFields, undecided, type PoaIssue } from '../poa';

const issue = (id: number, changes: Partial<PoaIssue>): PoaIssue => ({ ...undecided({ id }), ...changes });

test('what was decided is sent: remarks and photos of rejections alone, the time on the 24-hour clock', () => {
  const why = { submit_remarks: 'Still loose', submit_image: ['file:///a.jpg', 'file:///b.jpg'] };
  const issues = [
    issue(12, { submit_action: 'Rejected', ...why }),
    issue(7, { submit_action: 'Accepted', ...why }),
    issue(9, why),
    issue(15, { submit_action: 'Rejected' }),
  ];
  const signature = { uri: 'file:///sign.png', signedAt: new Date(2025, 2, 3, 14, 5, 9).getTime() };
  const photo = (uri: string, name: string) => ({ uri, type: 'image/jpeg', name });
  expect(signOffFields(issues, { plan_id: 1001, name: 'A/P Priya', signature })).toEqual({
    issue: { 7: { status: 'accept' }, 12: { status: 'reject', remarks: 'Still loose' }, 15: { status: 'reject', remarks: '' } },
    image: { 12: [photo('file:///a.jpg', 'images_12_0.jpg'), photo('file:///b.jpg', 'images_12_1.jpg')], 15: [] },
    plan_id: 1001,
    signature_owner_name: 'A/P Priya',
    signature_owner_datetime: '2025-03-03 14:05:09',
    signature_owner: photo('file:///sign.png', 'Owner_Submmited_By_A-P Priya.jpg'),
  });
  expect(signOffFields([], { plan_id: 1, name: '', signature }).signature_owner.name).toBe('Owner_Submmited_By_.jpg');
});

test('sign-offs stand under their days, the last day first; those without a day have no heading', () => {
  const on = (reference_no: string, submitted_on?: string) => ({ reference_no, submitted_on });
  const groups = submissionsByDay([on('A', 'd1'), on('B', 'd2'), on('C', 'd1'), on('D'), on('E', '')]);
  expect(groups.map(({ title, data }) => [title, ...data.map((each) => each.reference_no)])).toEqual([
    ['', 'D', 'E'],
    ['Submitted on d2', 'B'],
    ['Submitted on d1', 'A', 'C'],
  ]);
});
