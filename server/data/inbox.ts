/*
 * Builds the notifications that the server starts with. A fixed table stores each one's age as a
 * day offset; the exported function swaps the offset for a shown time and adds an id and a read
 * flag. Nothing sorts the result, so the table itself must stay in order.
 */
import type { Notification } from '../world';
import { daysFromNow, shownTime } from './dates';

/** The notifications that wait when the server starts, the newest first: one of each kind. */

type Sample = Omit<Notification, 'id' | 'date_time' | 'read_status'> & { days: number };

/**
 * The issue ids refer to numbers that sampleIssues counts out by position, so reordering its rows
 * makes these entries point at other issues.
 */
const samples: Sample[] = [
  {
    days: 0,
    unit_id: 1001,
    type: 'appointment_reminder',
    appointment_id: 802,
    message: 'Your rectification appointment is in 3 days. Somebody should be at home.',
  },
  { days: 0, unit_id: 1001, type: 'start_fix', issue_id: 7011, by: 'Maju Bina Tiling Works' },
  { days: -1, unit_id: 1001, type: 'status', issue_id: 7007 },
  {
    days: -2,
    unit_id: 1001,
    type: 'invoice_ready',
    title: 'Service charge',
    message: 'Invoice "INV-2051" is ready.',
    invoice_number: 'INV-2051',
  },
  {
    days: -3,
    unit_id: 1002,
    type: 'clearance_letter',
    message: 'The clearance letter of your unit is out. Please book the handover.',
  },
  {
    days: -6,
    unit_id: 1001,
    type: 'payment_reminder',
    title: '',
    message: 'Invoice "INV-2038" is due in 5 days.',
    invoice_number: 'INV-2038',
  },
  { days: -9, unit_id: 1001, type: 'new_info', issue_id: 7004, by: 'Azlan bin Yusof' },
  {
    days: -12,
    unit_id: 1001,
    type: 'payment_received',
    title: 'Thank you',
    message: 'We received RM 320.00.',
    reference_number: 'PAY-1180',
  },
  {
    days: -26,
    unit_id: 1001,
    type: 'issue_rating',
    issue_id: 7017,
    message: 'How did we do with 101-7017? Please rate the work.',
  },
  {
    days: -30,
    unit_id: 1012,
    type: 'eot_created',
    message: 'Maju Bina Tiling Works asks for more time: EOT-000231.',
  },
];

/**
 * Ids follow the position, from 5001 to 5010 for these ten, so an entry put in front shifts all
 * the others. Times are worked out at each call.
 */
export const sampleNotifications = (): Notification[] =>
  samples.map(({ days, ...notification }, index) => ({
    ...notification,
    id: 5001 + index,
    read_status: 0,
    date_time: shownTime(daysFromNow(days)),
  }));
