import { StyleSheet } from 'react-native';
import { Global } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import { CoverPicture, filterLoaded, listAfter, ListHead, radius, RecordList, SearchField, Touchable, type Loaded } from '@/kit';
import type { ScreenState } from '@/core/Screen';
import { FacilityBookingStep, unitOf, WizardPage } from './FacilityBookingStep';
import type { BookingUnit, FacilityGroup } from './records';
import { quietOffline, requestBooking } from './fetchBookings';

interface State extends ScreenState {
  groups?: Loaded<FacilityGroup>;
  strSearch: string;
}

/** The first step of a booking: what kind of facility. */
export class FacilityBookingGroupScreen extends FacilityBookingStep<BookingUnit, State> {
  readonly step = 1;
  state: State = { strSearch: '' };

  protected onFocus(): void {
    void this.requestBookingList();
  }

  private requestBookingList = async (): Promise<void> => {
    const isNews = this.asks('groups');
    const outcome = await requestBooking<{ facility_groups?: FacilityGroup[] }>(
      this,
      Global.FACILITY_GETLIST,
      { project_id: this.params.project_id },
      { lists: ['facility_groups'], rules: { ...quietOffline, userNotFound: 'logout', refusal: 'silent' } },
    );
    if (outcome.ok && !isNews()) return;
    const found = outcome.ok ? outcome.data?.facility_groups : undefined;
    this.setState(({ groups }) => ({ groups: listAfter(outcome, found, groups) }));
    if (outcome.ok || outcome.why !== 'refused' || !outcome.message) return;
    // A project that refuses its list has nothing to book.
    this.alertDialog('Alert', outcome.message);
    this.goBack();
  };

  private renderGroup = ({ id, name, cover, location_count = 0 }: FacilityGroup) => (
    <Touchable
      hasText
      onPress={() =>
        this.open('FacilityBookingLocationScreen', {
          ...unitOf(this.params),
          group_id: id,
          facility_name: name ?? '',
          facility_image: cover ?? '',
        })
      }
    >
      <CoverPicture source={cover} title={name} under={`${location_count} location(s)`} style={styles.group} />
    </Touchable>
  );

  render() {
    const { groups, strSearch } = this.state;
    const matches = searchFor(strSearch);
    return (
      <WizardPage screen={this}>
        <ListHead>
          <SearchField
            placeholder="Search for facility..."
            value={strSearch}
            onChange={(text) => this.setState({ strSearch: text })}
          />
        </ListHead>
        <RecordList
          records={filterLoaded(groups, ({ name }) => matches(name))}
          renderItem={this.renderGroup}
          empty={groups?.length ? 'No Facility found' : 'No Facility at this moment'}
          emptyIcon="facility"
          onRefresh={this.requestBookingList}
        />
      </WizardPage>
    );
  }
}

const styles = StyleSheet.create({
  group: { borderRadius: radius.l },
});
