import { instant } from '@/core/helpers/dates';
import { words } from '@/core/helpers/text';
import { asList } from '@/core/records';
import { readAmount, totalOf } from './amounts';
import type { InvoiceRecord } from './records';

/** The rules for bills: which can be paid, which are ticked, and what a payment names of them. */

/** The two lists of bills that wait for their payment. */
export type BillKind = 'invoices' | 'deposits';

/** One that comes twice counts once: nobody owes it twice. */
export function eachOnce<T>(records: T[], numberOf: (record: T) => string): T[] {
  const seen = new Set<unknown>();
  return records.filter((record) => {
    const number = numberOf(record) || record;
    return !seen.has(number) && seen.add(number);
  });
}

/** The records of a reply, which come in groups that mean nothing here. Nothing where the reply says nothing of them. */
export function readRecords<T extends object>(lists: T[][] | undefined, numberOf: (record: T) => string): T[] | undefined {
  if (lists === undefined) return undefined;
  const records = asList(lists).flatMap(asList);
  return eachOnce(
    records.filter((record) => typeof record === 'object'),
    numberOf,
  );
}

export const numberOf = ({ invoice_number }: InvoiceRecord): string => invoice_number ?? '';

const isSettled = ({ status }: InvoiceRecord): boolean => status === 'Paid' || status === 'Under Review';

/** What stands under Pending. A deposit stays there until it is paid. */
export const isPending: Record<BillKind, (bill: InvoiceRecord) => boolean> = {
  invoices: (bill) => !isSettled(bill),
  deposits: ({ status }) => status !== 'Paid',
};

/** Whether the app may tick a bill by itself. The owner can tick the others too. */
export const isChosenByItself = (bill: InvoiceRecord): boolean => !isSettled(bill) && bill.status !== 'Cancelled';

export const holds = (chosen: InvoiceRecord[], { invoice_number }: InvoiceRecord): boolean =>
  chosen.some((bill) => bill.invoice_number === invoice_number);

export const toggle = (chosen: InvoiceRecord[], bill: InvoiceRecord): InvoiceRecord[] =>
  holds(chosen, bill) ? chosen.filter(({ invoice_number }) => invoice_number !== bill.invoice_number) : [...chosen, bill];

/** Whether all that the app would tick is ticked, so that the next press takes every tick away. */
export function isAllChosen(pending: InvoiceRecord[], chosen: InvoiceRecord[]): boolean {
  const ticked = new Set(chosen.map(numberOf));
  return chosen.length > 0 && pending.filter(isChosenByItself).every((bill) => ticked.has(numberOf(bill)));
}

/** What the owner ticked besides stays ticked. */
export const toggleAll = (pending: InvoiceRecord[], chosen: InvoiceRecord[]): InvoiceRecord[] =>
  isAllChosen(pending, chosen) ? [] : pending.filter((bill) => isChosenByItself(bill) || holds(chosen, bill));

/** What a payment says of its bills; `project` lists who issued them, each once. */
export const paymentOf = (bills: InvoiceRecord[]) => ({
  invoice_number: bills.map(numberOf),
  total_amount: totalOf(bills),
  count: bills.length,
  project: [...new Set(bills.map(({ bill }) => bill?.project ?? ''))].filter(Boolean),
});

/** What changes of a bill when it is paid or called off, and what it costs. */
const standing = (bill: InvoiceRecord): string =>
  [isChosenByItself(bill) || bill.status, bill.reference_number || '', readAmount(bill.total)].join();

/** Those of the chosen bills that stand among the server's as the owner saw them. One that is overdue by now hasn't changed. */
export const unchanged = (chosen: InvoiceRecord[], bills: InvoiceRecord[]): InvoiceRecord[] =>
  chosen.filter((seen) => bills.some((bill) => numberOf(bill) === numberOf(seen) && standing(bill) === standing(seen)));

const day = 86_400_000;

/** How far a bill is from the moment when it falls due, in begun days. */
export function dueLabel(due_date: string | null | undefined, now = Date.now()): string {
  const days = Math.ceil((instant(due_date) - now) / day);
  if (Number.isNaN(days)) return '';
  if (days > 0) return `Due in ${days} day(s)`;
  return days < 0 ? `Overdue by ${-days} day(s)` : 'Due today';
}

/** How many bills a payment was for, by its description: a label, one colon and their numbers. */
export function countPaid(description: string | null | undefined): number | undefined {
  const [, numbers, more] = words(description).split(':');
  return numbers === undefined || more !== undefined ? undefined : numbers.split(',').length;
}
