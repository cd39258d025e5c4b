import { Global } from '@/core/Global';
import { asList, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { callServer, type CallingScreen, type ServerCall } from '@/core/server/call';
import { policies, type Policy } from '@/core/server/policies';
import {
  numberOf,
  type Amount,
  type BillingConfiguration,
  type InvoiceRecord,
  type PaymentTransactionRecord,
  type BillKind,
} from './records';

/** What the billing screens ask the server. */

/** The rules of every billing request: it sends no description of the phone, and each failure is told. */
export const billing = {
  os: false,
  information: false,
  policy: policies.unlogged,
  rules: { empty: 'refusal' },
} satisfies Partial<ServerCall>;

/** Whose bills are asked for. */
export interface BilledUnit {
  project_id: Id;
  unit_id: Id;
}

type Lists<T> = T[][];

interface ListReply {
  invoices?: Lists<InvoiceRecord>;
  /** The server spells it so. */
  desposit?: Lists<InvoiceRecord>;
  transaction?: Lists<PaymentTransactionRecord>;
  account_balance?: Amount;
  floating_deposit?: Amount;
  configuration?: BillingConfiguration;
}

async function ask<T>(screen: CallingScreen, { project_id, unit_id }: BilledUnit, call: Partial<ServerCall> & { path: string }) {
  const fields = { project_id, drawing_plan_id: unit_id, ...(call.fields as object) };
  const outcome = await callServer<T>({ ...billing, ...call, fields, rules: { ...billing.rules, ...call.rules }, screen });
  return { outcome, reply: outcome.ok ? (outcome.data ?? ({} as T)) : undefined };
}

/** For lists that may be empty: servers refuse those. */
export const refusedInSilence = { refusal: 'silent' } satisfies Partial<Policy>;

/** Where records show already, a refusal says something else, which is told. Whoever has pulled the list hears its words. */
export const refusalRules = (shown: unknown, isPulled?: boolean): Partial<Policy> =>
  asList(shown as []).length ? {} : isPulled ? { empty: 'silent' } : refusedInSilence;

/** The bills of one kind and, with the invoices, how the unit stands and pays. */
export async function fetchBills(kind: BillKind, unit: BilledUnit, screen: CallingScreen, rules?: Partial<Policy>) {
  const [path, member] =
    kind === 'invoices'
      ? ([Global.BILLINGS_GETINVOICE, 'invoices'] as const)
      : ([Global.BILLINGS_GETDEPOSIT, 'desposit'] as const);
  const { outcome, reply } = await ask<ListReply>(screen, unit, { path, lists: [member], rules });
  return { outcome, ...reply, bills: readRecords(reply?.[member], numberOf) };
}

export async function fetchPayments(unit: BilledUnit, screen: CallingScreen, rules?: Partial<Policy>) {
  const call = { path: Global.BILLINGS_GETPAYMENT, lists: ['transaction'], rules };
  const { outcome, reply } = await ask<ListReply>(screen, unit, call);
  return { outcome, payments: readRecords(reply?.transaction, ({ reference_number }) => reference_number ?? '') };
}

interface InvoiceReply {
  invoice?: InvoiceRecord[];
  invoice_pdf?: string;
  account_balance?: Amount;
}

/** Fetches a bill with its document. One without a number leads nowhere. */
export async function fetchInvoice(invoice_number: string | undefined, unit: BilledUnit, screen: CallingScreen) {
  if (!invoice_number) return undefined;
  const fields = { invoice_number };
  const { reply } = await ask<InvoiceReply>(screen, unit, {
    path: Global.BILLINGS_VIEWINVOICE,
    lists: ['invoice'],
    fields,
  });
  const [item] = asList(reply?.invoice);
  if (reply && !item) screen.alertDialog('Alert', 'No invoice found.');
  return item && { item, invoice_pdf: reply?.invoice_pdf ?? '', account_balance: reply?.account_balance, ...unit };
}

interface PaymentReply {
  transaction?: PaymentTransactionRecord[];
  receipt_pdf?: string;
}

/** Fetches a payment with its receipt, as `fetchInvoice` does a bill. */
export async function fetchPayment(reference_number: string | undefined, unit: BilledUnit, screen: CallingScreen) {
  if (!reference_number) return undefined;
  const fields = { reference_number };
  const { reply } = await ask<PaymentReply>(screen, unit, {
    path: Global.BILLINGS_VIEWTRANSACTION,
    lists: ['transaction'],
    fields,
  });
  const item = asList(reply?.transaction);
  if (reply && !item.length) screen.alertDialog('Alert', 'No payment found.');
  return item.length ? { item, receipt_pdf: reply?.receipt_pdf ?? '', ...unit } : undefined;
}

/** For a press: opens a payment of which only the number is known. */
export async function openPaymentDetails(
  reference_number: string | undefined,
  unit: BilledUnit,
  screen: Screen,
  prev_title?: string,
): Promise<void> {
  const found = await screen.readFirst((press) => fetchPayment(reference_number, unit, press));
  if (found) screen.open('PaymentDetailsScreen', { ...found, prev_title });
}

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
