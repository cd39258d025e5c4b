import { StyleSheet, View } from 'react-native';
import { colours, radius, space } from '@/kit';

/** How wide the rooms of each row are beside each other, and how high the row is. */
const rows = [
  { height: 3, rooms: [2, 3] },
  { height: 2, rooms: [3, 2, 2] },
  { height: 3, rooms: [3, 2] },
];

/** Keeps the place of a plan that is on its way. */
export function PlanToCome() {
  return (
    <View style={styles.plan} accessibilityLabel="Loading" accessibilityRole="progressbar">
      {rows.map(({ height, rooms }, row) => (
        <View key={row} style={[styles.row, { flex: height }]}>
          {rooms.map((width, room) => (
            <View key={room} style={[styles.room, { flex: width }]} />
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  plan: { flex: 1, gap: space.xs, padding: space.l },
  row: { flexDirection: 'row', gap: space.xs },
  room: { borderRadius: radius.s, backgroundColor: colours.line, opacity: 0.7 },
});
