import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { brandColours, colours, space } from './theme';

interface Props {
  label: string;
  value: string | number | null | undefined;
  /** What a press on the value does, such as a call to the number. */
  onPress?: () => void;
}

/** One fact: what it is at the left, and how it stands beside it. */
export function LabelValue({ label, value, onPress }: Props) {
  return (
    <View style={styles.row}>
      <AppText kind="small" colour={colours.inkSoft} style={styles.label}>
        {label}
      </AppText>
      <AppText
        kind="small"
        colour={onPress && brandColours().accent}
        style={styles.value}
        {...(onPress && { accessibilityRole: 'link', onPress })}
      >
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
