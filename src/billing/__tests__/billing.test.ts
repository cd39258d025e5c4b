import { billHistory, passes, paymentHistory, pendingBills, pendingGroups } from '../billSorting';
import { numberOf, type InvoiceRecord } from '../records';
import { nextSession } from '@/core/session/sessionMark';
import { isReturn } from '../BillingGatewayScreen';
import { dueLabel } from '../dueLabel';
import { countPaid } from '../PaymentDetailsScreen';
import { paymentOf } from '../PaymentScreen';
import { pendingSelection, toggle, isAllChosen, toggleAll } from '../tickedBills';
import { unchanged } from '../unchangedBills';
import { readRecords } from '../fetchBills';

const bill = (invoice_number: string, more?: Partial<InvoiceRecord>): InvoiceRecord => ({
  invoice_number,
  status: 'Unpaid',
  total: '100.00',
  invoice_date: '2024-03-05',
  ...more,
});
const numbers = (bills: InvoiceRecord[]) => bills.map(({ invoice_number }) => invoice_number).join(' ');
const shown = (groups: { title: string; data: InvoiceRecord[] }[]) =>
  groups.map(({ title, data }) => `${title}: ${numbers(data)}`);

test('the groups of a reply mean nothing, and a bill that comes twice counts once', () => {
  const reply = [[bill('A')], [], [bill('B'), bill('A')]];
  expect(numbers(readRecords(reply, numberOf)!)).toBe('A B');
  expect(readRecords(undefined, String)).toBeUndefined();
});

test('pending bills stand from the oldest on, the history from the latest', () => {
  const bills = [
    bill('A', { expected_date: '2024-04-04' }),
    bill('B', { invoice_date: '2024-03-01', status: 'Paid' }),
    bill('C', { expected_date: '2024-04-02', status: 'Overdue' }),
    bill('D', { expected_date: '2024-04-02', status: 'Under Review' }),
    bill('E', { invoice_date: '2024-02-29 18:30:00', status: 'Cancelled' }),
  ];
  expect(shown(pendingGroups(pendingBills('invoices', bills)))).toEqual(['29 Feb 2024: E', '05 Mar 2024: C A']);
  expect(shown(pendingGroups(pendingBills('deposits', bills)))).toEqual(['29 Feb 2024: E', '05 Mar 2024: C D A']);
  const { latest, oldest } = billHistory.groupsOf;
  expect(shown(latest(bills))).toEqual(['05 Mar 2024: A D C', '01 Mar 2024: B', '29 Feb 2024: E']);
  expect(shown(oldest(bills))).toEqual(['29 Feb 2024: E', '01 Mar 2024: B', '05 Mar 2024: A D C']);
  expect(['All', 'Latest', 'Paid', 'Rejected'].map((choice) => numbers(bills.filter(passes(choice))))).toEqual([
    'A B C D E',
    'A B C D E',
    'B',
    '',
  ]);
  const payment = { reference_number: 'P', payment_date: '', updated_at: '2024-03-07 09:00:00' };
  expect(paymentHistory.groupsOf.latest([payment])).toEqual([{ title: '7 Mar 2024', data: [payment] }]);
});

test('what is cancelled or under review is ticked by the owner alone', () => {
  const [a, b, cancelled] = [bill('A'), bill('B'), bill('X', { status: 'Cancelled' })];
  const pending = [cancelled, a, b, bill('Y', { status: 'Under Review' })];
  expect(numbers(toggleAll(pending, []))).toBe('A B');
  expect(numbers(toggleAll(pending, [b, cancelled]))).toBe('X A B');
  expect(isAllChosen(pending, [b, a])).toBe(true);
  expect(toggleAll(pending, [b, a])).toEqual([]);
  expect(isAllChosen([cancelled], [])).toBe(false);
  expect(numbers(toggle(toggle([a, b], a), a))).toBe('B A');
});

test('the next user finds no bill ticked', () => {
  pendingSelection(7).invoices = [bill('A')];
  expect(numbers(pendingSelection('7').invoices)).toBe('A');
  nextSession();
  expect(pendingSelection(7).invoices).toEqual([]);
});

test.each([
  ['https://pay.example/callback?status=Paid', true],
  ['https://pay.example/status', false],
  // Where the gateway will hand back stands in the address of its first page, however the web view writes that.
  ['https://pay.example/start?to=https://home.example/callback|1', false],
  ['https://pay.example/start?to=https%3A%2F%2Fhome.example/callback%7C1#card', false],
])('%s hands back: %p', (address, returns) =>
  expect(isReturn(address, ' https://pay.example/start?to=https://home.example/callback|1')).toBe(returns),
);

test('a payment names its bills, and takes those that stand as the owner saw them', () => {
  const chosen = [bill('A'), bill('B', { bill: { project: 'Lakeside' } }), bill('C', { bill: { project: 'Lakeside' } })];
  expect(paymentOf(chosen)).toEqual({
    invoice_number: ['A', 'B', 'C'],
    total_amount: '300.00',
    count: 3,
    project: ['Lakeside'],
  });
  const after = (more: Partial<InvoiceRecord>) => numbers(unchanged(chosen, [bill('Z'), bill('A', more), ...chosen.slice(1)]));
  expect(after({ status: 'Overdue', total: 100, reference_number: undefined })).toBe('A B C');
  const changes = [{ status: 'Paid' }, { status: 'Under Review' }, { status: 'Cancelled' }, { total: '110.00' }];
  for (const more of [...changes, { invoice_number: 'Y' }]) expect(after(more)).toBe('B C');
  // A deposit that the owner pays although another payment is looked at.
  const deposit = bill('D', { status: 'Under Review', reference_number: 'P1' });
  expect(unchanged([deposit], [{ ...deposit }])).toEqual([deposit]);
  expect(unchanged([deposit], [{ ...deposit, reference_number: 'P2' }])).toEqual([]);
});

const hour = 3_600_000;
test.each([
  [-49, 'Overdue by 2 day(s)'],
  [-25, 'Overdue by 1 day(s)'],
  [-24, 'Overdue by 1 day(s)'],
  [-10, 'Due today'],
  [0, 'Due today'],
  [1, 'Due in 1 day(s)'],
  [49, 'Due in 3 day(s)'],
])('a bill that is due in %i hours says "%s"', (hours, label) =>
  expect(dueLabel('2024-03-05', Date.UTC(2024, 2, 5) - hours * hour)).toBe(label),
);

test.each([
  ['Invoice: INV-1, INV-2,INV-3', 3],
  ['Invoice:', 1],
  ['INV-1, INV-2', undefined],
  ['Paid: at 10:30', undefined],
  [undefined, undefined],
])('%p names %p bills', (description, count) => expect(countPaid(description)).toBe(count));
