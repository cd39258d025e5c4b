import React from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from './theme';

/** Buttons side by side, all of one width. */
export function ButtonRow({ children }: { children: React.ReactNode }) {
  return (
    <View style={styles.row}>
      {React.Children.map(children, (button) => (button ? <View style={styles.place}>{button}</View> : null))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  place: { flex: 1 },
});
