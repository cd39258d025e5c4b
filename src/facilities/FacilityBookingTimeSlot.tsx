import { View } from 'react-native';
import { showToast } from '@/kit/dialogs/Toast';
import { AppText, Button, ButtonRow, ChoiceGrid } from '@/kit';
import { asList } from '@/core/records';
import type { ScreenState } from '@/core/Screen';
import { readingLock } from '@/core/sharedOverlay';
import { policies } from '@/core/server/policies';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import type { BookingTimeSlotEntry, BookingWizardParams } from './records';
import { requestTimeSlot, slotsIn } from './fetchBookings';
import { isFree, isSameSlot, slotText, toggleSlot } from './timeSlots';

interface Params extends BookingWizardParams {
  /** The slots of the chosen day, in its order. */
  timeSlot: BookingTimeSlotEntry[];
}

interface State extends ScreenState {
  aryTimeSlot: BookingTimeSlotEntry[];
  /** One run of neighbours, in the order of the day. */
  arr_selected: BookingTimeSlotEntry[];
  /** What is free is being asked anew. */
  isChecking?: boolean;
}

/** The fourth step of a booking: the time, in one slot or several that follow each other. */
export class FacilityBookingTimeSlot extends FacilityBookingStep<Params, State> {
  readonly step = 4;
  state: State = { aryTimeSlot: asList(this.params.timeSlot), arr_selected: [] };
  private wasLeft = false;

  protected onBlur(): void {
    this.wasLeft = true;
  }

  /** Whoever comes back from the summary may have learnt there that a slot was taken meanwhile. */
  protected onFocus(): void {
    if (this.wasLeft) void this.refresh();
  }

  private async refresh(): Promise<void> {
    // A line that gives no answer holds nobody up.
    const goOn = () => this.setState({ isChecking: false });
    this.setState({ isChecking: true });
    this.after(readingLock, goOn);
    await this.requestFreeSlots();
    goOn();
  }

  private async requestFreeSlots(): Promise<void> {
    const isNews = this.asks();
    const { new_facilities_id = '', faciliy_booking_date = '' } = this.params.facility_arry?.[0] ?? {};
    const outcome = await requestTimeSlot(this, new_facilities_id, faciliy_booking_date, policies.background);
    // A reply without hours says nothing of those that show.
    const aryTimeSlot = slotsIn(outcome);
    if (!aryTimeSlot || !isNews()) return;
    const stillFree = (slot: BookingTimeSlotEntry) => aryTimeSlot.some((each) => isSameSlot(each, slot) && isFree(each));
    this.setState(({ arr_selected }) => ({ aryTimeSlot, arr_selected: arr_selected.every(stillFree) ? arr_selected : [] }));
  }

  private selectData = (slot: BookingTimeSlotEntry): void => {
    const arr_selected = toggleSlot(this.state.aryTimeSlot, this.state.arr_selected, slot);
    if (arr_selected) this.setState({ arr_selected });
    else showToast('The selected time slot should be continuous with the next one.', { refusal: true });
  };

  private clickNext = (): void =>
    this.open('FacilityBookingTnC', {
      ...unitOf(this.params),
      facility_arry: asList(this.params.facility_arry),
      facility_time: this.state.arr_selected,
    });

  render() {
    const { aryTimeSlot, arr_selected, isChecking } = this.state;
    return (
      <WizardPage
        screen={this}
        scroll
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Back" onPress={this.back} />
            <Button title="Next" disabled={!arr_selected.length} busy={isChecking} onPress={this.clickNext} />
          </ButtonRow>
        }
      >
        <AppText bold>{`Selected time slot(s): ${arr_selected.length}`}</AppText>
        <View>
          <ChoiceGrid
            several
            choices={aryTimeSlot.map((slot) => ({
              text: slotText(slot),
              chosen: arr_selected.some((each) => isSameSlot(each, slot)),
              disabled: !isFree(slot),
              onPress: () => this.selectData(slot),
            }))}
          />
        </View>
      </WizardPage>
    );
  }
}
