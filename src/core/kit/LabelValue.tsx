import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { brandColours, colours, space } from './theme';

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
  return (
    <View style={styles.row}>
      <AppText kind="small" colour={colours.inkSoft} style={styles.label}>
        {label}
      </AppText>
      {children ? (
        <View style={styles.value}>{children}</View>
      ) : (
        <AppText
          kind="small"
          bold
          accessibilityRole={onPress && 'link'}
          colour={onPress && brandColours().accent}
          onPress={onPress}
          style={styles.value}
        >
          {value}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  label: { width: '38%' },
  // Long addresses break instead of pushing the label away.
  value: { flex: 1, minWidth: 0 },
});
