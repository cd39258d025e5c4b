import type { Id } from '@/core/records';

/** The records of the facilities, as the server sends them and as the steps of a booking hand them on. */

/** One kind of facility of a project, such as its tennis courts. */
export interface FacilityGroup {
  id?: Id;
  name?: string;
  cover?: string;
  location_count?: number;
}

/** What a booking reserves: one of the courts. */
export interface FacilityLocation {
  id?: Id;
  name?: string;
  cover?: string;
  /** The terms of use, as HTML. */
  tnc?: string;
  /** A map or plan that shows where it is. */
  location_image?: string;
  /** "08:00:00" */
  operating_from?: string;
  operating_to?: string;
  /** HTML */
  description?: string;
  billing?: Billing;
}

type Amount = string | number;
type Flag = string | number | boolean;

export interface FacilityBilling {
  /** For one time slot. */
  weekday_rate?: Amount;
  /** For one on Saturdays, Sundays and public holidays. */
  weekend_rate?: Amount;
  depo_amount?: Amount;
  /** The booking is charged; either one says so. */
  required_billing?: Flag;
  req_billing?: Flag;
  /** The deposit has to be paid before the due date. */
  req_depo?: Flag;
}

/** Of a list the first one counts. */
export type Billing = FacilityBilling | FacilityBilling[];

/** Days are texts such as "2025-03-09". */
export interface FacilityAvailability {
  /** The first day that can be booked. */
  start_slot?: string;
  /** When the location is closed, first and last day included. */
  blackout_days?: { date_from: string; date_to: string }[];
  /** The days that have bookings already. */
  slot?: { book_date: string; available_slot: Id; total_slot: Id }[];
}

export interface BookingTimeSlotEntry {
  /** "09:00:00"; it tells the slots of a day apart. */
  time_start?: string;
  time_end?: string;
  /** "Available", or whatever keeps it from being booked. */
  status?: string;
  time_start_formatted?: string;
  time_end_formatted?: string;
}

export interface BookingUnit {
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

/** What was chosen so far. */
export interface BookingSelection {
  /** The group. */
  facility_name: string;
  /** The location. */
  facility_new_name: string;
  new_facilities_id: Id;
  facilityTnc: string;
  billing?: Billing;
  /** Known from the third step on. */
  faciliy_booking_date?: string;
}

/** The steps from the third on: the one selection, in a list. */
export interface BookingWizardParams extends BookingUnit {
  facility_arry: BookingSelection[];
}

export interface FacilityBookingRecord {
  batch_number?: Id;
  status?: string;
  /** "2025-03-09" */
  book_date?: string;
  /** The earliest first, each as "08:00 - 09:00". */
  timeslot?: { slot?: string }[];
  /** An empty list when there is none. */
  new_facility?: { name?: string; cover?: string; location_image?: string } | [];
  facility_group_name?: string;
  /** Why it was rejected or cancelled. */
  remarks?: string;
  created_at?: string;
  user_name?: string;
}

/** A facility that the developer tells of; it can't be booked here. */
export interface FacilityInfo {
  id?: Id;
  name?: string;
  cover?: string;
  map?: string;
  start?: string;
  end?: string;
  /** HTML */
  description?: string;
  contact?: string;
}
