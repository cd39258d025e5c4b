import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { dayText } from '@/core/helpers/dates';
import { AppText, AvailabilityLegend, Button, ButtonRow, Card, colours, MonthCalendar, space } from '@/kit';
import { asList } from '@/core/records';
import type { ScreenState } from '@/core/Screen';
import { serverError } from '@/core/server/failures';
import { policies, type Policy } from '@/core/server/policies';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import { canBeBooked, firstDay, markOf } from './bookableDays';
import type { BookingWizardParams, FacilityAvailability } from './records';
import { quietOffline, requestBooking, requestTimeSlot, slotsIn } from './fetchBookings';
import { isFree } from './timeSlots';

interface State extends ScreenState {
  availability?: FacilityAvailability;
  /** The last request for it brought nothing. */
  isFailed?: boolean;
  /** "2025-03-09", or empty. Until it's known which days are free, any can be picked. */
  strDateSelected: string;
  /** "Next" was pressed: what is free on the picked day is on its way. */
  isGoingOn?: boolean;
}

const today = () => dayText(new Date());

/** The third step of a booking: the day. */
export class FacilityBookingCalendar extends FacilityBookingStep<BookingWizardParams, State> {
  readonly step = 3;
  state: State = { strDateSelected: '' };

  private get location() {
    return this.params.facility_arry?.[0]?.new_facilities_id ?? '';
  }

  /** Whoever comes back may have learnt that a day was taken meanwhile. */
  protected onFocus(): void {
    void this.requestUnavailableSlot(this.state.availability ? policies.background : quietOffline);
  }

  override giveUpReading(): void {
    super.giveUpReading();
    this.setState({ isGoingOn: false });
  }

  protected onConnection(online: boolean): void {
    if (online && !this.state.availability) void this.requestUnavailableSlot();
  }

  private async requestUnavailableSlot(rules?: Partial<Policy>): Promise<void> {
    const isNews = this.asks('days');
    this.setState({ isFailed: false });
    const fields = { new_facility_id: this.location };
    const outcome = await requestBooking<FacilityAvailability>(this, Global.FACILITY_SLOT, fields, { rules });
    const { availability: known, strDateSelected: day, isGoingOn } = this.state;
    const availability = outcome.ok ? outcome.data : undefined;
    if (!availability) return known ? undefined : this.setState({ isFailed: true, isGoingOn: false });
    if (!isNews()) return;
    this.setState({ availability, isFailed: false });
    // The day was picked, and "Next" pressed, before anybody knew.
    if (known || !day) return;
    if (!canBeBooked(availability, day, today())) this.refuseDay();
    else if (isGoingOn) await this.requestHours(day);
  }

  /** Whoever picks another day has given up what "Next" asked for the first. After a failure a tap asks again. */
  private processSelectDate = (day: string): void => {
    const { availability, isFailed, strDateSelected } = this.state;
    if (availability && !canBeBooked(availability, day, today())) return this.tellUnavailable();
    if (day !== strDateSelected) {
      this.giveUpReading();
      this.setState({ strDateSelected: day });
    }
    if (isFailed) void this.requestUnavailableSlot();
  };

  private tellUnavailable = (): void => this.alertDialog('Alert', 'The current date is not available, Please try again.');

  private refuseDay(): void {
    this.setState({ strDateSelected: '', isGoingOn: false });
    this.tellUnavailable();
  }

  private clickNext = (): void => {
    const { strDateSelected, availability, isFailed } = this.state;
    if (!strDateSelected) return this.alertDialog('Alert', 'Please select booking date.');
    this.setState({ isGoingOn: true });
    // Where the free days can't be loaded, the hours of the day say whether it is free.
    if (availability || isFailed) void this.requestHours(strDateSelected);
  };

  private requestHours = (day: string) =>
    this.oneAtATime(async () => {
      const outcome = await this.readFirst(
        (press) => requestTimeSlot(press, this.location, day, { empty: 'as refusal' }),
        'free',
      );
      const timeSlot = slotsIn(outcome);
      if (timeSlot?.some(isFree)) {
        const facility_arry = asList(this.params.facility_arry).map((each) => ({ ...each, faciliy_booking_date: day }));
        return this.open('FacilityBookingTimeSlot', { ...unitOf(this.params), facility_arry, timeSlot });
      }
      this.setState({ isGoingOn: false });
      if (outcome.ok && !timeSlot) serverError(this);
      if (!timeSlot) return;
      // The last places went since the calendar was loaded.
      this.refuseDay();
      void this.requestUnavailableSlot();
    }, 'the hours of a day');

  render() {
    const { availability, isFailed, strDateSelected, isGoingOn } = this.state;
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
              <Button title="Next" busy={isGoingOn} onPress={this.clickNext} />
            </ButtonRow>
          </View>
        }
      >
        <Card style={[styles.month, loading && styles.toCome]}>
          <MonthCalendar
            // Where the first day lies in a later month, the calendar opens there.
            key={from.slice(0, 7)}
            from={from}
            chosen={strDateSelected}
            onChoose={this.processSelectDate}
            mark={(day) => availability && markOf(availability, day, today())}
          />
        </Card>
      </WizardPage>
    );
  }
}

const styles = StyleSheet.create({ month: { padding: space.s }, toCome: { opacity: 0.5 }, footer: { gap: space.m } });
