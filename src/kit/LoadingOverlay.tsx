import React, { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Animated, Platform, StyleSheet, View } from 'react-native';
import { isTablet } from '@/platform/device';
import { Leaving } from '@/platform/Leaving';
import { Global } from '@/core/Global';
import { getLanguage } from '@/core/getLanguage';
import { AppText } from './AppText';
import { Presence } from './Layer';
import { colours, covering, radius, space, unmarked } from './theme';

interface Props {
  isLoading?: boolean;
  Message?: string;
  backgroundColor?: string;
  opacity?: number;
}

/** The layer over a whole screen while a request runs. It is said, and what lies under it is out of reach. */
export function LoadingOverlay({ isLoading, ...look }: Props) {
  if (!isLoading) return null;
  // An alert that follows at once comes while it goes: without that the page would flash up between them.
  return (
    <Leaving style={styles.place}>
      <Wait {...look} />
    </Leaving>
  );
}

/** It takes every touch from the first moment, but darkens the screen only when the wait lasts: else it would flash. */
function Wait({ Message = 'Loading', backgroundColor = '#000000', opacity = 0.6 }: Omit<Props, 'isLoading'>) {
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(shown, { toValue: 1, delay: 200, duration: 150, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [shown]);
  const start = useRef<View>(null);
  const message = Message === 'Please Wait' && Global.LANGUAGE === 'BM' ? getLanguage('PLEASE_WAIT') : Message;
  return (
    <>
      <Animated.View
        ref={start}
        style={[styles.layer, { opacity: shown }]}
        accessible
        {...(Platform.OS === 'web' && { tabIndex: -1 })}
        accessibilityRole="progressbar"
        accessibilityLabel={message}
        testID="loading"
      >
        <View style={[StyleSheet.absoluteFill, { backgroundColor, opacity }]} />
        <View style={styles.box}>
          <ActivityIndicator size="large" color={colours.white} />
          <AppText bold centred colour={colours.white} style={styles.message}>
            {message}
          </AppText>
        </View>
      </Animated.View>
      <Presence start={start} />
    </>
  );
}

const styles = StyleSheet.create({
  place: { ...covering, zIndex: 50 },
  layer: { ...covering, alignItems: 'center', justifyContent: 'center', ...unmarked },
  // The message can be read whatever text lies under it.
  box: { margin: space.l, padding: space.l, borderRadius: radius.l, backgroundColor: 'rgba(0, 0, 0, 0.8)' },
  message: {
    fontSize: isTablet() ? 24 : 22,
    lineHeight: 30,
    marginTop: space.m,
    textShadowColor: 'rgba(0, 0, 0, 0.75)',
    textShadowOffset: { width: -2, height: 2 },
    textShadowRadius: 1,
  },
});
