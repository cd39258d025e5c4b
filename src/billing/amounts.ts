import type { Amount, InvoiceRecord } from './records';

/** All that is computed with money. */

/** An amount as a number, as far as its text forms one: "1,250.00" is 1250. What is no number counts as 0. */
export const readAmount = (amount: Amount | undefined): number =>
  Number.parseFloat(String(amount ?? '').replace(/,(?=\d{3}(?!\d))/g, '')) || 0;

/** Money is summed in sen, as whole numbers: a rest of nothing must not look like a debt. */
const senOf = (amount: Amount | undefined): number => Math.round(readAmount(amount) * 100);
const inRinggit = (sen: number): string => (sen / 100).toFixed(2);

const sumOf = (bills: InvoiceRecord[]): number => bills.reduce((sum, { total }) => sum + senOf(total), 0);

/** What bills cost together, with two decimals: "150.50". */
export const totalOf = (bills: InvoiceRecord[]): string => inRinggit(sumOf(bills));

/** Whether there is something to pay: credits may outweigh the bills. */
export const isPayable = (bills: InvoiceRecord[]): boolean => sumOf(bills) > 0;

/** What is owed by now: the bills that are unpaid or overdue. */
export const amountDue = (bills: InvoiceRecord[]): string =>
  totalOf(bills.filter(({ status }) => status === 'Unpaid' || status === 'Overdue'));

/** What is left of a total after the unit's account balance was used: "270.00", or "0". */
export function leftToPay(total: Amount, balance: Amount): string {
  const left = senOf(total) - Math.max(0, senOf(balance));
  return left > 0 ? inRinggit(left) : '0';
}
