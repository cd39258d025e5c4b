import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  brandColours,
  Button,
  ButtonRow,
  ChoiceGrid,
  CoverPicture,
  EmptyState,
  HtmlText,
  listAfter,
  NotLoaded,
  space,
  type Loaded,
} from '@/kit';
import { sameId, type Id } from '@/core/records';
import type { ScreenState } from '@/core/Screen';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import { hoursText, FacilityInfoSheet } from './FacilityInfoSheet';
import { rateText } from './bookingPrice';
import type { BookingUnit, FacilityLocation } from './records';
import { quietOffline, requestBooking } from './fetchBookings';
import { formatTime } from './timeSlots';

interface Params extends BookingUnit {
  group_id: Id;
  facility_name: string;
  facility_image: string;
}

interface State extends ScreenState {
  locations?: Loaded<FacilityLocation>;
  selected_location?: Id;
  blnInfo: boolean;
}

/** The second step of a booking: which of the courts, with what there is to know of it. */
export class FacilityBookingLocationScreen extends FacilityBookingStep<Params, State> {
  readonly step = 2;
  state: State = { blnInfo: false };

  protected onMount(): void {
    void this.requestBookingList();
  }

  /** The first one until another is chosen. */
  private get chosen(): FacilityLocation | undefined {
    const { locations, selected_location } = this.state;
    if (!Array.isArray(locations)) return undefined;
    return locations.find(({ id }) => sameId(id, selected_location)) ?? locations[0];
  }

  private requestBookingList = async (): Promise<void> => {
    const isNews = this.asks('locations');
    const outcome = await requestBooking<{ new_facilities?: FacilityLocation[] }>(
      this,
      Global.FACILITY_GETINNERLIST,
      { facility_group_id: this.params.group_id },
      { lists: ['new_facilities'], rules: quietOffline },
    );
    if (outcome.ok && !isNews()) return;
    const found = outcome.ok ? outcome.data?.new_facilities : undefined;
    this.setState(({ locations }) => ({ locations: listAfter(outcome, found, locations) }));
  };

  private clickNext = (): void => {
    const { chosen } = this;
    if (!chosen) return;
    this.open('FacilityBookingCalendar', {
      ...unitOf(this.params),
      facility_arry: [
        {
          facility_name: this.params.facility_name ?? '',
          facility_new_name: chosen.name ?? '',
          new_facilities_id: chosen.id ?? '',
          facilityTnc: chosen.tnc ?? '',
          billing: chosen.billing,
        },
      ],
    });
  };

  private renderLocations() {
    const { locations } = this.state;
    if (!locations) return <ActivityIndicator size="large" color={brandColours().bar} accessibilityLabel="Loading" />;
    if (locations === 'failed') return <NotLoaded onRetry={this.requestBookingList} />;
    if (!locations.length) return <EmptyState icon="facility" text={'There is no facility\nat this moment.'} />;
    return (
      <ChoiceGrid
        choices={locations.map(({ id, name }) => ({
          text: name ?? '',
          chosen: sameId(id, this.chosen?.id),
          onPress: () => this.setState({ selected_location: id }),
        }))}
      />
    );
  }

  render() {
    const { blnInfo } = this.state;
    const { chosen } = this;
    const [start, end] = [chosen?.operating_from, chosen?.operating_to].map((time) => time && formatTime(time));
    const rates = rateText(chosen?.billing);
    return (
      <WizardPage
        screen={this}
        scroll
        style={styles.page}
        onRefresh={isLumo() ? this.requestBookingList : undefined}
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Back" onPress={this.back} />
            <Button title="Next" disabled={!chosen} onPress={this.clickNext} />
          </ButtonRow>
        }
        layers={
          blnInfo && chosen ? (
            <FacilityInfoSheet {...chosen} start={start} end={end} onClose={() => this.setState({ blnInfo: false })} />
          ) : null
        }
      >
        <CoverPicture
          source={chosen ? chosen.cover : this.params.facility_image}
          title={this.params.facility_name}
          map={chosen?.location_image}
          onInfo={isLumo() && chosen ? () => this.setState({ blnInfo: true }) : undefined}
        />
        <View style={styles.content}>
          {!isLumo() && chosen ? (
            <>
              {start ? <Block title="Operating Hours :">{hoursText(start, end)}</Block> : null}
              {chosen.description ? (
                <View>
                  <AppText bold>Facility Details :</AppText>
                  <HtmlText html={chosen.description} selectable />
                </View>
              ) : null}
              {rates ? <Block title="Price Rate :">{rates}</Block> : null}
              <AppText bold>Location Select :</AppText>
            </>
          ) : null}
          {this.renderLocations()}
        </View>
      </WizardPage>
    );
  }
}

const Block = ({ title, children }: { title: string; children: string }) => (
  <View>
    <AppText bold>{title}</AppText>
    <AppText>{children}</AppText>
  </View>
);

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0 },
  content: { padding: space.l, gap: space.l },
});
