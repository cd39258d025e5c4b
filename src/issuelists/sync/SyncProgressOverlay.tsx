import { useEffect, useState, useSyncExternalStore } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, covering, radius, space } from '@/kit';
import { isTablet } from '@/core/phone/phone';
import type { RouteName } from '@/core/navigation/routeTable';
import { StayAwake } from '@/platform/StayAwake';
import { syncEngine } from './syncEngine';

/** Shorter than the pause between two entries, so that the bar keeps up with the numbers. */
const intAnimationProgressBar = 400;

/**
 * Shows how far the synchronisation of a screen is while it runs, over whatever it lies in, and takes its touches:
 * as the `cover` of a `Page` it leaves the header free, among its `layers` it lies over that too.
 */
export function SyncProgressOverlay({ of }: { of: RouteName }) {
  const state = useSyncExternalStore(syncEngine().watch, () => syncEngine().state);
  const { intLoadingCurrentCount, intLoadingTotalCount, intLoadingCountPercent, loadingMessageStep } = state;
  if (!syncEngine().isFor(of)) return null;
  return (
    <View style={styles.layer} testID="sync progress">
      {/* Nobody touches the phone while a hundred defects go out, and one that locks itself holds them back. */}
      <StayAwake />
      <View style={[StyleSheet.absoluteFill, styles.shade]} />
      <View style={styles.panel}>
        <View
          style={styles.column}
          accessible
          accessibilityRole="progressbar"
          accessibilityValue={{ min: 0, max: 100, now: Math.round(intLoadingCountPercent) }}
        >
          <AppText style={styles.count}>
            {intLoadingCurrentCount}/{intLoadingTotalCount}
          </AppText>
          <Bar key={loadingMessageStep} percent={intLoadingCountPercent} />
          <AppText style={styles.count}>{Math.round(intLoadingCountPercent)}%</AppText>
        </View>
        <AppText style={[styles.message, isTablet() && { fontSize: 22, lineHeight: 32 }]}>{loadingMessageStep}</AppText>
      </View>
    </View>
  );
}

/** Each step has a bar of its own, which begins empty. */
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

const white = { color: colours.white, fontWeight: '700' } as const;

const styles = StyleSheet.create({
  layer: { ...covering, alignItems: 'center', justifyContent: 'center', padding: space.l, zIndex: 45 },
  shade: { backgroundColor: '#000000', opacity: 0.6 },
  panel: {
    width: '100%',
    maxWidth: 420,
    alignItems: 'center',
    padding: space.xl,
    borderRadius: radius.sheet,
    backgroundColor: colours.ink,
  },
  column: { width: '100%', alignItems: 'flex-end', gap: space.s },
  count: { ...white, fontSize: 15, fontVariant: ['tabular-nums'] },
  bar: {
    width: '100%',
    height: 10,
    borderRadius: radius.round,
    backgroundColor: 'rgba(255, 255, 255, 0.35)',
    overflow: 'hidden',
  },
  filled: { height: '100%', borderRadius: radius.round },
  message: { ...white, fontSize: 18, lineHeight: 26, textAlign: 'center', marginTop: space.xl },
});
