import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppText } from './AppText';
import { Layer } from './Layer';
import { colours, radius, space } from './theme';

interface Props {
  title?: string;
  onClose?: () => void;
  children: React.ReactNode;
}

/** A sheet that rises from the lower edge. Draw it only while it is open. */
export function BottomSheet({ title, onClose, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Layer place="bottom" onClose={onClose}>
      <View style={[styles.sheet, { paddingBottom: bottom + space.l }]}>
        <View style={styles.grip} />
        {title ? (
          <AppText kind="heading" centred style={styles.title}>
            {title}
          </AppText>
        ) : null}
        {children}
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  sheet: {
    flexShrink: 1,
    backgroundColor: colours.card,
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
    paddingHorizontal: space.l,
    paddingTop: space.s,
  },
  grip: { alignSelf: 'center', width: 40, height: 4, borderRadius: 2, backgroundColor: colours.line, marginBottom: space.m },
  title: { marginBottom: space.m },
});
