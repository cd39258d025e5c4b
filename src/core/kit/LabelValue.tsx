import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { brandColours, colours, space } from './theme';
import { Touchable } from './Touchable';

interface Props {
  label: string;
  value?: string | number | null;
  /** Follows the value, such as the number that it dials. */
  onPress?: () => void;
  /** What is no text, such as a picture, stands in the place of the value. */
  children?: React.ReactNode;
}

/** One fact: what it is at the left, and how it stands beside it. */
export function LabelValue({ label, value, onPress, children }: Props) {
  const shown = children ?? (
    <AppText kind="small" bold colour={onPress && brandColours().accent}>
      {value}
    </AppText>
  );
  return (
    <View style={styles.row}>
      <AppText kind="small" colour={colours.inkSoft} style={styles.label}>
        {label}
      </AppText>
      {onPress ? (
        <Touchable hasText accessibilityRole="link" onPress={onPress} style={[styles.value, styles.link]}>
          {shown}
        </Touchable>
      ) : (
        <View style={styles.value}>{shown}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: space.m },
  label: { width: '38%' },
  // Long addresses break instead of pushing the label away.
  value: { flex: 1, minWidth: 0 },
  link: { justifyContent: 'center' },
});
