import { groupByDay } from '@/core/helpers/groups';
import { Button, filterLoaded, listAfter, ListHead, Page, RecordList, Tabs, tellsList, unlessEmpty, type Loaded } from '@/kit';
import { sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { BookingCard } from './BookingCard';
import type { BookingUnit, FacilityBookingRecord } from './records';
import { quietOffline, requestBookingList } from './fetchBookings';
import { unitOf } from './FacilityBookingStep';

interface Params extends BookingUnit {
  /** A booking was made: what shows is out of date. */
  refreshing: boolean;
  /** The number of a booking that was cancelled. */
  cancelled: Id;
}

const tabs = ['Upcoming', 'History'];

interface State extends ScreenState {
  /** The index of the tab in front. */
  selectedIndex: number;
  arrUpcoming?: Loaded<FacilityBookingRecord>;
  arrHistory?: Loaded<FacilityBookingRecord>;
}

/** The facility bookings of a unit, and the way to make one. */
export class FacilityBookingScreen extends Screen<Params, State> {
  static override sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  protected pageName = 'Facility Booking';
  state: State = { selectedIndex: 0 };

  protected onFocus(): void {
    // Answers from before don't know what was booked or cancelled since.
    this.hasChanged('bookings');
    // What is known to be out of date goes at once, so that nobody books it twice.
    const isOld = this.takeParam('refreshing');
    const cancelled = this.takeParam('cancelled');
    const isThere = ({ batch_number }: FacilityBookingRecord) => !sameId(batch_number, cancelled);
    this.setState(({ arrUpcoming, arrHistory }) => ({
      arrUpcoming: isOld ? undefined : unlessEmpty(filterLoaded(arrUpcoming, isThere)),
      arrHistory: isOld ? undefined : unlessEmpty(arrHistory),
    }));
    void this.requestBookingList();
  }

  private requestBookingList = async (): Promise<void> => {
    const isNews = this.asks('bookings');
    const outcome = await requestBookingList(this, this.params.unit_id ?? '', { rules: quietOffline });
    if (tellsList(outcome) && !isNews()) return;
    const { upcoming_bookings, history_bookings } = (outcome.ok && outcome.data) || {};
    this.setState(({ arrUpcoming, arrHistory }) => ({
      arrUpcoming: listAfter(outcome, upcoming_bookings, arrUpcoming),
      arrHistory: listAfter(outcome, history_bookings, arrHistory),
    }));
  };

  private openBooking = (booking: FacilityBookingRecord): void =>
    this.open('FacilityBookingDetailsScreen', {
      ...unitOf(this.params),
      booking_Details_Data: booking,
      prev_title: tabs[this.state.selectedIndex] ?? '',
    });

  render() {
    const { selectedIndex, arrUpcoming, arrHistory, bln_Loading } = this.state;
    return (
      <Page
        title="Facility Booking"
        left="back"
        onLeft={() => this.open('HomeScreen')}
        loading={bln_Loading}
        footer={
          selectedIndex ? undefined : (
            <Button
              icon="add"
              title="Book Facility"
              onPress={() => this.open('FacilityBookingGroupScreen', unitOf(this.params))}
            />
          )
        }
      >
        <ListHead>
          <Tabs tabs={tabs} chosen={selectedIndex} onChoose={(index) => this.setState({ selectedIndex: index })} />
        </ListHead>
        <RecordList
          key={selectedIndex}
          records={selectedIndex ? arrHistory : arrUpcoming}
          keyOf={({ batch_number = '' }) => batch_number}
          groupsOf={selectedIndex ? latestFirst : nextFirst}
          renderItem={(booking) => <BookingCard booking={booking} onPress={() => this.openBooking(booking)} />}
          empty="No Facility at this moment"
          emptyIcon="facility"
          onRefresh={this.requestBookingList}
        />
      </Page>
    );
  }
}

const dateOf = ({ book_date }: FacilityBookingRecord) => book_date;
const nextFirst = (bookings: FacilityBookingRecord[]) => groupByDay(bookings, { dateOf, latestFirst: false });
const latestFirst = (bookings: FacilityBookingRecord[]) => groupByDay(bookings, { dateOf, latestFirst: true });
