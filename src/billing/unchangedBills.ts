import { readAmount } from './amounts';
import { numberOf, type InvoiceRecord } from './records';
import { isChosenByItself } from './tickedBills';

/** What changes of a bill when it is paid or called off, and what it costs. */
const standing = (bill: InvoiceRecord): string =>
  [isChosenByItself(bill) || bill.status, bill.reference_number || '', readAmount(bill.total)].join();

/** Those of the chosen bills that stand among the server's as the owner saw them. One that is overdue by now hasn't changed. */
export const unchanged = (chosen: InvoiceRecord[], bills: InvoiceRecord[]): InvoiceRecord[] =>
  chosen.filter((seen) => bills.some((bill) => numberOf(bill) === numberOf(seen) && standing(bill) === standing(seen)));
