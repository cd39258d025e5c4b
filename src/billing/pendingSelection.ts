import type { Id } from '@/core/records';
import type { BillKind } from './bills';
import type { InvoiceRecord } from './records';

type PendingSelection = Record<BillKind, InvoiceRecord[]>;

const byUnit = new Map<string, PendingSelection>();

/**
 * The bills of a unit that are ticked for the next payment. They belong to no screen: the hub and the details of a bill
 * show and change the same ones, until the bills load anew.
 */
export function pendingSelection(unit_id: Id | undefined): PendingSelection {
  const unit = String(unit_id ?? '');
  const ticked = byUnit.get(unit) ?? { invoices: [], deposits: [] };
  byUnit.set(unit, ticked);
  return ticked;
}
