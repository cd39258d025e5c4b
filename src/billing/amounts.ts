import type { Amount, InvoiceRecord } from './records';

/** All that is computed with money. */

/** An amount as a number, as far as its text forms one: "1,250.00" is 1250. What is no number counts as 0. */
export const readAmount = (amount: Amount | undefined): number =>
  Number.parseFloat(String(amount ?? '').replace(/,(?=\d{3}(?!\d))/g, '')) || 0;

/** What bills cost together, with two decimals: "150.50". */
export const totalOf = (bills: InvoiceRecord[]): string =>
  bills.reduce((sum, { total }) => sum + readAmount(total), 0).toFixed(2);

/** What is owed by now: the bills that are unpaid or overdue. */
export const amountDue = (bills: InvoiceRecord[]): string =>
  totalOf(bills.filter(({ status }) => status === 'Unpaid' || status === 'Overdue'));

/** What is left of a total after the unit's account balance was used: "270.00", or "0". */
export function leftToPay(total: Amount, balance: Amount): string {
  const left = readAmount(total) - Math.max(0, readAmount(balance));
  return left > 0 ? left.toFixed(2) : '0';
}
