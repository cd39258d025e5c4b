import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { rewriteDate } from '@/core/helpers/dates';
import {
  AppText,
  brandColours,
  Button,
  ButtonRow,
  Card,
  colours,
  Heading,
  HtmlText,
  Fact,
  Icon,
  radius,
  space,
  TickLine,
} from '@/kit';
import { sameWords } from '@/core/helpers/text';
import { asList } from '@/core/records';
import type { ScreenState } from '@/core/Screen';
import { policies } from '@/core/server/policies';
import { ownDetails } from '@/core/session/ownDetails';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import { isBookingOf } from './shownBooking';
import { priceOf, priceText } from './bookingPrice';
import { isPublicHoliday } from './publicHolidays';
import type { BookingSelection, BookingTimeSlotEntry, BookingWizardParams, FacilityBookingRecord } from './records';
import { requestBooking, requestBookingList } from './fetchBookings';
import { formatTime } from './timeSlots';

interface Params extends BookingWizardParams {
  /** The chosen slots, in their order. */
  facility_time: BookingTimeSlotEntry[];
}

interface BookingEntry {
  selection: Partial<BookingSelection>;
  slots: BookingTimeSlotEntry[];
}

interface State extends ScreenState {
  /** The terms are accepted. */
  blnTick: boolean;
  /** Until it's known otherwise, the day is an ordinary one. */
  isPublicHoliday: boolean;
}

/** The last step of a booking: what it is, what it costs, and the consent to the terms. */
export class FacilityBookingTnC extends FacilityBookingStep<Params, State> {
  readonly step = 5;
  state: State = { blnTick: false, isPublicHoliday: false };
  /** The server has the booking. Whoever comes back here from its bill doesn't make another one. */
  private isBooked = false;

  private get selection(): Partial<BookingSelection> {
    return this.params.facility_arry?.[0] ?? {};
  }

  private get slots(): BookingTimeSlotEntry[] {
    return asList(this.params.facility_time);
  }

  private get price() {
    const { billing, faciliy_booking_date = '' } = this.selection;
    return priceOf(billing, faciliy_booking_date, this.slots.length, this.state.isPublicHoliday);
  }

  protected onMount(): void {
    void this.updatePublicHolidayStatus();
  }

  protected onConnection(online: boolean): void {
    if (online) void this.updatePublicHolidayStatus();
  }

  /** A holiday stays one when the service can't be reached later on. */
  private async updatePublicHolidayStatus(): Promise<void> {
    if (await isPublicHoliday(this.selection.faciliy_booking_date ?? '')) this.setState({ isPublicHoliday: true });
  }

  private showConfirmationAlert = () =>
    this.oneAtATime(async () => {
      const message = 'Confirm submit this facility booking request?';
      if (!(await this.askYesNo({ message, no: 'No', yes: 'Yes', mark: 'warning' }))) return;
      this.isBooked ||= await this.sendEntry(this.booking);
      if (!this.isBooked) return;
      if (this.price.isCharged) return this.tellPaymentPending();
      await this.tell('Success', 'You have successfully sent facility booking request.', 'OK', 'success');
      this.openBookings();
    });

  /** What is being sent, or is booked already, can't be called off by leaving. */
  override async mayLeave(): Promise<boolean> {
    return this.isBooked || !!this.state.bln_Loading || super.mayLeave();
  }

  /** A second booking costs money: after a try without an answer the unit's bookings are looked through first. */
  private get booking() {
    return {
      entry: { selection: this.selection, slots: this.slots },
      send: this.requestSubmitBooking,
      hasArrived: this.hasArrived,
      nameOf: ({ selection, slots }: BookingEntry) =>
        `${selection.facility_new_name}, ${rewriteDate(selection.faciliy_booking_date, 'YYYY-MM-DD', 'DD MMMM YYYY')}, ${inWords(slots.map(slotText))}`,
    };
  }

  private hasArrived = async ({ selection, slots }: BookingEntry): Promise<boolean> => {
    const outcome = await requestBookingList(this, this.params.unit_id ?? '', { rules: policies.background });
    const { name } = ownDetails();
    const isIt = (each: FacilityBookingRecord) => sameWords(each.user_name ?? name, name) && isBookingOf(each, selection, slots);
    return outcome.ok && asList(outcome.data?.upcoming_bookings).some(isIt);
  };

  private requestSubmitBooking = () => {
    const { new_facilities_id, faciliy_booking_date } = this.selection;
    return requestBooking(
      this,
      Global.FACILITY_SUBMIT,
      {
        facility_id: new_facilities_id,
        drawing_plan_id: this.params.unit_id,
        timeslots: this.slots.map(({ time_start, time_end }) => ({ time_start, time_end })),
        timeslot_date: faciliy_booking_date,
      },
      { overlay: 'show' },
    );
  };

  /** Done when it was read: a message that was tapped meanwhile opens after that. */
  private async tellPaymentPending(): Promise<void> {
    const next = await new Promise<() => void>((goTo) =>
      this.showAlert(
        'Payment Pending',
        'Please check booking invoice to complete payment under Billing > Pending tab to finalize booking.',
        [
          { text: 'Check Now', onPress: () => goTo(this.openBills) },
          { text: 'OK', onPress: () => goTo(this.openBookings) },
        ],
        { mark: 'pending', onClose: () => goTo(this.openBookings) },
      ),
    );
    next();
  }

  private openBookings = (): void => this.open('FacilityBookingScreen', { refreshing: true });

  private openBills = (): void => this.open('BillingManagementScreen', { ...unitOf(this.params), refreshing: true });

  private renderSlots() {
    const texts = this.slots.map(slotText);
    if (!isLumo()) return <Fact icon="clock">{`${inWords(texts)} (${texts.length} slots)`}</Fact>;
    return (
      <Fact icon="clock">
        <AppText bold>{`${texts.length} time slot(s)\n`}</AppText>
        {texts.join(' & \n')}
      </Fact>
    );
  }

  render() {
    const { blnTick, bln_Loading } = this.state;
    const { facility_name, facility_new_name, faciliy_booking_date, facilityTnc } = this.selection;
    const { price } = this;
    const deposit = price.depositIsDue ? (
      <View style={styles.deposit}>
        <Icon name="warning" size={18} colour={colours.warning} />
        <AppText kind="small" style={styles.text}>
          Make your deposit payment before the due date to guarantee booking confirmation.
        </AppText>
      </View>
    ) : null;
    return (
      <WizardPage
        screen={this}
        scroll
        loading={bln_Loading}
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Back" onPress={this.back} />
            <Button title="Confirm" disabled={!blnTick} onPress={this.showConfirmationAlert} />
          </ButtonRow>
        }
      >
        <Card>
          <AppText kind="label" colour={brandColours().accent}>
            Your Facility Booking Summary
          </AppText>
          <View>
            <AppText kind="title">{facility_new_name}</AppText>
            <AppText colour={colours.inkSoft}>{facility_name}</AppText>
          </View>
          <Fact icon="calendar">{rewriteDate(faciliy_booking_date, 'YYYY-MM-DD', 'DD MMMM YYYY')}</Fact>
          {this.renderSlots()}
          {priceText(price) ? <Fact icon="cash">{priceText(price)}</Fact> : null}
          {deposit}
        </Card>
        <Card>
          <Heading>Terms & Conditions :</Heading>
          {facilityTnc ? <HtmlText html={facilityTnc} selectable /> : null}
          <TickLine ticked={blnTick} onToggle={() => this.setState({ blnTick: !blnTick })}>
            I accept the above terms and conditions.
          </TickLine>
        </Card>
      </WizardPage>
    );
  }
}

/** "9:00 AM - 10:00 AM" */
const slotText = ({ time_start, time_end, time_start_formatted, time_end_formatted }: BookingTimeSlotEntry): string =>
  `${time_start_formatted ?? formatTime(time_start)} - ${time_end_formatted ?? formatTime(time_end)}`;

/** "A, B & C" */
const inWords = (texts: string[]): string => [texts.slice(0, -1).join(', '), ...texts.slice(-1)].filter(Boolean).join(' & ');

const styles = StyleSheet.create({
  text: { flex: 1 },
  deposit: {
    flexDirection: 'row',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colours.warningSoft,
  },
});
