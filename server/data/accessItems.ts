/*
 * Builds the sample handovers of keys and cards and the sample sign-offs of one unit. Both lists
 * are functions, so their dates are worked out from the day of the call. Dates pass through
 * `shownDay`, because these records carry them as ready text.
 */
import type { AccessItems, SignOff } from '../world';
import { day, daysFromNow, isoTime } from './dates';

/** Access items and sign-offs, by unit. */

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** "05 Jan 2024" for "2024-01-05". */
export function shownDay(date: string): string {
  // The day keeps its zero, while `Number` drops that of the month: "01" becomes 1 and picks index
  // 0, "Jan".
  const [year, month, dayOfMonth] = date.split('-');
  return `${dayOfMonth} ${months[Number(month) - 1]} ${year}`;
}

/**
 * One picture stands for all signatures here, of both sides of a handover and of the sign-offs.
 */
const signature = '/media/documents/signature.png';

/**
 * Spread into a transaction to add both sides of a handover, two minutes apart on the same day.
 */
const handedTo = (submitter: string, receiver: string, days: number) => ({
  signature_submit: signature,
  name_submit: submitter,
  signature_submit_datetime: `${shownDay(day(days))}, 10:05 AM`,
  signature_receive: signature,
  name_receive: receiver,
  signature_receive_datetime: `${shownDay(day(days))}, 10:07 AM`,
});

/**
 * The first transaction repeats appointment 802 of the sample appointments, with its day, start
 * and issue 7007, so the two have to be changed together.
 */
export const sampleAccessItems = (): AccessItems[] => [
  {
    unit_id: 1001,
    item_submitted: [
      { possessor: 'handler', name: 'Main Door Key', code: 'KEY-0112' },
      { possessor: 'manager', name: 'Access Card', code: 'CARD-8841' },
    ],
    item_transaction: [
      {
        status: 'Rectification Appointment',
        code: 'RA-000802',
        created_at: isoTime(daysFromNow(-2)),
        owner_name: 'Nur Aisyah binti Rahman',
        appointment_id: 802,
        appointment_date: shownDay(day(3)),
        appointment_time: '9:30 AM',
        Issues: [{ id: 7007, reference: '101-7007' }],
      },
      {
        status: 'Item submitted',
        code: 'AI-000145',
        created_at: isoTime(daysFromNow(-4)),
        owner_name: 'Nur Aisyah binti Rahman',
        items: [
          { name: 'Main Door Key', quantity: 2 },
          { name: 'Access Card', quantity: 1 },
        ],
        possession: 'Handler',
        remarks: 'For the repair of the kitchen cabinet.',
        ...handedTo('Nur Aisyah binti Rahman', 'Farid Hamzah', -4),
      },
      {
        status: 'Return',
        code: 'AI-000097',
        created_at: isoTime(daysFromNow(-40)),
        owner_name: 'Nur Aisyah binti Rahman',
        items: [{ name: 'Main Door Key', quantity: 2 }],
        possession: 'Owner',
        remarks: '',
        ...handedTo('Farid Hamzah', 'Nur Aisyah binti Rahman', -40),
      },
    ],
  },
];

/**
 * The index drives the rest: ids 961 to 963, references OA-0051 to OA-0053, and three items split
 * as 3 and 0, 2 and 1, then 1 and 2.
 */
export const sampleSignOffs = (): SignOff[] =>
  [-33, -12, -12].map((days, index) => ({
    id: 961 + index,
    unit_id: 1001,
    reference_no: `OA-00${index + 51}`,
    submitted_on: shownDay(day(days)),
    accepted: 3 - index,
    rejected: index,
    name: 'Nur Aisyah binti Rahman',
    signed_at: isoTime(daysFromNow(days)),
    signature,
  }));
