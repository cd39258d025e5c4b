import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { groupByDay, newestBy } from '@/core/helpers/groups';
import {
  AppText,
  Button,
  Card,
  colours,
  FilterButton,
  FilterSheet,
  filterLoaded,
  Picture,
  RecordList,
  radius,
  space,
  StatusPill,
  Touchable,
  type Loaded,
} from '@/kit';
import { openRoute } from '@/core/navigation/openRoute';
import { callServer, type CallingScreen } from '@/core/server/call';
import type { ServiceListing } from '@/marketplace/records';

const filters = ['All', 'Active', 'Inactive', 'Pending', 'Rejected'] as const;
type Filter = (typeof filters)[number];

/** What the badge of a listing says, by which it is filtered too. */
const listingState = ({ status, is_active }: ServiceListing): string => (status === 'Approved' ? is_active : status) ?? '';

const badges: Record<string, string> = { Pending: '#E5BC03', Active: '#3CC56E', Approved: '#3CC56E', Rejected: '#E84C4F' };

const byDay = (listings: ServiceListing[]) => {
  const newest = newestBy(listings, ({ created_at }) => created_at);
  const groups = groupByDay(newest, { dateOf: ({ created_at }) => created_at, latestFirst: true, form: 'D MMMM YYYY' });
  return groups.map(({ title, data }) => ({ title: `Created on ${title}`, data }));
};

interface Props {
  screen: CallingScreen;
}

interface State {
  listings?: Loaded<ServiceListing>;
  selectedFilter: Filter;
  modalVisible: boolean;
}

/** The services that the user offers, under the days on which they were put up. */
export class ServiceList extends React.Component<Props, State> {
  state: State = { selectedFilter: 'All', modalVisible: false };
  private gone = false;

  componentDidMount() {
    void this.requestListingServies('show');
  }

  componentWillUnmount() {
    this.gone = true;
  }

  requestListingServies = async (overlay?: 'show') => {
    const outcome = await callServer<ServiceListing[]>({
      lists: 'Data',
      path: Global.SERVIES_LISTING,
      fields: { client_id: Global.CLIENT_ID },
      rules: { offline: 'silent', statusCode: 'alert', versions: 'never', refusal: 'silent', network: 'silent' },
      screen: this.props.screen,
      overlay,
    });
    if (this.gone) return;
    this.setState(({ listings = 'failed' }) => ({ listings: outcome.ok && outcome.data ? outcome.data : listings }));
  };

  render() {
    const { listings, selectedFilter, modalVisible } = this.state;
    return (
      <>
        <View style={styles.bar}>
          <AppText style={styles.grow}>Show service status :</AppText>
          <FilterButton chosen={selectedFilter} onPress={() => this.setState({ modalVisible: true })} />
        </View>
        <RecordList
          records={filterLoaded(listings, (listing) => selectedFilter === 'All' || listingState(listing) === selectedFilter)}
          groupsOf={byDay}
          renderItem={(listing) => <ServiceCard listing={listing} />}
          empty="There are no services"
          emptyIcon="services"
          onRefresh={() => this.requestListingServies()}
        />
        <View style={styles.foot}>
          <Button icon="add" title="Add Service" onPress={() => openRoute('ThirdServicesAddScreen')} />
        </View>
        {modalVisible ? (
          <FilterSheet
            title="Filter Service Status"
            subtitle="Select to filter service listing."
            groups={[{ choices: filters }]}
            chosen={selectedFilter}
            onChoose={(filter) => this.setState({ selectedFilter: filter, modalVisible: false })}
            onClose={() => this.setState({ modalVisible: false })}
          />
        ) : null}
      </>
    );
  }
}

function ServiceCard({ listing }: { listing: ServiceListing }) {
  const state = listingState(listing);
  return (
    <Touchable hasText onPress={() => openRoute('EditServiesScreen', { id: listing.id })}>
      <Card style={styles.card}>
        <Picture decorative source={listing.cover ?? ''} placeholder="picture" style={styles.cover} />
        <View style={styles.grow}>
          <AppText bold numberOfLines={1}>
            {listing.name}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {listing.category}
          </AppText>
        </View>
        <StatusPill status={state} colour={badges[state] ?? '#707070'} />
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.l, paddingTop: space.m },
  grow: { flex: 1, gap: 2 },
  foot: { padding: space.l, backgroundColor: colours.card, borderTopWidth: 1, borderTopColor: colours.line },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  cover: { width: 64, height: 64, borderRadius: radius.m },
});
