import React from 'react';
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
import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { forgetLost, hasLostArrived } from '@/core/server/sendOnce';
import { ownDetails } from '@/core/session/ownDetails';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import { isBookingOf } from './shownBooking';
import { priceOf, priceText } from './bookingPrice';
import { isPublicHoliday } from './publicHolidays';
import type { BookingSelection, BookingTimeSlotEntry, BookingWizardParams } from './records';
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
  /** The server has the booking. Whoever comes back here doesn't make another one. */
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
      this.isBooked ||= await this.sendOnce(this.booking);
      if (this.isBooked) await this.showBooked();
    });

  private async showBooked(): Promise<void> {
    forgetLost(this.booking.what);
    if (this.price.isCharged) return this.showPaymentPending();
    await this.tell('Success', 'You have successfully sent facility booking request.', 'OK', 'success');
    this.openBookings();
  }

  /** What is being sent, or is booked already, can't be called off by leaving. */
  override async mayLeave(): Promise<boolean> {
    return this.isBooked || !!this.state.bln_Loading || super.mayLeave();
  }

  /** Other slots must not be booked beside those of a booking that has arrived unseen. Where nobody knows, the way back is free. */
  protected override async onBack(): Promise<void> {
    const hasArrived = (entry: BookingEntry) => this.findBooking(entry, { rules: policies.background });
    const arrived = await this.firstAnswer([hasLostArrived({ what: this.booking.what, hasArrived })]);
    if (!arrived) return this.goBack();
    this.isBooked = true;
    await this.showBooked();
  }

  /** Whatever slots were chosen since, a booking without an answer is looked for before the next. */
  private get booking() {
    const entry = { selection: this.selection, slots: this.slots };
    const what = `book facility for unit ${this.params.unit_id}`;
    const send = this.requestSubmitBooking;
    return { what, entry, form: 'booking', changed: 'may follow', send, hasArrived: this.hasArrived } as const;
  }

  private hasArrived = (entry: BookingEntry) => this.findBooking(entry, { overlay: 'show' });

  /**
   * Whether the server has a booking of this user; nothing when that couldn't be asked. A unit without bookings may be
   * refused its list.
   */
  private async findBooking({ selection, slots }: BookingEntry, { rules, overlay }: Pick<ServerCall, 'rules' | 'overlay'>) {
    const more = { overlay, rules: { ...rules, refusal: 'empty' } } as const;
    const outcome = await requestBookingList(this, this.params.unit_id ?? '', more);
    if (!outcome.ok) return undefined;
    const { name } = ownDetails();
    return asList(outcome.data?.upcoming_bookings).some(
      (each) => sameWords(each.user_name ?? name, name) && isBookingOf(each, selection, slots),
    );
  }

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

  private showPaymentPending(): void {
    this.showAlert(
      'Payment Pending',
      'Please check booking invoice to complete payment under Billing > Pending tab to finalize booking.',
      [
        { text: 'Check Now', onPress: this.openBills },
        { text: 'OK', onPress: this.openBookings },
      ],
      { mark: 'pending', onClose: this.openBookings },
    );
  }

  private openBookings = (): void => this.open('FacilityBookingScreen', { refreshing: true });

  private openBills = (): void => this.open('BillingManagementScreen', unitOf(this.params));

  private renderSlots() {
    const texts = this.slots.map(
      ({ time_start, time_end, time_start_formatted, time_end_formatted }) =>
        `${time_start_formatted ?? formatTime(time_start)} - ${time_end_formatted ?? formatTime(time_end)}`,
    );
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
