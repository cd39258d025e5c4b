import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { colours, space } from './theme';

interface Props {
  label: string;
  value: string | number | null | undefined;
}

/** One fact: what it is at the left, and how it stands beside it. */
export function LabelValue({ label, value }: Props) {
  return (
    <View style={styles.row}>
      <AppText kind="small" colour={colours.inkSoft} style={styles.label}>
        {label}
      </AppText>
      <AppText kind="small" style={styles.value}>
        {value}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  label: { width: '38%' },
  value: { flex: 1, fontWeight: '600' },
});
