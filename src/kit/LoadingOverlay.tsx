import React, { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Animated, Platform, StyleSheet, View } from 'react-native';
import { isTablet } from '@/platform/device';
import { useKeyboard } from '@/platform/keyboard';
import { Leaving } from '@/platform/Leaving';
import { Global } from '@/core/Global';
import { getLanguage } from '@/core/getLanguage';
import type { Waiting } from '@/core/sharedOverlay';
import { AppText } from './AppText';
import { Presence } from './Layer';
import { LiveRegion } from './LiveRegion';
import { colours, covering, radius, space } from './theme';
import { Touchable } from './Touchable';

interface Props {
  isLoading?: Waiting;
  Message?: string;
  backgroundColor?: string;
  opacity?: number;
}

type Look = Omit<Props, 'isLoading'> & { waiting: Waiting; isFree: boolean };

/** The layer over a whole screen while a request runs. It is said, and what lies under it is out of reach. */
export function LoadingOverlay({ isLoading, ...look }: Props) {
  const isFree = useFreeTime(isLoading);
  if (!isLoading) return null;
  // An alert that follows at once comes while it goes: without that the page would flash up between them.
  return (
    <Leaving style={[styles.place, isFree && styles.free]}>
      <Wait waiting={isLoading} isFree={isFree} {...look} />
    </Leaving>
  );
}

/**
 * A page that already keeps the place for what comes looks ready: until the wait lasts it can be used, and whoever types by
 * then goes on.
 */
function useFreeTime(waiting?: Waiting): boolean {
  const isPage = waiting === 'page';
  const types = useKeyboard();
  const [lasts, setLasts] = useState(false);
  useEffect(() => {
    if (!isPage) return undefined;
    const timer = setTimeout(() => setLasts(true), 800);
    return () => {
      clearTimeout(timer);
      setLasts(false);
    };
  }, [isPage]);
  return isPage && (types || !lasts);
}

/** It takes every touch from the first moment, but darkens the screen only when the wait lasts: else it would flash. */
function Wait({ waiting, isFree, Message = 'Loading', backgroundColor = '#000000', opacity = 0.6 }: Look) {
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const toValue = isFree ? 0 : 1;
    Animated.timing(shown, { toValue, delay: 200, duration: 150, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [shown, isFree]);
  const start = useRef<View>(null);
  const message = Message === 'Please Wait' && Global.LANGUAGE === 'BM' ? getLanguage('PLEASE_WAIT') : Message;
  // What "Cancel" does stands in `readFirst` of core/Screen.tsx.
  const giveUp = typeof waiting === 'function' ? waiting : undefined;
  return (
    <>
      <Animated.View style={[styles.layer, { opacity: shown }]} testID="loading">
        <View style={[StyleSheet.absoluteFill, { backgroundColor, opacity }]} />
        <View style={styles.half} />
        <View ref={start} accessible accessibilityRole="progressbar" accessibilityLabel={message} style={styles.box}>
          <ActivityIndicator size="large" color={colours.white} />
          <AppText bold centred colour={colours.white} style={styles.message}>
            {message}
          </AppText>
        </View>
        <View style={styles.half}>
          <LiveRegion>
            {giveUp ? (
              <WayOut onPress={giveUp}>
                <AppText bold>{getLanguage('CANCEL')}</AppText>
              </WayOut>
            ) : null}
          </LiveRegion>
        </View>
      </Animated.View>
      {isFree ? null : <Presence start={start} onBack={giveUp} />}
    </>
  );
}

/** It comes without moving anything, and is said: whoever listens is still on the message. */
function WayOut({ onPress, children }: { onPress: () => void; children: React.ReactNode }) {
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(shown, { toValue: 1, duration: 250, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [shown]);
  return (
    <Animated.View style={{ opacity: shown }}>
      <Touchable hasText onPress={onPress} style={styles.wayOut}>
        {children}
      </Touchable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { ...covering, zIndex: 50 },
  free: { pointerEvents: 'none' },
  layer: { ...covering, alignItems: 'center' },
  half: { flex: 1 },
  // The message can be read whatever text lies under it.
  box: {
    minWidth: 176,
    marginHorizontal: space.l,
    padding: space.xl,
    borderRadius: radius.sheet,
    backgroundColor: '#0F1F2A',
  },
  message: {
    fontSize: isTablet() ? 24 : 22,
    lineHeight: 30,
    marginTop: space.m,
    textShadowColor: 'rgba(0, 0, 0, 0.75)',
    textShadowOffset: { width: -2, height: 2 },
    textShadowRadius: 1,
  },
  wayOut: {
    minHeight: 48,
    marginTop: space.l,
    paddingHorizontal: space.xxl,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.white,
  },
});
