import React from 'react';
import { rewriteDate } from '@/core/helpers/dates';
import { AppText, Button, ButtonRow, ChoiceGrid } from '@/kit';
import { asList, sameId } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';
import { BookingPage, type AppointmentInfo } from './booking';
import type { Attendee } from './representative';
import type { TimeSlot } from './appointmentSlots';

interface Params {
  appointment_info: AppointmentInfo;
  /** A new representative, entered before another time was chosen. */
  newcomer: Attendee;
}

interface State extends ScreenState {
  picked?: TimeSlot;
}

/** The second step of a booking: the time. */
export class AppointmentTimeSlotScreen extends Screen<Params, State> {
  protected pageName: [string, string] = ['Appointment', 'TimeSlot'];
  state: State = {};

  private clickNext = (): void => {
    const { appointment_info, newcomer } = this.params;
    const { slot_id, start_date, start_time } = this.state.picked ?? {};
    if (!appointment_info || !slot_id || !start_date || !start_time)
      return this.alertDialog(getLanguage('ALERT'), getLanguage('APPOINTMENT_TO_STEP3'));
    this.open('AppointmentConfirmationScreen', {
      appointment_info: { ...appointment_info, slot_id, start_date, start_time },
      newcomer,
    });
  };

  protected override onBack(): void {
    this.open('AppointmentScreen', { newcomer: this.params.newcomer });
  }

  render() {
    const time_slot = asList(this.params.appointment_info?.time_slot);
    return (
      <BookingPage
        step={2}
        task="Select your preferred time"
        scroll
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Back" onPress={this.back} />
            <Button title="Next" onPress={this.clickNext} />
          </ButtonRow>
        }
      >
        <AppText kind="heading" centred>
          {rewriteDate(time_slot[0]?.start_date, 'YYYY-MM-DD', 'ddd, DD MMM YYYY')}
        </AppText>
        <ChoiceGrid
          choices={time_slot.map((slot) => ({
            text: rewriteDate(slot.start_time, 'HH:mm:ss', 'HH:mm'),
            chosen: sameId(slot.slot_id, this.state.picked?.slot_id),
            onPress: () => this.setState({ picked: slot }),
          }))}
        />
      </BookingPage>
    );
  }
}
