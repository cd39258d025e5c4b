import React from 'react';
import type { View } from 'react-native';

/** Scrolls a list as far as one of its views needs to be seen; the list gives it. */
export const IntoView = React.createContext<(view: View) => void>(() => undefined);

/**
 * Brings into view what a press opens in a list, near its lower edge:
 *
 *     const { opens, place } = useOpening();
 *     <Button title="Reject" onPress={() => { opens(); reject(); }} />
 *     {rejected ? <View {...place}>…</View> : null}
 */
export function useOpening() {
  const intoView = React.useContext(IntoView);
  const ref = React.useRef<View>(null);
  const isNew = React.useRef(false);
  const onLayout = () => {
    if (isNew.current && ref.current) intoView(ref.current);
    isNew.current = false;
  };
  return { opens: () => void (isNew.current = true), place: { ref, onLayout } };
}
