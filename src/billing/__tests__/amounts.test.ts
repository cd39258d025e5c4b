import { amountDue, isPayable, leftToPay, readAmount, totalOf } from '../amounts';

const bills = (...totals: (string | number | undefined)[]) =>
  totals.map((total, index) => ({ invoice_number: `INV-${index}`, total }));

test.each([
  ['1,250.00', 1250],
  ['12,345,678.9', 12345678.9],
  ['96.50 (reduced)', 96.5],
  ['10,5', 10],
  ['-20.00', -20],
  [320, 320],
  ['free', 0],
  [undefined, 0],
])('%p is read as %p', (text, amount) => expect(readAmount(text)).toBe(amount));

test.each([
  [[], '0.00'],
  [['100', 50.5], '150.50'],
  [['1,250.00', '0.10', '0.20'], '1250.30'],
  [['320.00', undefined, 'free'], '320.00'],
  [['0.10', '0.20', '-0.30'], '0.00'],
  [['-0.10', '-0.20', '0.30'], '0.00'],
  [['100.00', '-150.00'], '-50.00'],
])('bills of %j cost %s', (totals, total) => expect(totalOf(bills(...totals))).toBe(total));

test.each([
  ['1250.00', '45.50', '1204.50'],
  ['1250.00', '1,000.00', '250.00'],
  ['320.00', '0.00', '320.00'],
  ['320.00', '320.00', '0'],
  ['320.00', 500, '0'],
  // Debts on the account are no part of the bills.
  ['320.00', '-45.50', '320.00'],
])('of %s with a balance of %s, %s is left', (total, balance, left) => expect(leftToPay(total, balance)).toBe(left));

test('there is something to pay only where the bills outweigh the credits', () => {
  const totals = [['0.01'], ['150.00', '-50.00'], ['-50.00'], ['50.00', '-50.00'], []];
  expect(totals.map((each) => isPayable(bills(...each)))).toEqual([true, true, false, false, false]);
});

test('only unpaid and overdue bills are due', () => {
  const statuses = ['Unpaid', 'Overdue', 'Paid', 'Under Review', 'Cancelled', undefined];
  expect(amountDue(statuses.map((status, index) => ({ invoice_number: '', status, total: 10 ** index })))).toBe('11.00');
});
