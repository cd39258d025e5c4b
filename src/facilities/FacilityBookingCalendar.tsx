import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { dayText } from '@/core/helpers/dates';
import { AppText, AvailabilityLegend, Button, ButtonRow, Card, colours, MonthCalendar, space } from '@/kit';
import type { ScreenState } from '@/core/Screen';
import { serverError } from '@/core/server/failures';
import { policies, type Policy } from '@/core/server/policies';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import { canBeBooked, firstDay, markOf } from './bookableDays';
import type { BookingWizardParams, FacilityAvailability } from './records';
import { quietOffline, requestBooking, requestTimeSlot } from './fetchBookings';
import { isFree } from './timeSlots';

interface State extends ScreenState {
  availability?: FacilityAvailability;
  /** The last request for it brought nothing. */
  isFailed?: boolean;
  /** "2025-03-09", or empty. */
  strDateSelected: string;
  /** The day about which the server is being asked. */
  waitingFor?: string;
  /** "Next" was pressed: it goes on with that day. */
  isGoingOn?: boolean;
}

const today = () => dayText(new Date());

/** The third step of a booking: the day. */
export class FacilityBookingCalendar extends FacilityBookingStep<BookingWizardParams, State> {
  readonly step = 3;
  state: State = { strDateSelected: '' };
  private loading = false;

  private get selection() {
    return this.params.facility_arry?.[0];
  }

  /** Whoever comes back may have learnt that a day was taken meanwhile. */
  protected onFocus(): void {
    void this.requestUnavailableSlot(this.state.availability ? policies.background : quietOffline);
  }

  protected onConnection(online: boolean): void {
    if (online && this.state.isFailed) void this.requestUnavailableSlot();
  }

  private async requestUnavailableSlot(rules?: Partial<Policy>): Promise<void> {
    if (this.loading) return;
    this.loading = true;
    const fields = { new_facility_id: this.selection?.new_facilities_id };
    const outcome = await requestBooking<FacilityAvailability>(this, Global.FACILITY_SLOT, fields, { rules });
    this.loading = false;
    const availability = (outcome.ok && outcome.data) || this.state.availability;
    const { waitingFor, isGoingOn } = this.state;
    this.setState({ availability, isFailed: !availability, waitingFor: undefined, isGoingOn: false });
    if (waitingFor && availability) this.choose(waitingFor, availability, isGoingOn ? this.clickNext : undefined);
  }

  /** Until it's known which days are free, the day waits for it; after a failure its tap asks again. */
  private processSelectDate = (day: string): void => {
    const { availability } = this.state;
    if (availability) return this.choose(day, availability);
    this.setState({ waitingFor: day, isFailed: false });
    void this.requestUnavailableSlot();
  };

  private choose(day: string, availability: FacilityAvailability, then?: () => unknown): void {
    if (canBeBooked(availability, day, today())) this.setState({ strDateSelected: day }, () => void then?.());
    else this.tellUnavailable();
  }

  private tellUnavailable = (): void => this.alertDialog('Alert', 'The current date is not available, Please try again.');

  private clickNext = () =>
    this.oneAtATime(async () => {
      const { strDateSelected, availability, waitingFor } = this.state;
      if (waitingFor && !availability) return this.setState({ isGoingOn: true });
      const { selection } = this;
      if (!strDateSelected || !selection) return this.alertDialog('Alert', 'Please select booking date.');
      this.setState({ waitingFor: strDateSelected });
      const outcome = await requestTimeSlot(this, selection.new_facilities_id, strDateSelected);
      this.setState({ waitingFor: undefined });
      // Another day was chosen meanwhile.
      if (!outcome.ok || strDateSelected !== this.state.strDateSelected) return;
      const timeSlot = outcome.data?.timeslot?.bookingSlot;
      if (!timeSlot) return serverError(this);
      if (!timeSlot.some(isFree)) {
        // The last places went since the calendar was loaded.
        this.setState({ strDateSelected: '' });
        void this.requestUnavailableSlot();
        return this.tellUnavailable();
      }
      this.open('FacilityBookingTimeSlot', {
        ...unitOf(this.params),
        facility_arry: [{ ...selection, faciliy_booking_date: strDateSelected }],
        timeSlot,
      });
    });

  render() {
    const { availability, isFailed, strDateSelected, waitingFor, isGoingOn } = this.state;
    const loading = !availability && !isFailed;
    const from = firstDay(availability ?? {}, today());
    return (
      <WizardPage
        screen={this}
        scroll
        footer={
          <View style={styles.footer}>
            <AvailabilityLegend loading={loading} />
            {/* Above the calendar it would move the days under the thumb. */}
            {isFailed ? (
              <AppText kind="small" centred colour={colours.inkSoft}>
                {"The free days couldn't be loaded. Tap a day to try again."}
              </AppText>
            ) : null}
            <ButtonRow>
              <Button kind="secondary" title="Back" onPress={this.back} />
              <Button title="Next" busy={availability ? !!waitingFor : isGoingOn} onPress={this.clickNext} />
            </ButtonRow>
          </View>
        }
      >
        <Card style={[styles.month, loading && styles.toCome]}>
          <MonthCalendar
            // Where the first day lies in a later month, the calendar opens there.
            key={from.slice(0, 7)}
            from={from}
            chosen={availability ? strDateSelected : waitingFor}
            onChoose={this.processSelectDate}
            mark={(day) => availability && markOf(availability, day, today())}
          />
        </Card>
      </WizardPage>
    );
  }
}

const styles = StyleSheet.create({ month: { padding: space.s }, toCome: { opacity: 0.5 }, footer: { gap: space.m } });
