import { day } from './dates';

/** Bills, payments and billing settings of the sample units. */

export interface Bill {
  unit_id: number;
  kind: 'invoice' | 'deposit';
  invoice_number: string;
  name: string;
  /** As the app gets it, here and there with a separator: "1,250.00". */
  total: string;
  status: 'Unpaid' | 'Overdue' | 'Paid' | 'Under Review' | 'Cancelled';
  /** "2025-03-09" */
  invoice_date: string;
  due_date: string;
  remarks: string | null;
  /** The payment that settled it, or that is to settle it once it is verified. */
  reference_number: string;
}

export interface Payment {
  unit_id: number;
  reference_number: string;
  /** Pending: the gateway hasn't told yet. */
  status: 'Paid' | 'Pending' | 'Under Review' | 'Cancelled' | 'Failed' | 'Rejected';
  amount_paid: string;
  /** How much of it comes from the unit's account. */
  from_balance: number;
  payment_method: string;
  /** The numbers of its bills. */
  invoices: string[];
  /** "2025-03-09 10:12:00"; empty until it is paid. */
  payment_date: string;
  created_at: string;
  reason: string;
  /** The picture of a payment that was made outside the app, and what its owner wrote. */
  proof?: string;
  remarks?: string;
}

export interface BillingAccount {
  unit_id: number;
  balance: number;
  deposit: number;
  online_payment: 0 | 1;
  manual_payment: 0 | 1;
}

type SampleBill = Pick<Bill, 'invoice_number' | 'name' | 'total' | 'status'> & Partial<Bill> & { issued: number; due: number };

/** Days are counted from today. */
const bills: SampleBill[] = [
  { invoice_number: 'INV-2051', name: 'Service charge', total: '320.00', status: 'Unpaid', issued: -2, due: 28 },
  { invoice_number: 'INV-2038', name: 'Sinking fund', total: '96.00', status: 'Unpaid', issued: -25, due: 5 },
  {
    invoice_number: 'INV-2017',
    name: 'Repair of the shared water pipe',
    total: '1,250.00',
    status: 'Overdue',
    issued: -39,
    due: -9,
    remarks: 'Your share of the repair on level 12, as agreed in the meeting of the owners.',
  },
  { invoice_number: 'INV-2013', name: 'Second parking bay', total: '150.00', status: 'Under Review', issued: -39, due: -9 },
  { invoice_number: 'INV-2009', name: 'Access card', total: '50.00', status: 'Cancelled', issued: -46, due: -16 },
  { invoice_number: 'INV-1992', name: 'Service charge', total: '320.00', status: 'Paid', issued: -33, due: -3 },
  { invoice_number: 'INV-1975', name: 'Sinking fund', total: '96.00', status: 'Paid', issued: -57, due: -27 },
  { invoice_number: 'DEP-0412', name: 'Renovation deposit', total: '1,000.00', status: 'Unpaid', issued: -4, due: 10 },
  { invoice_number: 'DEP-0398', name: 'Key deposit', total: '200.00', status: 'Under Review', issued: -20, due: 1 },
  { invoice_number: 'DEP-0351', name: 'Utility deposit', total: '500.00', status: 'Paid', issued: -88, due: -74 },
];

type SamplePayment = Pick<Payment, 'reference_number' | 'status' | 'amount_paid' | 'invoices'> &
  Partial<Payment> & { age: number };

const payments: SamplePayment[] = [
  {
    reference_number: 'PAY-1203',
    status: 'Under Review',
    amount_paid: '150.00',
    invoices: ['INV-2013'],
    age: 1,
    payment_method: 'Bank Transfer',
  },
  {
    reference_number: 'PAY-1197',
    status: 'Under Review',
    amount_paid: '200.00',
    invoices: ['DEP-0398'],
    age: 3,
    payment_method: 'Cheque',
  },
  { reference_number: 'PAY-1180', status: 'Paid', amount_paid: '320.00', invoices: ['INV-1992'], age: 12 },
  { reference_number: 'PAY-1179', status: 'Failed', amount_paid: '320.00', invoices: ['INV-1992'], age: 12 },
  {
    reference_number: 'PAY-1166',
    status: 'Rejected',
    amount_paid: '320.00',
    invoices: ['INV-1992'],
    age: 16,
    payment_method: 'Bank Transfer',
    reason: 'The slip shows another account. Please send the one of this transfer.',
  },
  { reference_number: 'PAY-1141', status: 'Paid', amount_paid: '96.00', invoices: ['INV-1975'], age: 41 },
  { reference_number: 'PAY-1102', status: 'Paid', amount_paid: '500.00', invoices: ['DEP-0351'], age: 80 },
];

export const sampleBills = (): Bill[] =>
  bills.map(({ issued, due, ...bill }) => ({
    unit_id: 1001,
    kind: bill.invoice_number.startsWith('DEP') ? 'deposit' : 'invoice',
    invoice_date: day(issued),
    due_date: day(due),
    remarks: null,
    reference_number:
      payments.find(({ invoices, status }) => status === bill.status && invoices.includes(bill.invoice_number))
        ?.reference_number ?? '',
    ...bill,
  }));

export const samplePayments = (): Payment[] =>
  payments.map(({ age, ...payment }) => {
    const time = `${day(-age)} 10:12:00`;
    const payment_date = payment.status === 'Failed' ? '' : time;
    return {
      unit_id: 1001,
      from_balance: 0,
      payment_method: 'Online Banking',
      created_at: time,
      reason: '',
      payment_date,
      ...payment,
    };
  });

/** Units that aren't listed have nothing on their account and take both ways of payment. */
export const sampleAccounts = (): BillingAccount[] => [
  { unit_id: 1001, balance: 45.5, deposit: 500, online_payment: 1, manual_payment: 1 },
];
