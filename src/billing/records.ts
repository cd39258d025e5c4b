/** Bills and payments of a unit, as the server sends them. Any text may be missing. */

/** Ringgit, as a text or a number. It shows as it came; whoever computes with it reads it with `readAmount`. */
export type Amount = string | number;

/** An invoice or a deposit bill. Its number tells it apart. */
export interface InvoiceRecord {
  invoice_number?: string;
  invoice_date?: string;
  /** Puts the bills of one day in order. */
  expected_date?: string;
  due_date?: string;
  /** "Unpaid", "Overdue", "Paid", "Under Review", "Cancelled" or another text. */
  status?: string;
  total?: Amount;
  /** `project` is who issued it. */
  bill?: { name?: string; project?: string };
  description?: string;
  remarks?: string;
  /** "deposit" for a deposit bill. */
  type?: string;
  /** The payment that settled it. */
  reference_number?: string;
}

export interface PaymentTransactionRecord {
  reference_number?: string;
  /** "Paid", "Pending", "Under Review", "Cancelled", "Failed", "Rejected" or another text. */
  status?: string;
  amount_paid?: Amount;
  /** Empty until it is paid. */
  payment_date?: string;
  updated_at?: string;
  created_at?: string;
  payment_method?: string;
  /** A label, a colon, and the numbers of the bills with commas between them. */
  description?: string;
  /** Why it was cancelled or rejected. */
  reason?: string;
}

interface BankAccount {
  account_name?: string;
  bank_name?: string;
  account_number?: string;
}

/** How a unit pays. */
export interface BillingConfiguration {
  /** Only the numbers 1 and 0 say whether bills can be paid so. */
  online_payment?: number;
  manual_payment?: number;
  /** The first is the one to pay into. */
  bank_accounts?: BankAccount[];
}

/** The two lists of bills that wait for their payment. */
export type BillKind = 'invoices' | 'deposits';

export const numberOf = ({ invoice_number }: InvoiceRecord): string => invoice_number ?? '';

export const isSettled = ({ status }: InvoiceRecord): boolean => status === 'Paid' || status === 'Under Review';
