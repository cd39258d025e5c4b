import { isListed, processContent, type InboxNotification } from '../inboxTexts';

const issue: InboxNotification = {
  type: 'status',
  issue_reference_id: 'A-01',
  project_name: 'Lakeside',
  issue_created_by: { name: 'Mei Lin' },
  push_by: { name: 'Azlan' },
};
const withStatus = (status_external: string, type = 'status') => ({ ...issue, type, issue_status: { status_external } });

test.each<[string, InboxNotification, string, string]>([
  ['a status', withStatus('Lodged'), 'Lodged', 'A-01 from Lakeside has been Lodged.'],
  ['a kind that comes before its status', withStatus('Lodged', 'start_fix'), '', 'Azlan have started fixing A-01.'],
  [
    'one without its author',
    { ...withStatus('New', 'new_info'), push_by: undefined },
    'New Info',
    'Somebody has added new info for A-01.',
  ],
  [
    'a closed issue',
    withStatus('Close Internal', 'close_issue'),
    'Close Issue',
    'A-01 from Lakeside has changed status to Closed.',
  ],
  ['the same as a state', withStatus('Close Internal', 'close_internal'), 'Close Internal', 'A-01 from Lakeside is Closed.'],
  ['a kind that nobody knows', withStatus('New', 'moved'), '', ''],
  ['a bill', { type: 'PAYMENT_REMINDER', title: '', message: 'Pay "INV-1"' }, 'Payment Reminder', 'Pay INV-1'],
  ['a request', { type: 'eot_created' }, 'Extension Of Time Request', ''],
  [
    'a reminder that names its issue',
    { type: 'appointment_reminder', message: 'Visit for A-01 is due', issue_reference_id: 'A-01' },
    '',
    'Visit for  A-01  is due.',
  ],
  [
    'a long reminder that doesn’t name its project',
    { type: 'clearance_letter', message: 'x'.repeat(151), project_name: 'Lakeside', draw_plan_name: 'A-12-05' },
    'Lakeside: A-12-05',
    `${'x'.repeat(150)}...`,
  ],
])('the words for %s', (_name, record, title, body) => {
  expect(processContent(record)).toEqual({ title, body });
});

test('news of an issue are listed when they name its status and creator', () => {
  const records = [
    withStatus('New'),
    { ...withStatus('New'), issue_created_by: undefined },
    issue,
    { type: 'Invoice_Ready' },
    {},
  ];
  expect(records.map(isListed)).toEqual([true, false, false, true, false]);
});
