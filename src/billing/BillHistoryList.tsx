import React from 'react';
import { StyleSheet, View } from 'react-native';
import {
  AppText,
  Card,
  colours,
  FilterButton,
  filterLoaded,
  Icon,
  RecordList,
  space,
  StatusPill,
  Touchable,
  type Loaded,
} from '@/kit';
import { passes, type History } from './billSorting';
import type { Amount } from './records';

/** What shows of a bill or a payment. */
interface Row {
  number: string;
  amount?: Amount;
  colour: string;
}

interface Props<T> {
  records: Loaded<T>;
  history: History<T>;
  /** The filter or the order in force. */
  choice: string;
  rowOf: (record: T) => Row;
  onOpen: (record: T) => void;
  onFilter: () => void;
  onRefresh: () => Promise<unknown>;
}

/** Bills or payments of every status under their days, as the filter leaves them. */
export function BillHistoryList<T extends { status?: string }>(props: Props<T>) {
  const { records, history, choice, rowOf, onOpen, onFilter, onRefresh } = props;
  const shown = React.useMemo(() => filterLoaded(records, passes(choice)), [records, choice]);
  const count = Array.isArray(shown) ? `${shown.length} of ${shown.length}` : '';
  return (
    <>
      <View style={styles.bar}>
        <AppText kind="small" colour={colours.inkSoft} style={styles.count}>
          {'Showing invoices(s) : '}
          <AppText kind="small" bold>
            {count}
          </AppText>
        </AppText>
        <FilterButton chosen={choice} onPress={onFilter} />
      </View>
      <RecordList
        records={shown}
        keyOf={(record) => rowOf(record).number}
        groupsOf={history.groupsOf[choice === 'Oldest' ? 'oldest' : 'latest']}
        renderItem={(record) => <RecordCard {...rowOf(record)} status={record.status} onPress={() => onOpen(record)} />}
        empty="There are no invoice!"
        emptyIcon="bill"
        onRefresh={onRefresh}
      />
    </>
  );
}

function RecordCard({ number, amount, status, colour, onPress }: Row & { status?: string; onPress: () => void }) {
  return (
    <Touchable hasText onPress={onPress}>
      <Card>
        <View style={styles.line}>
          <AppText kind="small" colour={colours.inkSoft} numberOfLines={1} style={styles.number}>
            {number ? `#${number}` : ''}
          </AppText>
          <StatusPill status={status} colour={colour} />
        </View>
        <View style={styles.line}>
          <AppText kind="heading" style={styles.number}>{`RM ${amount ?? ''}`}</AppText>
          <Icon name="right" size={18} colour={colours.inkFaint} />
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l, paddingTop: space.xs },
  count: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  number: { flex: 1 },
});
