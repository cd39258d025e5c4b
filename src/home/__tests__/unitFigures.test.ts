import { newestFirst, type DashboardInfo } from '@/core/records';
import { readDashboard, weekOf } from '../unitFigures';

const visit = (status: string, issues: number, appointment_type = 'Rectification') => ({
  id: 1,
  appointment_type,
  status,
  issues: Array(issues).fill({}),
});

test.each<[string, DashboardInfo, object]>([
  [
    'keys were handed in for every issue',
    { pa_count: 3, appointment: [visit('Active', 2), visit('Active', 1)] },
    { bln_ReminderPA: false, intAppt: 2 },
  ],
  [
    'one visit was cancelled',
    { pa_count: 3, appointment: [visit('Active', 2), visit('CANCELLED', 1)] },
    { bln_ReminderPA: true },
  ],
  [
    'the count is a text, and an inspection covers no issue',
    { pa_count: '2', appointment: [visit('Active', 2), visit('Active', 1, 'Joint Inspection')] },
    { bln_ReminderPA: false },
  ],
  [
    'the management says what it waits for',
    { pa_count: '1', access_item_message: 'Bring the key.' },
    { bln_ReminderPA: true, strPendingAccessReminder: 'Bring the key.' },
  ],
  [
    'nothing waits any more',
    { pa_count: '0', appointment: [visit('Active', 1)] },
    { bln_ReminderPA: false, strPendingAccessReminder: 'before' },
  ],
  [
    'a handover is booked',
    { appointment: [{ id: 1, appointment_type: 'Handover', status: 'Active' }] },
    { bln_Block_MakeAppointment_Handover: true },
  ],
  [
    'a handover is done',
    { appointment: [{ id: 1, appointment_type: 'Handover', status: 'Done' }] },
    { bln_Block_MakeAppointment_Handover: false },
  ],
  [
    'invoices are due',
    { invoice_count: '4', poa_count: '2' },
    { blnWarningInvoice: true, invoiceCount: '4', intPOACount: 2, bln_POASignOff: true },
  ],
  ['no invoice is due', { invoice_count: '0' }, { blnWarningInvoice: false, bln_POASignOff: false }],
])('the dashboard when %s', (_case, dashboard, shown) => {
  expect(readDashboard(dashboard, 'before')).toMatchObject(shown);
});

test('issues are counted from Monday to Sunday and kept newest first', () => {
  // A Sunday belongs to the week before it.
  const { from, until } = weekOf(new Date(2024, 4, 12, 18));
  expect([new Date(from), new Date(until)]).toEqual([new Date(2024, 4, 6), new Date(2024, 4, 13)]);
  const issues = ['31/01/2024', '02/02/2024', '31/01/2024'].map((created_at, id) => ({ id, created_at }));
  expect(newestFirst(issues).map(({ id }) => id)).toEqual([1, 0, 2]);
});
