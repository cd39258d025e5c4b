import React from 'react';
import { StyleSheet, View } from 'react-native';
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
import type { ServiceListing } from '@/marketplace/records';

const filters = ['All', 'Active', 'Inactive', 'Pending', 'Rejected'] as const;
export type Filter = (typeof filters)[number];

/** What the badge of a listing says, by which it is filtered too. */
const listingState = ({ status, is_active }: ServiceListing): string => (status === 'Approved' ? is_active : status) ?? '';

const badges: Record<string, string> = { Pending: '#E5BC03', Active: '#3CC56E', Approved: '#3CC56E', Rejected: '#E84C4F' };

const byDay = (listings: ServiceListing[]) => {
  const newest = newestBy(listings, ({ created_at }) => created_at);
  const groups = groupByDay(newest, { dateOf: ({ created_at }) => created_at, latestFirst: true, form: 'D MMMM YYYY' });
  return groups.map(({ title, data }) => ({ title: `Created on ${title}`, data }));
};

interface Props {
  /** Stands over it all. */
  head: React.ReactElement;
  listings?: Loaded<ServiceListing>;
  selectedFilter: Filter;
  onFilter: (filter: Filter) => void;
  onRefresh: () => Promise<void>;
  onOpen: (listing: ServiceListing) => void;
  onAdd: () => void;
}

/** The services that the user offers, under the days on which they were put up. */
export function OwnServiceList({ head, listings, selectedFilter, onFilter, onRefresh, onOpen, onAdd }: Props) {
  const [modalVisible, setModalVisible] = React.useState(false);
  return (
    <>
      <RecordList
        head={
          <>
            {head}
            <View style={styles.bar}>
              <AppText style={styles.grow}>Show service status :</AppText>
              <FilterButton chosen={selectedFilter} onPress={() => setModalVisible(true)} />
            </View>
          </>
        }
        records={filterLoaded(listings, (listing) => selectedFilter === 'All' || listingState(listing) === selectedFilter)}
        groupsOf={byDay}
        renderItem={(listing) => <ServiceCard listing={listing} onPress={() => onOpen(listing)} />}
        empty="There are no services"
        emptyIcon="services"
        onRefresh={onRefresh}
      />
      <View style={styles.foot}>
        <Button icon="add" title="Add Service" onPress={onAdd} />
      </View>
      {modalVisible ? (
        <FilterSheet
          title="Filter Service Status"
          subtitle="Select to filter service listing."
          groups={[{ choices: filters }]}
          chosen={selectedFilter}
          onChoose={(filter) => {
            onFilter(filter);
            setModalVisible(false);
          }}
          onClose={() => setModalVisible(false)}
        />
      ) : null}
    </>
  );
}

function ServiceCard({ listing, onPress }: { listing: ServiceListing; onPress: () => void }) {
  const state = listingState(listing);
  return (
    <Touchable hasText onPress={onPress}>
      <Card style={styles.card}>
        <Picture decorative source={listing.cover ?? ''} placeholder="picture" style={styles.cover} />
        <View style={styles.grow}>
          <AppText bold numberOfLines={2}>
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
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.l, paddingVertical: space.m },
  grow: { flex: 1, gap: 2 },
  foot: { padding: space.l, backgroundColor: colours.card, borderTopWidth: 1, borderTopColor: colours.line },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  cover: { width: 64, height: 64, borderRadius: radius.m },
});
