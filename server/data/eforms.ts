/*
 * Describes forms as data and supplies three of them with sample submissions. A form is a list of
 * fields in the order of display, built from short tuples by `residents`. A submission points to
 * its form by `form_id` and keeps its answers under the ids of that form's fields, so an answer
 * makes sense just together with the form.
 */
import { daysFromNow, shownTime } from './dates';

/** Forms that the management designed, and what residents have handed in. */

export interface FormField {
  /**
   * Text, and not always digits: 'start' and 'delivery' are ids too. It is unique within one form
   * but not across forms; '1' is a direction in one and a name in another.
   */
  id: string;
  type: string;
  required: 'Yes' | 'No';
  /**
   * For a field of type 'label' this holds HTML to show, and there is nothing to answer.
   */
  question: string;
  /** "non_official": for the resident; "appear_only_in_edit_page"; empty: for the management. */
  rules: string;
  /** Separated by line ends. */
  choices: string;
}

export interface Form {
  id: number;
  name: string;
  description: string;
  fields: FormField[];
}

/**
 * A submission's `status` is free text, so the category is the part that code can rely on. In the
 * samples, 'Approved' goes with `close_statuses` and 'Pending Review' with `lock_statuses`.
 */
type StatusCategory = 'further_action_statuses' | 'further_action_complete_statuses' | 'lock_statuses' | 'close_statuses';

/**
 * Read the answers by walking the form's fields: JavaScript lists keys such as 7 and 12 first and
 * in rising order, which isn't the order of the form. A field without an answer may simply be
 * absent.
 */
export interface Submission {
  id: number;
  unit_id: number;
  form_id: number;
  status: string;
  category: StatusCategory;
  /**
   * Text made for display, like "9 Mar 2025, 2:05 PM". It doesn't sort by time, so the order of
   * the list has to carry the age.
   */
  applied_at: string;
  /** Username. */
  applied_by: string;
  /** By the field's id: texts, lists of ticked choices, or the paths of pictures. */
  answers: Record<string, string | string[]>;
}

/**
 * `options` isn't a part of `FormField`; it is a convenience that `residents` turns into
 * `choices`.
 */
type Question = [id: string, type: string, question: string, more?: Partial<FormField> & { options?: string[] }];

/**
 * The defaults describe an optional field for the resident, and `more` is spread last so that it
 * can override them. `options` is taken out first, so it doesn't end up in the field: ['Minor',
 * 'Major'] becomes "Minor\r\nMajor", and no options give an empty text.
 */
const residents = (...questions: Question[]): FormField[] =>
  questions.map(([id, type, question, { options = [], ...more } = {}]) => ({
    id,
    type,
    question,
    required: 'No',
    rules: 'non_official',
    choices: options.join('\r\n'),
    ...more,
  }));

/**
 * `as const` keeps the type at 'Yes'; a plain string wouldn't fit `required`.
 */
const required = { required: 'Yes' } as const;
/**
 * Replaces the default 'non_official' of `residents`. It can be combined with `required`, since
 * the two set different keys.
 */
const management = { rules: '' };

/**
 * Submissions refer to these ids and to the ids of the fields, so changing one here strands the
 * answers stored under it.
 */
export const forms: Form[] = [
  {
    id: 501,
    name: 'Renovation Permit',
    description: 'Please apply at least seven days before the work begins. The deposit is returned after the final inspection.',
    // It has every kind of field. Their ids are those of a form that was changed often.
    fields: residents(
      [
        'intro',
        'label',
        '<p><b>Working hours</b> are 9 am to 5 pm, Monday to Saturday. Read the <a href="https://example.com/rules">house rules</a> first.</p>',
      ],
      ['12', 'auto_user_name_resident', 'Name of Applicant:', required],
      ['13', 'auto_resident_id_no', 'NRIC / Passport No.:', required],
      ['31', 'text', 'Contractor Company:', required],
      ['30', 'textarea', 'Description of Works:', required],
      ['7', 'radio', 'Type of Renovation:', { ...required, options: ['Minor', 'Major', 'Major, with hacking'] }],
      ['8', 'checkbox', 'Areas Involved:', { ...required, options: ['Kitchen', 'Bathroom', 'Living room', 'Balcony'] }],
      ['start', 'date', 'Start of Works:', required],
      ['delivery', 'datetime', 'First Delivery of Materials:'],
      ['21', 'file', 'Photo of the Area (before):', required],
      ['22', 'file', 'Approved Drawing:'],
      ['23', 'digital_signature', "Applicant's Signature:", required],
      ['40', 'text', 'Deposit Receipt No.:', { ...required, ...management }],
      ['41', 'user_name_management', 'Checked By:', { ...required, ...management }],
      ['42', 'textarea', "Management's Remarks:", { ...required, rules: 'appear_only_in_edit_page' }],
      ['43', 'file', 'Inspection Photo:', management],
      ['44', 'checkbox', 'Documents Received:', { ...required, ...management, options: ['Insurance', 'Worker list'] }],
      // The app is older than this kind.
      ['45', 'rating', 'How was your last renovation?', required],
    ),
  },
  {
    id: 502,
    name: 'Moving In / Moving Out',
    description: 'The service lift is reserved for two hours.',
    fields: residents(
      ['1', 'radio', 'Direction:', { ...required, options: ['Moving in', 'Moving out'] }],
      ['2', 'datetime', 'Date and Time:', required],
      ['3', 'text', 'Lorry Plate No.:'],
    ),
  },
  {
    id: 503,
    name: 'Access Card',
    description: '',
    fields: residents(
      ['1', 'text', 'Name on the Card:', required],
      ['2', 'date', 'Date of Birth:', required],
      ['3', 'checkbox', 'Reason:', { ...required, options: ['New resident', 'Lost card', 'Damaged card'] }],
      ['4', 'file', 'Portrait Photo:', required],
    ),
  },
];

/**
 * Runs when the samples are asked for, so the times follow the current day and carry the current
 * time of day.
 */
const at = (days: number) => shownTime(daysFromNow(days));

/** The newest is the last. */
export const sampleSubmissions = (): Submission[] => [
  {
    id: 7001,
    unit_id: 1001,
    form_id: 502,
    status: 'Approved',
    category: 'close_statuses',
    applied_at: at(-88),
    applied_by: 'owner',
    answers: { 1: 'Moving in', 2: '2025-03-01 10:00 AM', 3: 'BMX 4471' },
  },
  {
    id: 7002,
    unit_id: 1001,
    form_id: 503,
    status: 'Pending Review',
    category: 'lock_statuses',
    applied_at: at(-9),
    applied_by: 'owner',
    answers: { 1: 'Nur Aisyah binti Rahman', 2: '1988-07-14', 3: ['New resident'], 4: '/media/people/owner.png' },
  },
  {
    id: 7003,
    unit_id: 1001,
    form_id: 501,
    status: 'Further Action Required',
    category: 'further_action_statuses',
    applied_at: at(-3),
    applied_by: 'owner',
    answers: {
      12: 'Nur Aisyah binti Rahman',
      13: '880714-10-5512',
      31: 'Bina Jaya Renovation',
      30: 'New kitchen cabinets and wall tiles',
      7: 'Minor',
      8: ['Kitchen'],
      start: '2025-06-02',
      delivery: '2025-06-02 9:30 AM',
      21: '/media/defects/tile-chipped.jpg',
      23: '/media/documents/signature.png',
      40: 'RC-20418',
      42: 'Please add the approved drawing.',
      43: '/media/defects/tile-hollow.jpg',
      44: ['Insurance'],
    },
  },
];
