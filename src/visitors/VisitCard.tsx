import { StyleSheet, View } from 'react-native';
import { AppText, Card, colours, LabelValue, space, StatusPill, Touchable } from '@/kit';
import { showDate } from '@/core/helpers/dates';
import { asList } from '@/core/records';
import type { VisitRecord } from './records';

interface Props {
  visit: VisitRecord;
  colour: string;
  onPress: () => void;
}

/** One visit in a list. */
export function VisitCard({ visit, colour, onPress }: Props) {
  const { status, created_at, by_guard, user_name } = visit;
  const [first, ...others] = asList(visit.visitors);
  return (
    <Touchable hasText onPress={onPress}>
      <Card>
        <View style={styles.head}>
          <View style={styles.names}>
            <AppText kind="heading">{first?.name ?? 'No visitor'}</AppText>
            {others.length ? <AppText colour={colours.inkSoft}>{`& ${others.length} more visitors`}</AppText> : null}
          </View>
          <StatusPill status={status} colour={colour} />
        </View>
        <View style={styles.facts}>
          <LabelValue label="Registered On" value={showDate(created_at, 'D MMM YYYY, h:mm A')} />
          <LabelValue label="Registered By" value={Number(by_guard) === 1 ? 'Security' : user_name} />
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  // A long status goes below the names: beside it their words would break.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.m },
  names: { flexGrow: 1, flexShrink: 1, flexBasis: 180 },
  facts: { gap: space.xs, paddingTop: space.s, borderTopWidth: 1, borderTopColor: colours.line },
});
