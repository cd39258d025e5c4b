import { useDrawerStatus } from '@react-navigation/drawer';
import React from 'react';
import { StyleSheet, View } from 'react-native';
import { ReaderStart } from '@/kit';
import { focusedPlace, returnFocus, takeFocus, type Place } from '@/platform/focus';

interface Props {
  children: React.ReactNode;
}

/** Phones keep the closed menu ready, so that it opens at once. A screen reader goes to it, and back to what opened it. */
export function WhileOpen({ children }: Props) {
  const open = useDrawerStatus() === 'open';
  const start = React.useRef<View>(null);
  React.useEffect(() => {
    if (!open) return undefined;
    const before = focusedPlace();
    takeFocus(start.current as Place | null);
    return () => returnFocus(before);
  }, [open]);
  return (
    <View style={styles.menu}>
      <ReaderStart ref={start} label="Side menu" />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  menu: { flex: 1 },
});
