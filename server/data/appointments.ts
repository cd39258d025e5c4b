/*
 * Supplies sample appointments, requests for more time, bookable slots and the terms shown for a
 * booking. The lists are built on each call, with days counted from today, so past and coming
 * entries keep their distance. Slots are computed from a pattern and not from the sample
 * appointments, so the two don't influence each other.
 */
import type { Appointment, EotRequest, Slot } from '../world';
import { day, daysFromNow } from './dates';

/** Appointments and requests for more time, by unit. */

export const sampleAppointments = (): Appointment[] => [
  { id: 801, unit_id: 1001, type: 'Handover', day: day(-92), from: '10:00 AM', to: '11:00 AM', status: 'Completed', issues: [] },
  // Covers one of the two issues that wait for access.
  {
    id: 802,
    unit_id: 1001,
    type: 'Rectification',
    day: day(3),
    from: '09:30 AM',
    to: '12:30 PM',
    status: 'Active',
    issues: [7007],
  },
  {
    id: 803,
    unit_id: 1001,
    type: 'Joint Inspection',
    day: day(11),
    from: '02:00 PM',
    to: '03:00 PM',
    status: 'Active',
    issues: [],
  },
  {
    id: 804,
    unit_id: 1001,
    type: 'Joint Inspection',
    day: day(-14),
    from: '04:00 PM',
    to: '05:00 PM',
    status: 'Cancelled',
    reason: 'Travelling that week',
    issues: [],
  },
  { id: 805, unit_id: 1007, type: 'Handover', day: day(6), from: '11:00 AM', to: '12:00 PM', status: 'Active', issues: [] },
];

/**
 * Spread first in each request, so that a field given there would win over the shared one.
 */
const request = {
  is_purchaser_representative: '0',
  purchaser_representative_name: '',
  purchaser_representative_contact: '',
  developer_representative_name: 'Azlan bin Yusof',
  group_name: 'Maju Bina Tiling Works',
};

/**
 * All belong to unit 1012. The two pending ones overlap, days 1 to 15 and days 4 to 11, and the
 * accepted one lies in the past.
 */
export const sampleEotRequests = (): EotRequest[] => [
  {
    ...request,
    id: 901,
    unit_id: 1012,
    status: 'Pending',
    reference_no: 'EOT-000231',
    extend_start_date: day(1),
    extend_end_date: day(15),
    remark_type: '2',
    remark_note: 'The matching tiles arrive next week.',
  },
  {
    ...request,
    id: 902,
    unit_id: 1012,
    status: 'Accepted',
    reference_no: 'EOT-000198',
    extend_start_date: day(-30),
    extend_end_date: day(-16),
    remark_type: '1',
    remark_note: '',
  },
  {
    ...request,
    id: 903,
    unit_id: 1012,
    status: 'Pending',
    reference_no: 'EOT-000240',
    extend_start_date: day(4),
    extend_end_date: day(11),
    remark_type: '3',
    remark_note: '',
  },
];

/** Working days of the next two months: some are full, some nearly. */
export function sampleSlots(): Slot[] {
  // The positions in `types` and `times` enter the ids and the taken counts, so reordering either
  // list changes both.
  const types = ['handover', 'joint_inspection'] as const;
  const times = ['09:30:00', '11:00:00', '14:00:00', '15:30:00', '17:00:00'];
  // `getDay` gives 0 for Sunday and 6 for Saturday; both leave 0 after `% 6` and are filtered out.
  // Public holidays aren't considered.
  const ahead = Array.from({ length: 60 }, (_, index) => index + 1).filter((days) => daysFromNow(days).getDay() % 6);
  // From here `index` counts the working days that are left, so the pattern of five repeats across
  // weekends.
  return ahead.flatMap((days, index) =>
    types.flatMap((type, offset) =>
      times.map((start_time, place): Slot => {
        // Each slot has four places. Where the pattern doesn't fill it, the remainder by 3 takes
        // at most two, so such a slot stays bookable.
        const created = 4;
        // The first day is open, the second full, the third has two slots left.
        const taken = index % 5 === 1 ? created : index % 5 === 2 && place > 1 ? created : (index + place + offset) % 3;
        // Each pair of day and type gets a block of ten ids, which is enough for the five times.
        // The fourth day (index 3), joint inspection (offset 1) and 14:00 (place 2) give 5000 + 7
        // * 10 + 2 = 5072.
        return { id: 5000 + (index * 2 + offset) * 10 + place, type, day: day(days), start_time, created, taken };
      }),
    ),
  );
}

/**
 * The keys are the same words as the slot types, so a slot's type can pick its terms.
 */
export const appointmentTerms = {
  handover: `<p>By booking this appointment you agree that:</p>
<ol>
<li>The owner, or a representative with a letter of authorisation, attends in person and brings the identity card or passport.</li>
<li>All outstanding sums, service charges and deposits are settled before the day of the handover.</li>
<li>Keys, access cards and the vacant possession letter are handed over once the unit was inspected together.</li>
<li>Defects that are found on the day are lodged in this app, at the place where they are. Work on them begins within thirty days.</li>
<li>The defect-liability period begins on the day of the handover, or fourteen days after the notice of vacant possession, whichever comes first.</li>
<li>An appointment can be cancelled in this app up to the day before. Whoever does not attend twice is deemed to have taken possession.</li>
</ol>
<p>Please allow about <b>one hour</b>. Parking is free for the first two hours at the visitor bays of the lobby.</p>`,
  joint_inspection: '<p>Please be at the unit on time. The inspection takes about <b>one hour</b>.</p>',
};
