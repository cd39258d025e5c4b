import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from './Button';
import { EmptyState } from './EmptyState';
import { space } from './theme';

interface Props {
  text?: string;
  /** The next try is under way. */
  busy?: boolean;
  onRetry?: () => void;
}

/** In place of a list that isn't known: it doesn't look like an empty one. */
export function NotLoaded({ text = "This list couldn't be loaded.", busy, onRetry }: Props) {
  return (
    <View style={styles.box}>
      <EmptyState text={text} icon="offline" />
      {onRetry ? <Button title="Try again" kind="secondary" icon="refresh" busy={busy} onPress={onRetry} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', gap: space.l } });
