import React from 'react';
import { Page, PlaceBar, StepLine } from '@/kit';
import { untilLeft } from '@/core/dialogs';
import type { Id, UnitRepresentative } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf } from '@/core/unit/chosen';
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

/** A step of a booking. Its cross leads home, past the steps before. */
export abstract class AppointmentBookingStep<
  Params extends { unit_id?: Id; appointment_info?: AppointmentInfo },
  State extends ScreenState,
> extends Screen<Params, State> {
  readonly partOf = 'appointment';
  protected override keptAs = `booking ${this.params.unit_id ?? this.params.appointment_info?.drawing_plan_id}`;
  override mayLeave = () => this.askYesNo({ message: getLanguage('CANCEL_APPOINTMENT') });

  protected cancelBooking = (): void =>
    untilLeft(async () => {
      if (await this.mayBeLeft()) this.open('HomeScreen');
    });
}

interface Props extends Omit<React.ComponentProps<typeof Page>, 'title' | 'left' | 'onLeft'> {
  /** The unit that the appointment is for. */
  unit?: Id;
  step: number;
  task: string;
  onLeave: () => void;
}

/** The frame of the three steps. */
export function BookingPage({ unit, step, task, onLeave, ...page }: Props) {
  const [{ PROJECT_NAME, UNIT_NAME }] = React.useState(() => factsOf(unit));
  return (
    <Page
      title="Make Appointment"
      left="close"
      onLeft={onLeave}
      headerMore={
        <>
          <PlaceBar texts={[PROJECT_NAME, UNIT_NAME]} />
          <StepLine step={step} of={3} task={task} />
        </>
      }
      {...page}
    />
  );
}
