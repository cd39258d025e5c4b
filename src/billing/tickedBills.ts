import type { Id } from '@/core/records';
import { ofSession } from '@/core/session/sessionMark';
import { numberOf, isSettled, type InvoiceRecord, type BillKind } from './records';

type PendingSelection = Record<BillKind, InvoiceRecord[]>;

const byUnit = ofSession(() => new Map<string, PendingSelection>());

/**
 * The bills of a unit that are ticked for the next payment. They belong to no screen: the hub and the details of a bill
 * show and change the same ones, until the bills load anew.
 */
export function pendingSelection(unit_id: Id | undefined): PendingSelection {
  const unit = String(unit_id ?? '');
  const ticked = byUnit().get(unit) ?? { invoices: [], deposits: [] };
  byUnit().set(unit, ticked);
  return ticked;
}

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
