import { rewriteDate } from '@/core/helpers/dates';
import { AppText, Button, ButtonRow, ChoiceGrid } from '@/kit';
import { asList, sameId, type Id } from '@/core/records';
import type { ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';
import { BookingPage, AppointmentBookingStep, type AppointmentInfo } from './AppointmentBookingStep';
import type { Attendee } from './representative';
import type { SlotReply } from './appointmentSlots';

interface Params {
  appointment_info: AppointmentInfo;
  /** The new representative who was ticked when another time was to be chosen. */
  newcomer: Attendee;
  /** What is still free after somebody else was quicker, for the step before. */
  slots: SlotReply;
}

interface State extends ScreenState {
  picked?: Id;
}

/** The second step of a booking: the time. */
export class AppointmentTimeSlotScreen extends AppointmentBookingStep<Params, State> {
  protected pageName: [string, string] = ['Appointment', 'TimeSlot'];
  state: State = { picked: this.params.appointment_info?.slot_id };

  /** A booking that the phone has closed goes on where it was. */
  protected onMount(): void {
    if (this.state.picked) this.clickNext();
  }

  private get times() {
    return asList(this.params.appointment_info?.time_slot);
  }

  private clickNext = (): void => {
    const { appointment_info, newcomer } = this.params;
    const { slot_id, start_date, start_time } = this.times.find((slot) => sameId(slot.slot_id, this.state.picked)) ?? {};
    if (!appointment_info || !slot_id || !start_date || !start_time)
      return this.alertDialog(getLanguage('ALERT'), getLanguage('APPOINTMENT_TO_STEP3'));
    this.open('AppointmentConfirmationScreen', {
      appointment_info: { ...appointment_info, slot_id, start_date, start_time },
      newcomer,
    });
  };

  protected override onBack(): void {
    this.open('AppointmentScreen', { newcomer: this.params.newcomer, slots: this.takeParam('slots') });
  }

  render() {
    const { times } = this;
    return (
      <BookingPage
        unit={this.params.appointment_info?.drawing_plan_id}
        onLeave={this.cancelBooking}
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
          {rewriteDate(times[0]?.start_date, 'YYYY-MM-DD', 'ddd, DD MMM YYYY')}
        </AppText>
        <ChoiceGrid
          choices={times.map((slot) => ({
            text: rewriteDate(slot.start_time, 'HH:mm:ss', 'HH:mm'),
            chosen: sameId(slot.slot_id, this.state.picked),
            onPress: () => this.setState({ picked: slot.slot_id }),
          }))}
        />
      </BookingPage>
    );
  }
}
