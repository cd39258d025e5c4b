import type { Appointment, EotRequest } from '../world';
import { day } from './dates';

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

const request = {
  is_purchaser_representative: '0',
  purchaser_representative_name: '',
  purchaser_representative_contact: '',
  developer_representative_name: 'Azlan bin Yusof',
  group_name: 'Maju Bina Tiling Works',
};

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
