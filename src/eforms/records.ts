import type { Id } from '@/core/records';

/** Forms and what was handed in, as the server sends them. */

/** One question of a form, or a text between questions. */
export interface EformField {
  id?: Id;
  /** How it is answered; `FormField` has a table of the kinds. */
  type?: string;
  /** "Yes" or "No" */
  required?: string;
  question?: string;
  /** Who fills it in: "non_official" is the resident, all others are the management. */
  rules?: string;
  /** All choices, with a line end between them. */
  choices?: string;
}

/** What the server keeps of an answer: a text, the ticked choices, or where the picture lies. */
export interface EformAnswer {
  item_id?: Id;
  item_value?: unknown;
}

/** A form that the project offers. */
export interface EformTemplate {
  id?: Id;
  /** The form itself. */
  eform_config_id?: Id;
  name?: string;
  description?: string;
}

/** A form that was handed in, as a row of the list. */
export interface EformSubmissionRecord {
  id?: Id;
  eform_config_id?: Id;
  form_number?: Id;
  eform_name?: string;
  eform_description?: string;
  /** In the server's own words. */
  current_status?: string;
  /** An `EformStatusCategory`, or a newer one. */
  current_category_status?: string;
  /** 1: locked */
  form_locked?: Id;
  applied_at?: string;
  applied_by?: string;
}
