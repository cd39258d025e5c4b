/*
 * Supplies the texts, the dates and the first nominee of two medical offers. The hotline record
 * and the nominees come from functions that build new objects at each call. checkUp is built once
 * when the module loads, so the bounds of its years stay as they are while the server runs.
 */
import { day } from './dates';

/** The emergency hotline and the yearly check-up that a partner hospital gives. */

export interface EmergencyCall {
  pop_title: string;
  /** HTML; the terms show only when there are any. */
  pop_description: string;
  /** HTML */
  disclamer: string;
  hotline: string;
}

export const emergencyCall = (): EmergencyCall => ({
  pop_title: 'Before You Call',
  pop_description:
    '<p>This hotline is for <b>emergencies</b> in your home. A medical team of the partner hospital sets out at once.</p><ul><li>Say your block, floor and unit first.</li><li>Unlock the door if you can.</li><li>An ambulance is charged to your account.</li></ul>',
  disclamer: '<p>Use this button for <b>emergencies only</b>. Charges apply.</p>',
  hotline: '03-5555 0199',
});

/** Somebody who gets a check-up. */
export interface Nominee {
  id: number;
  unit_id: number;
  /**
   * Counts from 1, while the array checkUp.years is indexed from 0.
   */
  year: 1 | 2 | 3;
  status: string;
  name: string;
  ic_number: string;
  contact: string;
  email: string;
  /** The voucher, as its code holds it. */
  uuid: string;
  qr_status: string;
  submit_at: string;
}

/**
 * The years join without gap or overlap: the first ends at day 214, the second starts at day 215,
 * and each has 365 days with both ends counted. The limit of two nominees is also written out in
 * the first term, so the two have to change together.
 */
export const checkUp = {
  max_nominees: 2,
  tnc: `<h3>Medical Check-Up</h3>${[
    'Each unit may nominate two people in every registration year.',
    'A nominee must be at least 18 years old on the day of the check-up.',
    'The voucher holds for one check-up and can be redeemed once. It is not exchanged for cash.',
    'Please fast for eight hours before the check-up. Water is allowed.',
    'The report is given to the nominee alone.',
    'Nominees can’t be exchanged once they have been submitted.',
    'The hospital may change the day of a check-up and informs the nominee in time.',
    'A check-up that was missed twice is forfeited, and the place stays taken for the year.',
    'Further examinations are charged by the hospital.',
    'The offer ends with the ownership of the unit.',
    'Personal details are passed on to the hospital for the check-up only.',
  ]
    .map((term) => `<p>${term}</p>`)
    .join('')}`,
  /** The registration years. */
  years: [
    { start_date: day(-150), end_date: day(214) },
    { start_date: day(215), end_date: day(579) },
    { start_date: day(580), end_date: day(944) },
  ],
};

/**
 * Submitted 40 days ago, which lies in the first registration year, as that began 150 days ago. It
 * takes one of the two places that unit 1001 has in that year.
 */
export const sampleNominees = (): Nominee[] => [
  {
    id: 8101,
    unit_id: 1001,
    year: 1,
    status: 'submitted',
    name: 'Rahman bin Yusof',
    ic_number: '550312-10-5521',
    contact: '0125550107',
    email: 'rahman.yusof@example.com',
    uuid: 'b7f0c2d4-6a51-4c1e-9d38-2f6e0a9c7b15',
    qr_status: 'Available',
    submit_at: day(-40),
  },
];
