import type { BillKind } from './bills';
import type { InvoiceRecord } from './records';

/**
 * The bills that are ticked for the next payment. They belong to no screen: the hub and the details of a bill
 * show and change the same ones, until the bills load anew.
 */
export const PendingSelection: Record<BillKind, InvoiceRecord[]> = { invoices: [], deposits: [] };
