import React, { useEffect, useState, useSyncExternalStore } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, covering, radius, space } from '@/core/kit';
import { isTablet } from '@/core/phone/phone';
import { syncEngine } from './syncEngine';

const intAnimationProgressBar = 2000;

/**
 * Shows how far the synchronisation is while one runs, over whatever it lies in, and takes its touches:
 * as the last child of a `Page` it leaves the header free, among its `layers` it covers that too.
 */
export function SyncProgress() {
  const state = useSyncExternalStore(syncEngine.watch, () => syncEngine.state);
  const { intLoadingCurrentCount, intLoadingTotalCount, intLoadingCountPercent, loadingMessageStep } = state;
  if (!state.blnLoading) return null;
  return (
    <View style={styles.layer} testID="sync progress">
      <View style={[StyleSheet.absoluteFill, styles.shade]} />
      <View
        style={styles.column}
        accessible
        accessibilityRole="progressbar"
        accessibilityValue={{ min: 0, max: 100, now: Math.round(intLoadingCountPercent) }}
      >
        <AppText style={styles.count}>
          {intLoadingCurrentCount}/{intLoadingTotalCount}
        </AppText>
        <Bar percent={intLoadingCountPercent} />
        <AppText style={styles.count}>{Math.round(intLoadingCountPercent)}%</AppText>
      </View>
      <AppText style={[styles.message, isTablet() && { fontSize: 24 }]}>{loadingMessageStep}</AppText>
    </View>
  );
}

function Bar({ percent }: { percent: number }) {
  const [filled] = useState(() => new Animated.Value(percent));
  useEffect(() => {
    const change = Animated.timing(filled, { toValue: percent, duration: intAnimationProgressBar, useNativeDriver: false });
    change.start();
    return () => change.stop();
  }, [filled, percent]);
  const width = filled.interpolate({ inputRange: [0, 100], outputRange: ['0%', '100%'] });
  return (
    <View style={styles.bar}>
      <Animated.View style={[styles.filled, { width, backgroundColor: brandColours().bar }]} />
    </View>
  );
}

const white = { color: colours.white, fontWeight: '700', textShadow: '2px 2px 1px rgba(0, 0, 0, 0.8)' } as const;

const styles = StyleSheet.create({
  layer: { ...covering, alignItems: 'center', justifyContent: 'center', padding: space.l, zIndex: 45 },
  shade: { backgroundColor: '#000000', opacity: 0.6 },
  column: { width: '70%', alignItems: 'flex-end', gap: space.s },
  count: { ...white, fontSize: 15 },
  bar: { width: '100%', height: 10, borderRadius: radius.round, backgroundColor: colours.white, overflow: 'hidden' },
  filled: { height: '100%', borderRadius: radius.round },
  message: { ...white, fontSize: 22, lineHeight: 30, textAlign: 'center', marginTop: space.m },
});
