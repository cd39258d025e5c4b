import { unitOf } from './access';
import { day } from './data/dates';
import { Refusal, type Endpoints } from './frame';

/** Bills and payments of a unit. */

const invoices = [
  { invoice_number: 'INV-2051', name: 'Service charge', total: '320.00', due: 28 },
  { invoice_number: 'INV-2038', name: 'Sinking fund', total: '96.00', due: 5 },
];

const payments = [{ reference_number: 'PAY-1180', amount_paid: '320.00', age: 12, description: 'Invoice:INV-1992' }];

export const billing: Endpoints = {
  session: {
    '/bms/viewInvoice': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const invoice = invoices.find(({ invoice_number }) => invoice_number === call.fields.invoice_number);
      if (!invoice) throw new Refusal('Invoice not found.');
      const { invoice_number, name, total, due } = invoice;
      return {
        invoice: [
          {
            invoice_number,
            invoice_date: day(due - 30),
            expected_date: day(due),
            due_date: day(due),
            status: 'Unpaid',
            total,
            bill: { name, project: call.world.project(unit.project_id).project_name },
            description: name,
            remarks: '',
            type: 'invoice',
            reference_number: '',
          },
        ],
        invoice_pdf: '/media/documents/sample.pdf',
        account_balance: '0.00',
      };
    },

    '/bms/viewTransaction': (call) => {
      unitOf(call, call.fields.drawing_plan_id);
      const payment = payments.find(({ reference_number }) => reference_number === call.fields.reference_number);
      if (!payment) throw new Refusal('Payment not found.');
      const { reference_number, amount_paid, age, description } = payment;
      const date = `${day(-age)} 10:12:00`;
      return {
        transaction: [
          {
            reference_number,
            amount_paid,
            description,
            status: 'Success',
            payment_date: date,
            created_at: date,
            updated_at: date,
            payment_method: 'Online Banking',
            reason: '',
          },
        ],
        receipt_pdf: '/media/documents/sample.pdf',
      };
    },
  },
};
