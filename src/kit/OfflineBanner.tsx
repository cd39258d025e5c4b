import React, { useEffect, useReducer } from 'react';
import { StyleSheet, View } from 'react-native';
import { connectivityMonitor } from '@/core/server/connectivity';
import { Global } from '@/core/Global';
import { AppText } from './AppText';
import { colours, space } from './theme';

/** Says that the app works offline, for as long as it does. */
export function OfflineBanner({ force }: { force?: boolean }) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => connectivityMonitor.subscribe(redraw), []);
  if (!force && !Global.OFFLINE_MODE) return null;
  return (
    <View style={styles.bar} accessibilityRole="alert">
      <AppText style={styles.text}>You are currently in offline mode</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { alignSelf: 'stretch', backgroundColor: '#FF5252', paddingVertical: space.xs, paddingHorizontal: space.l },
  text: { color: colours.white, fontSize: 14, fontWeight: '700' },
});
