import { StyleSheet, View } from 'react-native';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import {
  AppText,
  brandColours,
  Button,
  CoverPicture,
  Icon,
  listAfter,
  Page,
  radius,
  RecordList,
  space,
  type Loaded,
} from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { callPhone } from '@/core/phone/phone';
import { Screen, type ScreenState } from '@/core/Screen';
import { readList, storeRecord } from '@/core/storage/store';
import { FacilityInfoSheet } from './FacilityInfoSheet';
import type { FacilityInfo } from './records';
import { quietOffline } from './fetchBookings';

interface State extends ScreenState {
  arr: Loaded<FacilityInfo>;
  /** The one whose sheet is open. */
  facility?: FacilityInfo;
}

/** The developer's facilities to read of and to call, for everybody. */
export class FacilityScreen extends Screen<object, State> {
  state: State = { arr: readList('FACILITY') };

  protected onMount(): void {
    void this.requestFacility();
  }

  private requestFacility = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<FacilityInfo[]>({
      lists: 'Data',
      path: Global.FACILITY,
      token: false,
      os: 'IMEI',
      fields: { client_id: Global.CLIENT_ID },
      policy: policies.measured,
      rules: quietOffline,
    });
    if (outcome.ok && !isNews()) return;
    const arr = outcome.ok ? outcome.data : undefined;
    if (arr?.length) storeRecord('FACILITY', arr);
    this.setState((state) => ({ arr: listAfter(outcome, arr, state.arr) }));
  };

  private renderInfo({ contact, ...facility }: FacilityInfo) {
    return (
      <FacilityInfoSheet {...facility} onClose={() => this.setState({ facility: undefined })}>
        {contact ? (
          <>
            <View style={styles.contact}>
              <Icon name="phone" size={18} colour={brandColours().accent} />
              <AppText>{contact}</AppText>
            </View>
            <Button kind="secondary" title="Call" onPress={() => callPhone(contact)} />
          </>
        ) : null}
      </FacilityInfoSheet>
    );
  }

  render() {
    const { arr, facility } = this.state;
    return (
      <Page
        title="Facilities"
        right={{ icon: 'menu', label: 'Menu', onPress: clickMenu }}
        tabs
        layers={facility ? this.renderInfo(facility) : null}
      >
        <RecordList
          records={arr}
          renderItem={(each) => (
            <CoverPicture
              source={each.cover}
              title={each.name}
              under={each.start && `Operating hours : ${[each.start, each.end].filter(Boolean).join(' - ')}`}
              map={each.map}
              onInfo={() => this.setState({ facility: each })}
              style={styles.facility}
            />
          )}
          empty={'There is no facility\nat this moment.'}
          emptyIcon="facility"
          onRefresh={this.requestFacility}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  facility: { borderRadius: radius.l },
  contact: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
