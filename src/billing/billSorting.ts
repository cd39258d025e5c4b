import { addDays, readDate } from '@/core/helpers/dates';
import { groupByDay, type Group } from '@/core/helpers/groups';
import { isSettled, type InvoiceRecord, type PaymentTransactionRecord, type BillKind } from './records';

/** How bills and payments stand in their lists: under which days, in which order, and what the filters leave. */

type DateOf<T> = (record: T) => string | undefined;

/** The earliest first; records without the date stand before all others. */
function sortByDate<T>(records: T[], dateOf: DateOf<T>, timeOf = (date: Date): number => date.getTime()): T[] {
  // Many records share a date: each is read once.
  const times = new Map<string, number>();
  const read = (text: string): number => {
    const date = readDate(text);
    const time = date ? timeOf(date) : 0;
    times.set(text, time);
    return time;
  };
  const timed = records.map((record) => {
    const text = dateOf(record) ?? '';
    return { record, time: times.get(text) ?? read(text) };
  });
  return timed.sort((a, b) => a.time - b.time).map(({ record }) => record);
}

const issued: DateOf<InvoiceRecord> = ({ invoice_date }) => invoice_date;
const expected: DateOf<InvoiceRecord> = ({ expected_date }) => expected_date;

/** What waits for its payment, in the order in which it shows: by days, the oldest first. */
export const pendingBills = (kind: BillKind, bills: InvoiceRecord[]): InvoiceRecord[] =>
  sortByDate(sortByDate(bills.filter(isPending[kind]), expected), issued, (date) => addDays(date, 0).getTime());

export const pendingGroups = (bills: InvoiceRecord[]): Group<InvoiceRecord>[] =>
  groupByDay(bills, { dateOf: issued, latestFirst: false });

/** One that isn't paid yet stands under the day of its last change. */
const paid: DateOf<PaymentTransactionRecord> = ({ payment_date, updated_at }) =>
  readDate(payment_date) ? payment_date : updated_at;

/** "Latest" and "Oldest" put the days in order; whatever else can be chosen is a status, or "All". */
const byDate = { heading: 'By Date', choices: ['Latest', 'Oldest'] };

export interface History<T> {
  filters: { heading: string; choices: string[] }[];
  /** Within a day the latest stands first, whatever the order of the days. */
  groupsOf: Record<'latest' | 'oldest', (records: T[]) => Group<T>[]>;
}

const billDays = (latestFirst: boolean) => (bills: InvoiceRecord[]) =>
  groupByDay(sortByDate(bills, expected).reverse(), { dateOf: issued, latestFirst });

const paymentDays = (latestFirst: boolean) => (payments: PaymentTransactionRecord[]) =>
  groupByDay(sortByDate(payments, paid).reverse(), { dateOf: paid, latestFirst, form: 'D MMM YYYY' });

export const billHistory: History<InvoiceRecord> = {
  filters: [byDate, { heading: 'By Status', choices: ['All', 'Overdue', 'Unpaid', 'Paid', 'Under Review', 'Cancelled'] }],
  groupsOf: { latest: billDays(true), oldest: billDays(false) },
};

export const paymentHistory: History<PaymentTransactionRecord> = {
  filters: [byDate, { heading: 'By Status', choices: ['All', 'Paid', 'Cancelled', 'Failed', 'Under Review'] }],
  groupsOf: { latest: paymentDays(true), oldest: paymentDays(false) },
};

export const passes =
  (choice: string) =>
  ({ status }: { status?: string }): boolean =>
    ['Latest', 'Oldest', 'All', status].includes(choice);

/** What stands under Pending. A deposit stays there until it is paid. */
export const isPending: Record<BillKind, (bill: InvoiceRecord) => boolean> = {
  invoices: (bill) => !isSettled(bill),
  deposits: ({ status }) => status !== 'Paid',
};
