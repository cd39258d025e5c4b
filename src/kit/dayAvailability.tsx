import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { DayBar, type DayMark } from './MonthCalendar';
import { brandColours, radius, space } from './theme';

/** How much of a day is free, as its calendar and the legend below it show. */
export const availability = {
  available: { label: 'Available', colour: '#4CD964', share: 1 },
  limited: { label: 'Limited', colour: '#FF9500', share: 0.5 },
  unavailable: { label: 'Unavailable', colour: '#FF3B30', share: 0 },
} satisfies Record<string, DayMark>;

/** The mark of a day with so many free places of all. */
export function availabilityOf(free: number, all: number): DayMark {
  if (free <= 0) return availability.unavailable;
  return free / all <= 0.5 ? availability.limited : availability.available;
}

export function AvailabilityLegend({ loading }: { loading?: boolean }) {
  if (loading) return <ActivityIndicator accessibilityLabel="Loading" color={brandColours().bar} />;
  return (
    <View style={styles.legend}>
      {Object.values(availability).map((mark) => (
        <View key={mark.label} style={styles.entry}>
          <View style={[styles.day, { backgroundColor: `${mark.colour}2E` }]}>
            <DayBar {...mark} />
          </View>
          <AppText kind="small">{mark.label}</AppText>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', justifyContent: 'center', flexWrap: 'wrap', columnGap: space.xl, rowGap: space.s },
  entry: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  day: { width: 26, height: 22, padding: 5, borderRadius: radius.s, alignItems: 'center', justifyContent: 'flex-end' },
});
