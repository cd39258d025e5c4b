import React from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { isTablet } from '@/platform/device';
import { Global } from '../Global';
import { getLanguage } from '@/strings/getLanguage';
import { AppText } from './AppText';
import { colours, covering, space } from './theme';

interface Props {
  isLoading?: boolean;
  Message?: string;
  backgroundColor?: string;
  opacity?: number;
}

/** The layer over a whole screen while a request runs. It takes every touch. */
export function LoadingOverlay({ isLoading = false, Message = 'Loading', backgroundColor = '#000000', opacity = 0.6 }: Props) {
  if (!isLoading) return null;
  const message = Message === 'Please Wait' && Global.LANGUAGE === 'BM' ? getLanguage('PLEASE_WAIT') : Message;
  return (
    <View style={styles.layer} accessibilityRole="progressbar" accessibilityLabel={message} testID="loading">
      <View style={[StyleSheet.absoluteFill, { backgroundColor, opacity }]} />
      <ActivityIndicator size="large" color={colours.white} />
      <AppText bold centred colour={colours.white} style={styles.message}>
        {message}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...covering, alignItems: 'center', justifyContent: 'center', zIndex: 50 },
  message: {
    fontSize: isTablet() ? 24 : 22,
    lineHeight: 30,
    marginTop: space.m,
    marginHorizontal: space.l,
    textShadowColor: 'rgba(0, 0, 0, 0.75)',
    textShadowOffset: { width: -2, height: 2 },
    textShadowRadius: 1,
  },
});
