import React from 'react';
import { Platform, StyleSheet, View } from 'react-native';

interface Props {
  ref: React.Ref<View>;
  /** What it says of the page, sheet or menu that begins here. */
  label: string;
}

/**
 * Where a phone's screen reader begins in what shows no heading: a name on the whole would hide the texts in it. In a
 * browser the whole has the name.
 */
export function ReaderStart({ ref, label }: Props) {
  return Platform.OS === 'web' ? null : <View ref={ref} accessible accessibilityLabel={label} style={styles.start} />;
}

const styles = StyleSheet.create({
  start: { position: 'absolute', top: 0, left: 0, right: 0, height: 24, pointerEvents: 'none' },
});
