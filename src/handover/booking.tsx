import React from 'react';
import { dialogsHere } from '@/core/dialogs';
import { Page, PlaceBar, StepLine } from '@/kit';
import { openRoute } from '@/core/navigation/openRoute';
import type { Id, UnitRepresentative } from '@/core/records';
import { getLanguage } from '@/core/getLanguage';
import type { AppointmentType, TimeSlot } from './appointmentSlots';

/** What the steps of a booking hand on: the day with its slots from the first, the slot from the second. */
export interface AppointmentInfo {
  project_id: Id;
  project_name: string;
  drawing_plan_id: Id;
  unit_name: string;
  appointment_type: AppointmentType;
  /** The free slots of the chosen day. */
  time_slot: TimeSlot[];
  /** HTML; empty when there are none. */
  terms_and_condition: string;
  representative_list: UnitRepresentative[];
  slot_id?: Id;
  start_date?: string;
  start_time?: string;
}

export const mayLeaveBooking = () => dialogsHere().askYesNo({ message: getLanguage('CANCEL_APPOINTMENT') });

/** The cross of every step, and the way back out of the first one. */
export async function leaveBooking(): Promise<void> {
  if (await mayLeaveBooking()) openRoute('HomeScreen');
}

interface Props extends Omit<React.ComponentProps<typeof Page>, 'title' | 'left' | 'onLeft'> {
  step: number;
  task: string;
}

/** The frame of the three steps. */
export function BookingPage({ step, task, ...page }: Props) {
  return (
    <Page
      title="Make Appointment"
      left="close"
      onLeft={() => void leaveBooking()}
      headerMore={
        <>
          <PlaceBar />
          <StepLine step={step} of={3} task={task} />
        </>
      }
      {...page}
    />
  );
}
