/** Bills and payments of a unit, as the server sends them. Any text may be missing or null. */

type Text = string | null;

/** Ringgit, as a text or a number. It shows as it came; whoever computes with it reads it with `readAmount`. */
export type Amount = string | number | null;

/** An invoice or a deposit bill. Its number tells it apart. */
export interface InvoiceRecord {
  invoice_number: string;
  invoice_date?: Text;
  /** Puts the bills of one day in order. */
  expected_date?: Text;
  due_date?: Text;
  /** "Unpaid", "Overdue", "Paid", "Under Review", "Cancelled" or another text. */
  status?: Text;
  total?: Amount;
  /** `project` is who issued it. */
  bill?: { name?: Text; project?: Text } | null;
  description?: Text;
  remarks?: Text;
  /** "deposit" for a deposit bill. */
  type?: Text;
  /** The payment that settled it. */
  reference_number?: Text;
}

export interface PaymentTransactionRecord {
  reference_number: string;
  /** "Paid", "Pending", "Under Review", "Cancelled", "Failed", "Rejected" or another text. */
  status?: Text;
  amount_paid?: Amount;
  /** Empty until it is paid. */
  payment_date?: Text;
  updated_at?: Text;
  created_at?: Text;
  payment_method?: Text;
  /** A label, a colon, and the numbers of the bills with commas between them. */
  description?: Text;
  /** Why it was cancelled or rejected. */
  reason?: Text;
}

interface BankAccount {
  account_name?: Text;
  bank_name?: Text;
  account_number?: Text;
}

/** How a unit pays. */
export interface BillingConfiguration {
  /** Only the numbers 1 and 0 say whether bills can be paid so. */
  online_payment?: number;
  manual_payment?: number;
  /** The first is the one to pay into. */
  bank_accounts?: BankAccount[] | null;
}
