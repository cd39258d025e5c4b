import React from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from './theme';

/** Its children row by row, in columns of one width. */
export function Columns({ count, children }: { count: number; children: React.ReactNode }) {
  // Rounded up, the last of a row would wrap.
  const width = `${Math.floor(10_000 / count) / 100}%` as const;
  return (
    <View style={styles.grid}>
      {React.Children.map(children, (child) => (
        <View style={[styles.place, { width }]}>{child}</View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // The places bring the room between them along.
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -space.s / 2 },
  place: { padding: space.s / 2 },
});
