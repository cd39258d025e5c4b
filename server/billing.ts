/*
 * Answers the billing calls from the lists in `world`, which it changes in place: bills, payments,
 * accounts and files. A session call first finds the unit, then looks up bills and payments within
 * that unit. A new payment passes all checks, is stored as Pending, and then either goes to the
 * gateway or is settled at once. The gateway call comes later, finds the payment by its reference,
 * and settles it or marks it Failed. Bills are closed through `settle`, which writes the payment's
 * reference on them, and cancelling uses that reference to open them again.
 */
import { projectOf, unitOf } from './access';
import type { Bill, BillingAccount, Payment } from './data/billing';
import { isoTime } from './data/dates';
import { textPdf } from './data/documents';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';
import type { Unit, World } from './world';

/** Bills, deposits and payments of a unit, and the page of the payment gateway. */

const amount = (text: string) => Number(text.replaceAll(',', ''));
/**
 * Totals are text and may hold separators, so "1,250.00" and "320.00" are read as 1250 and 320 and
 * give 1570. An empty list gives 0.
 */
const sum = (bills: Bill[]) => bills.reduce((total, bill) => total + amount(bill.total), 0);

/** The unit that a request is about; it has to name its project too. */
function billedUnit(call: Call): Unit {
  const unit = unitOf(call, call.fields.drawing_plan_id);
  // Both ids come from the request, so a unit that exists but lies in another project is refused
  // like an unknown one.
  if (projectOf(call, call.fields.project_id).id !== unit.project_id) throw new Refusal('Unit not found.');
  return unit;
}

/**
 * Finds the account or adds one with zero sums and both ways of payment open, so even a call that
 * just reads can lengthen `world.accounts`. The stored object itself is returned, which is why the
 * subtraction in `settle` lasts.
 */
function accountOf(world: World, unit_id: number): BillingAccount {
  const known = world.accounts.find((account) => account.unit_id === unit_id);
  if (known) return known;
  const account: BillingAccount = { unit_id, balance: 0, deposit: 0, online_payment: 1, manual_payment: 1 };
  world.accounts.push(account);
  return account;
}

/**
 * The unit is part of the search, so an invoice of another unit gets the same refusal as a number
 * that doesn't exist. The comparison is strict: the number has to arrive as text.
 */
function billOf({ world }: Call, unit: Unit, number: unknown): Bill {
  const bill = world.bills.find(({ unit_id, invoice_number }) => unit_id === unit.id && invoice_number === number);
  if (!bill) throw new Refusal('Invoice not found.');
  return bill;
}

/**
 * Works like `billOf`, within one unit. The gateway can't use it, because its request names no
 * unit.
 */
function paymentOf({ world }: Call, unit: Unit, reference: unknown): Payment {
  const payment = world.payments.find(({ unit_id, reference_number }) => unit_id === unit.id && reference_number === reference);
  if (!payment) throw new Refusal('Payment not found.');
  return payment;
}

/**
 * Taking `unit_id`, `kind` and `name` out keeps them from the top level of the record; the name
 * moves into the nested `bill` and the kind becomes `type`. The spread makes a new object, so the
 * stored bill stays as it is.
 */
const billRecord = (world: World, { unit_id, kind, name, ...bill }: Bill) => ({
  ...bill,
  expected_date: bill.due_date,
  bill: { name, project: world.project(world.unit(unit_id).project_id).project_name },
  description: `${name}, unit ${world.unit(unit_id).name}`,
  type: kind,
});

/**
 * The undefined values stand after the spread so that they cover the stored ones, and
 * `JSON.stringify` leaves such keys out. A payment that isn't settled has an empty `payment_date`,
 * so `updated_at` falls back to the time of creation.
 */
const paymentRecord = ({ invoices, ...payment }: Payment) => ({
  ...payment,
  from_balance: undefined,
  proof: undefined,
  remarks: undefined,
  description: `Invoice: ${invoices.join(', ')}`,
  updated_at: payment.payment_date || payment.created_at,
});

/** The lists come in groups, by month. */
function byMonth<T>(records: T[], dateOf: (record: T) => string): T[][] {
  // A Map keeps the order in which keys were first set, so the groups follow the order of the
  // records and nothing is sorted here.
  const months = new Map<string, T[]>();
  for (const record of records) {
    // The first seven characters are year and month: "2025-03-09 10:12:00" falls under "2025-03".
    // The year keeps March of two years apart.
    const month = dateOf(record).slice(0, 7);
    months.set(month, [...(months.get(month) ?? []), record]);
  }
  return [...months.values()];
}

function billLists(call: Call, kind: Bill['kind']) {
  const unit = billedUnit(call);
  const bills = call.world.bills.filter((bill) => bill.unit_id === unit.id && bill.kind === kind);
  return byMonth(
    bills.map((bill) => billRecord(call.world, bill)),
    ({ invoice_date }) => invoice_date,
  );
}

/** Writes a document and gives its address. */
function document({ world }: Call, name: string, lines: string[]): string {
  // The path is also the key in `world.files`, so writing a document of the same name again
  // replaces the earlier content.
  const path = `/media/billing/${name}.pdf`;
  world.files.set(path, { name, type: 'application/pdf', content: textPdf(lines) });
  return path;
}

/** The bills of a payment are paid, or wait until it is verified. */
function settle(world: World, payment: Payment, status: 'Paid' | 'Under Review'): void {
  // The date is stamped for both outcomes, so a payment under review has a `payment_date` too.
  Object.assign(payment, { status, payment_date: isoTime(new Date()) });
  // The share from the account is taken here and not when the payment is created, so a payment
  // that fails at the gateway leaves the balance alone.
  accountOf(world, payment.unit_id).balance -= payment.from_balance;
  // Bills are matched by number without the unit, which relies on invoice numbers being unique
  // across units. The reference written here is what a cancellation searches for.
  for (const bill of world.bills)
    if (payment.invoices.includes(bill.invoice_number))
      Object.assign(bill, { status, reference_number: payment.reference_number });
}

/**
 * Checked when a payment is made and again when the gateway answers. Bills that are paid, under
 * review or cancelled can't enter a payment.
 */
export const isDue = ({ status }: Bill) => status === 'Unpaid' || status === 'Overdue';

/**
 * Serves as the list of accepted types as well as their names: "cash", for example, finds nothing
 * and is refused.
 */
const ways: Record<string, string> = {
  online: 'Online Banking',
  cheque: 'Cheque',
  bank_transfer: 'Bank Transfer',
  ewallet: 'eWallet',
};

export const billing: Endpoints = {
  open: {
    // What the owner does on the gateway's page, which knows the payment by its reference alone.
    '/gateway': ({ fields, world }) => {
      const payment = world.payments.find(({ reference_number }) => reference_number === fields.reference_number);
      // An unknown reference gives undefined, which isn't 'Pending' either, so it is refused in
      // the same way. The check also keeps a payment from being settled twice, which would take
      // its share from the balance again.
      if (payment?.status !== 'Pending') throw new Refusal('This payment is closed.');
      const bills = world.bills.filter(({ invoice_number }) => payment.invoices.includes(invoice_number));
      // The bills may have changed while the gateway's page was open. If two pending payments
      // cover INV-2051 and the first is paid, the second finds the bill no longer due and fails,
      // even with `paid` set.
      if (fields.paid && bills.every(isDue)) settle(world, payment, 'Paid');
      else payment.status = 'Failed';
      return { status: payment.status };
    },
  },

  session: {
    '/bms/getInvoice': (call) => {
      const invoices = billLists(call, 'invoice');
      const unit = billedUnit(call);
      const { balance, deposit, online_payment, manual_payment } = accountOf(call.world, unit.id);
      const account_name = `${call.world.project(unit.project_id).project_name} Management`;
      return {
        invoices,
        account_balance: balance.toFixed(2),
        floating_deposit: deposit.toFixed(2),
        configuration: {
          online_payment,
          manual_payment,
          bank_accounts: [{ account_name, bank_name: 'Bank Seri Negara', account_number: '5140 2288 0917' }],
        },
      };
    },

    '/bms/getDeposit': (call) => ({ desposit: billLists(call, 'deposit') }),

    '/bms/getPayment': (call) => {
      const unit = billedUnit(call);
      const payments = call.world.payments.filter(({ unit_id }) => unit_id === unit.id);
      // Grouped by creation, since `payment_date` is empty for payments that are pending.
      return { transaction: byMonth(payments.map(paymentRecord), ({ created_at }) => created_at) };
    },

    '/bms/viewInvoice': (call) => {
      const unit = billedUnit(call);
      // The kind isn't checked, so the number of a deposit is accepted here as well.
      const bill = billOf(call, unit, call.fields.invoice_number);
      const { invoice_number, name, total, due_date } = bill;
      return {
        invoice: [billRecord(call.world, bill)],
        invoice_pdf: document(call, invoice_number, [
          `Invoice ${invoice_number}`,
          name,
          `Unit ${unit.name}`,
          `RM ${total}`,
          `Due on ${due_date}`,
        ]),
        account_balance: accountOf(call.world, unit.id).balance.toFixed(2),
      };
    },

    '/bms/viewTransaction': (call) => {
      const unit = billedUnit(call);
      const payment = paymentOf(call, unit, call.fields.reference_number);
      const { reference_number, amount_paid, invoices, status } = payment;
      // Used for the receipt, which is written for a Paid payment alone; with another status the
      // address stays empty and no file is made.
      const lines = [`Receipt ${reference_number}`, `RM ${amount_paid}`, `Unit ${unit.name}`, ...invoices];
      return {
        transaction: [paymentRecord(payment)],
        receipt_pdf: status === 'Paid' ? document(call, reference_number, lines) : '',
      };
    },

    '/bms/makePaymentTransaction': (call) => {
      const { fields, world } = call;
      const unit = unitOf(call, fields.drawing_plan_id);
      const account = accountOf(world, unit.id);
      // Decides which switch of the account applies: cheque, bank transfer and eWallet all fall
      // under `manual_payment`.
      const online = fields.payment_type === 'online';
      const payment_method = ways[String(fields.payment_type)];
      if (!payment_method || !account[online ? 'online_payment' : 'manual_payment'])
        throw new Refusal('This payment type is not available.');
      // Without the Set, a number sent twice would count twice in the total. A missing field
      // becomes an empty list, which is refused below.
      const numbers = [...new Set((fields.invoice_number ?? []) as string[])];
      const bills = numbers.map((number) => billOf(call, unit, number));
      const closed = bills.find((bill) => !isDue(bill));
      if (closed) throw new Refusal(`Invoice ${closed.invoice_number} can't be paid: it is ${closed.status.toLowerCase()}.`);
      const total = sum(bills);
      // The sum has to match as text, with two decimals and no separator: for "1,250.00" and
      // "320.00" the app must send "1570.00".
      if (!bills.length || fields.total_amount !== total.toFixed(2)) throw new Refusal('The total amount is not right.');
      const [proof] = (fields.attachment ?? []) as Upload[];
      // A manual payment needs a first attachment that isn't empty; an online one may come
      // without.
      if (!online && !proof?.content.length) throw new Refusal('The attachment field is required.');

      // The refusals all come before this point, so a refused request leaves no payment behind.
      // With a balance of 45.50 and a total of 320.00, `from_balance` becomes 45.50; with a total
      // of 30.00 it is capped at 30.00.
      const payment: Payment = {
        unit_id: unit.id,
        reference_number: `PAY-${world.newId()}`,
        status: 'Pending',
        amount_paid: total.toFixed(2),
        from_balance: fields.account_balance === true ? Math.min(account.balance, total) : 0,
        payment_method,
        invoices: numbers,
        payment_date: '',
        created_at: isoTime(new Date()),
        reason: '',
        proof: proof && world.keep(proof),
        remarks: fields.remarks as string | undefined,
      };
      // New payments go to the front, and the filtered lists and the statement keep that order.
      world.payments.unshift(payment);
      const { reference_number } = payment;
      const rest = (total - payment.from_balance).toFixed(2);
      // If the balance covers everything, the rest is "0.00", which is 0 as a number, and the
      // payment is settled without the gateway. Otherwise it stays Pending until the gateway's
      // call.
      if (online && Number(rest)) return [`/media/gateway/index.html?reference=${reference_number}&amount=${rest}`];
      settle(world, payment, online ? 'Paid' : 'Under Review');
      return { reference_number, status: payment.status };
    },

    '/bms/cancelPaymentTransaction': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const payment = paymentOf(call, unit, call.fields.reference_number);
      // Manual payments get this status from `settle`; an online one goes from Pending to Paid or
      // Failed and so can't be cancelled here.
      if (payment.status !== 'Under Review') throw new Refusal('This payment can no longer be cancelled.');
      if (!call.fields.remarks) throw new Refusal('The remarks field is required.');
      Object.assign(payment, { status: 'Cancelled', reason: call.fields.remarks });
      // Clearing the reference cuts the tie to the cancelled payment, so a later payment can claim
      // the bill.
      for (const bill of call.world.bills)
        if (bill.reference_number === payment.reference_number) Object.assign(bill, { status: 'Unpaid', reference_number: '' });
      return { reference_number: payment.reference_number };
    },

    '/bms/getAccountStatement': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const months = String(call.fields.durations);
      // After this check the text is "3" or "6", so it can be used as a number, in the file name
      // and in the reply's key.
      if (!['3', '6'].includes(months)) throw new Refusal('The durations field is invalid.');
      const since = new Date();
      since.setMonth(since.getMonth() - Number(months));
      // Times in this form are padded and begin with the year, so comparing them as text is
      // comparing them in time.
      const payments = call.world.payments.filter(
        ({ unit_id, status, created_at }) => unit_id === unit.id && status === 'Paid' && created_at >= isoTime(since),
      );
      const lines = payments.map(
        ({ created_at, reference_number, amount_paid }) => `${created_at.slice(0, 10)}   ${reference_number}   RM ${amount_paid}`,
      );
      // Named by unit and period, as in "statement-1001-3", so a new request for the same period
      // replaces the older file.
      const path = document(call, `statement-${unit.id}-${months}`, [
        `Statement of ${months} months`,
        `Unit ${unit.name}`,
        ...lines,
      ]);
      return { [`acc_statement_${months}_month`]: path };
    },
  },
};
