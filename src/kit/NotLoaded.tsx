import React from 'react';
import { StyleSheet, View } from 'react-native';
import { dialogsHere } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { readingLock } from '@/core/sharedOverlay';
import { noInternet } from '@/core/server/failures';
import { Button } from './Button';
import { EmptyState } from './EmptyState';
import { space } from './theme';
import { useLineReturn } from './useLineReturn';

interface Props {
  text?: string;
  /** The next try. The button turns a wheel until its promise is done, or for some seconds: then it can be pressed again. */
  onRetry?: () => unknown;
}

/** In place of a list that isn't known: it doesn't look like an empty one. Once the connection is back, it loads by itself. */
export function NotLoaded({ text = "This list couldn't be loaded.", onRetry }: Props) {
  const [running, setRunning] = React.useState<object>();
  const retry = () => {
    const run = {};
    setRunning(run);
    const end = () => setRunning((last) => (last === run ? undefined : last));
    setTimeout(end, readingLock);
    void Promise.resolve(onRetry?.()).finally(end);
  };
  useLineReturn(retry);
  // Not all pages say so when they load, and a press is always answered.
  const press = () => (Global.INTERNET ? retry() : noInternet(dialogsHere()));
  return (
    <View style={styles.box}>
      <EmptyState text={text} icon="offline" />
      {onRetry ? <Button title="Try again" kind="secondary" icon="refresh" busy={!!running} onPress={press} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', gap: space.l } });
