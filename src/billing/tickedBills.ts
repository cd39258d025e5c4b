import type { Id } from '@/core/records';
import type { BillKind } from './bills';
import type { InvoiceRecord } from './records';

type TickedBills = Record<BillKind, InvoiceRecord[]>;

const byUnit = new Map<string, TickedBills>();

/**
 * The bills of a unit that are ticked for the next payment. They belong to no screen: the hub and the details of a bill
 * show and change the same ones, until the bills load anew.
 */
export function tickedBills(unit_id: Id | undefined): TickedBills {
  const unit = String(unit_id ?? '');
  const ticked = byUnit.get(unit) ?? { invoices: [], deposits: [] };
  byUnit.set(unit, ticked);
  return ticked;
}
