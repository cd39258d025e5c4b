import React from 'react';
import { View } from 'react-native';
import { showToast } from '@/kit/dialogs/Toast';
import { AppText, Button, ButtonRow, ChoiceGrid } from '@/kit';
import { asList } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { policies } from '@/core/server/policies';
import type { BookingTimeSlotEntry, BookingWizardParams } from './records';
import { requestTimeSlot } from './requests';
import { isFree, isSameSlot, slotText, toggleSlot } from './timeSlots';
import { unitOf, WizardPage } from './WizardPage';

interface Params extends BookingWizardParams {
  /** The slots of the chosen day, in its order. */
  timeSlot: BookingTimeSlotEntry[];
}

interface State extends ScreenState {
  aryTimeSlot: BookingTimeSlotEntry[];
  /** One run of neighbours, in the order of the day. */
  arr_selected: BookingTimeSlotEntry[];
}

/** The fourth step of a booking: the time, in one slot or several that follow each other. */
export class FacilityBookingTimeSlot extends Screen<Params, State> {
  protected pageName = 'Facility Booking Step 1';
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
    const { new_facilities_id = '', faciliy_booking_date = '' } = this.params.facility_arry?.[0] ?? {};
    const outcome = await requestTimeSlot(this, new_facilities_id, faciliy_booking_date, policies.background);
    const aryTimeSlot = outcome.ok && outcome.data?.timeslot?.bookingSlot;
    if (!aryTimeSlot) return;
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
    const { aryTimeSlot, arr_selected } = this.state;
    return (
      <WizardPage
        step={4}
        unit={this.params}
        scroll
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Back" onPress={this.back} />
            <Button title="Next" disabled={!arr_selected.length} onPress={this.clickNext} />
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
