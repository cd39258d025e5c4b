import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { showDate } from '@/core/helpers/dates';
import {
  AppText,
  Button,
  Card,
  colours,
  CoverPicture,
  Heading,
  IconButton,
  LabelValue,
  Page,
  ReasonCard,
  space,
  StatusBand,
  StatusPill,
} from '@/kit';
import { viewImage } from '@/core/phone/phone';
import { findAgain, sameId } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fateOf } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { addToCalendar } from '@/platform/calendar';
import { ReasonBox } from './BookingCard';
import { calendarEntry, isEnded, isWaiting, bookedPlace, slotTexts, bookingColour } from './shownBooking';
import type { BookingUnit, FacilityBookingRecord } from './records';
import { requestBooking, requestBookingDetails, requestBookingList } from './fetchBookings';

interface Params extends BookingUnit {
  booking_Details_Data: FacilityBookingRecord;
  /** The tab of the list that it was opened from. */
  prev_title: string;
}

interface State extends ScreenState {
  /** The cancellation is being prepared. */
  modalVisible: boolean;
  /** Its reason, as far as it was typed. */
  strReason: string;
}

/** One booking, and the way to cancel it. */
export class FacilityBookingDetailsScreen extends Screen<Params, State> {
  static override sameFor = ({ booking_Details_Data }: Partial<Params>) => booking_Details_Data?.batch_number;
  protected pageName = 'Facility Booking Details';
  state: State = { modalVisible: false, strReason: '' };

  /** The list may have been there for a while: the booking shows as it is in it, and then as it stands now. */
  protected onMount(): void {
    if (this.params.booking_Details_Data?.batch_number) void this.renew();
  }

  private async renew(): Promise<void> {
    const { unit_id = '', booking_Details_Data: booking } = this.params;
    const isNews = this.asks();
    const outcome = await requestBookingDetails(this, unit_id, booking?.batch_number ?? '', { rules: policies.background });
    const present = outcome.ok ? outcome.data?.BookingDetail : undefined;
    // Some servers send an empty list where they have nothing.
    if (present?.batch_number && isNews()) this.props.navigation.setParams({ booking_Details_Data: present });
  }

  private requestCancelBooking = (remarks: string) =>
    this.oneAtATime(async () => {
      const { unit_id, booking_Details_Data: booking } = this.params;
      const fields = { batch_number: booking?.batch_number, drawing_plan_id: unit_id, remarks };
      const outcome = await requestBooking(this, Global.FACILITY_CANCELBOOKING, fields, { overlay: 'show' });
      if (outcome.ok) this.leaveCancelled();
      if (fateOf(outcome) === 'refused') void this.lookAgain();
    });

  /** Somebody else may have cancelled it: then the page shows how it stands, and closes where there is no such booking. */
  private async lookAgain(): Promise<void> {
    const { unit_id = '', booking_Details_Data: booking } = this.params;
    const isNews = this.asks();
    const outcome = await requestBookingList(this, unit_id, { rules: policies.background });
    const { upcoming_bookings, history_bookings } = (outcome.ok && outcome.data) || {};
    const isThis = ({ batch_number }: FacilityBookingRecord) => sameId(batch_number, booking?.batch_number);
    const present = findAgain(isThis, upcoming_bookings, history_bookings);
    if (present === 'gone') this.leaveCancelled();
    else if (present && isNews()) this.props.navigation.setParams({ booking_Details_Data: present });
  }

  private leaveCancelled = (): void =>
    this.open('FacilityBookingScreen', { cancelled: this.params.booking_Details_Data?.batch_number });

  private addToCalendar = () =>
    this.oneAtATime(async () => {
      const entry = this.params.booking_Details_Data && calendarEntry(this.params.booking_Details_Data);
      if (entry) await addToCalendar(entry);
    });

  private renderHead(booking: FacilityBookingRecord) {
    const { batch_number, status = '', facility_group_name } = booking;
    const { name, location_image } = bookedPlace(booking);
    const colour = isEnded(booking) || isWaiting(booking) ? bookingColour(booking) : '#3CC56E';
    const number = (
      <AppText kind="heading" style={styles.fill}>
        {batch_number ? `# ${batch_number}` : ''}
      </AppText>
    );
    if (isLumo())
      return (
        <View style={styles.head}>
          {number}
          <StatusPill status={status} colour={colour} />
        </View>
      );
    return (
      <>
        <StatusBand
          flat
          icon={isWaiting(booking) ? 'clock' : isEnded(booking) ? 'close' : 'check'}
          colour={colour}
          status={status}
        />
        <View style={styles.head}>
          {number}
          {location_image ? (
            <IconButton
              icon="pin"
              label={['Show the map', name || facility_group_name].filter(Boolean).join(': ')}
              onPress={() => viewImage(location_image)}
            />
          ) : null}
        </View>
      </>
    );
  }

  private renderContent(booking: FacilityBookingRecord) {
    const { name, cover, location_image } = bookedPlace(booking);
    const { facility_group_name, book_date, created_at, user_name, status } = booking;
    const slots = slotTexts(booking);
    return (
      <>
        <View>
          {this.renderHead(booking)}
          <CoverPicture
            source={cover}
            over={name ? facility_group_name : undefined}
            title={name || facility_group_name}
            map={isLumo() ? location_image : undefined}
          />
        </View>
        <View style={styles.cards}>
          <Card>
            <LabelValue label="Date" value={showDate(book_date, 'DD MMM YYYY')} />
            <LabelValue label="Time Slot(s)" value={`${slots.length}${isLumo() ? '' : ' slot(s)'}\n${slots.join(' & \n')}`} />
            {isEnded(booking) ? null : (
              <Button kind="secondary" icon="calendar" title="Add To Calendar" onPress={this.addToCalendar} />
            )}
          </Card>
          <Card>
            <Heading>Additional Information</Heading>
            <LabelValue label="Requested On" value={showDate(created_at, 'DD MMM YYYY')} />
            <LabelValue label="Requested By" value={user_name} />
            <LabelValue label="Unit No." value={this.params.unit_name} />
          </Card>
          {isEnded(booking) ? (
            <Card>
              <Heading>{status === 'Rejected' ? 'Rejection Reason' : 'Cancellation Reason'}</Heading>
              <ReasonBox booking={booking} />
            </Card>
          ) : null}
        </View>
      </>
    );
  }

  render() {
    const { modalVisible, strReason, bln_Loading } = this.state;
    const { booking_Details_Data: booking, prev_title } = this.params;
    const canBeCancelled = booking && !isEnded(booking) && prev_title !== 'History';
    return (
      <Page
        title="Facility Booking Details"
        left="back"
        onLeft={this.back}
        scroll
        style={styles.page}
        loading={bln_Loading}
        footer={
          canBeCancelled ? (
            <Button kind="danger" title="Cancel Booking" onPress={() => this.setState({ modalVisible: true })} />
          ) : undefined
        }
        layers={
          modalVisible && canBeCancelled ? (
            <ReasonCard
              title="Cancel Booking Request"
              text="Fill in cancel booking reason (optional)"
              placeholder="Cancellation reason..."
              typed={strReason}
              submit="Submit"
              onSubmit={(reason) => void this.requestCancelBooking(reason)}
              onClose={(reason) => this.setState({ modalVisible: false, strReason: reason })}
            />
          ) : null
        }
      >
        {booking ? this.renderContent(booking) : null}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: 52,
    paddingHorizontal: space.l,
    backgroundColor: colours.card,
  },
  fill: { flex: 1 },
  cards: { padding: space.l, gap: space.l },
});
