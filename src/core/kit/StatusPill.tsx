import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { colours, radius } from './theme';

/** A status in white on its colour. */
export function StatusPill({ status, colour }: { status: string; colour: string }) {
  return (
    <View style={[styles.pill, { backgroundColor: colour }]}>
      <AppText kind="label" numberOfLines={1} style={styles.text}>
        {status}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { flexShrink: 0, maxWidth: 170, paddingHorizontal: 10, paddingVertical: 3, borderRadius: radius.round },
  text: {
    color: colours.white,
    // White must be read on light colours too.
    textShadowColor: 'rgba(0, 0, 0, 0.35)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 2,
  },
});
