import { useEffect, useReducer } from 'react';
import { StyleSheet } from 'react-native';
import { connectivityMonitor } from '@/core/server/connectivity';
import { Global } from '@/core/Global';
import { AppText } from './AppText';
import { LiveRegion } from './LiveRegion';
import { colours, space } from './theme';

interface Props {
  force?: boolean;
  /** It stands in padded content, and reaches its edges all the same. */
  bleeds?: boolean;
}

/** Says that the app works offline, for as long as it does. */
export function OfflineBanner({ force, bleeds }: Props) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => connectivityMonitor.subscribe(redraw), []);
  const isOffline = force || Global.OFFLINE_MODE;
  return (
    <LiveRegion style={[styles.bar, bleeds && styles.wide]}>
      {isOffline ? <AppText style={styles.text}>You are currently in offline mode</AppText> : null}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  bar: { alignSelf: 'stretch', backgroundColor: '#FF5252', paddingVertical: space.xs, paddingHorizontal: space.l },
  wide: { marginTop: -space.l, marginHorizontal: -space.l },
  text: { color: colours.white, fontSize: 14, fontWeight: '700' },
});
