import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppText } from '../AppText';
import { LiveRegion } from '../LiveRegion';
import { colours, radius, space } from '../theme';
import { navigationRef } from '@/core/navigation/openRoute';

interface Message {
  text: string;
  /** It tells why a press did nothing. */
  refusal?: boolean;
}

/** The buttons of a page stay free. */
const aboveFooter = 84;

let show: (message?: Message) => void = () => undefined;

/** Says something in passing: it goes by itself and stops nobody. What has to be read is an alert. */
export const showToast = (text: string, more?: Omit<Message, 'text'>): void => show({ text, ...more });

/** What opens over the page isn't covered by what was said before. */
export const hideToast = (): void => show();

/** The toast over every screen; a new one takes the place of the last. */
export function ToastHost() {
  const [message, setMessage] = React.useState<Message>();
  const { bottom } = useSafeAreaInsets();
  React.useEffect(() => {
    show = setMessage;
    return () => void (show = () => undefined);
  }, []);
  React.useEffect(() => {
    if (!message) return undefined;
    const hide = () => setMessage(undefined);
    const timer = setTimeout(hide, 2000);
    // It is about the screen in front: the next one begins without it.
    const release = navigationRef.addListener('state', hide);
    return () => {
      clearTimeout(timer);
      release();
    };
  }, [message]);
  return (
    <LiveRegion role="status" style={[styles.place, { bottom: bottom + aboveFooter }]}>
      {message ? (
        <View style={[styles.toast, message.refusal && styles.refusal]}>
          <AppText bold centred colour={colours.white}>
            {message.text}
          </AppText>
        </View>
      ) : null}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', paddingHorizontal: space.l, pointerEvents: 'none' },
  toast: {
    maxWidth: 420,
    paddingHorizontal: space.xl,
    paddingVertical: space.m,
    borderRadius: radius.sheet,
    backgroundColor: colours.ink,
    boxShadow: '0px 6px 24px rgba(16, 35, 47, 0.3)',
  },
  refusal: { backgroundColor: colours.dangerText },
});
