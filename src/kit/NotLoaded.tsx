import React from 'react';
import { StyleSheet, View } from 'react-native';
import { onReachability } from '@/platform/reachability';
import { Button } from './Button';
import { EmptyState } from './EmptyState';
import { space } from './theme';
import { useRun } from './useRun';

interface Props {
  text?: string;
  /** The next try. The button turns a wheel until its promise is done. */
  onRetry?: () => unknown;
}

/** In place of a list that isn't known: it doesn't look like an empty one. Once the connection is back, it loads by itself. */
export function NotLoaded({ text = "This list couldn't be loaded.", onRetry }: Props) {
  const [busy, retry] = useRun(onRetry);
  React.useEffect(() => onReachability((online) => online && retry()));
  return (
    <View style={styles.box}>
      <EmptyState text={text} icon="offline" />
      {onRetry ? <Button title="Try again" kind="secondary" icon="refresh" busy={busy} onPress={retry} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', gap: space.l } });
