import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isLumo } from '../Global';
import { AppText } from './AppText';
import { IconButton } from './IconButton';
import { Layer } from './Layer';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  title?: string;
  /** A line under the title; such a sheet also has a cross. */
  subtitle?: React.ReactNode;
  onClose?: () => void;
  children: React.ReactNode;
}

/** A sheet that rises from the lower edge. Draw it only while it is open. */
export function BottomSheet({ title, subtitle, onClose, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Layer place="bottom" onClose={onClose}>
      <View style={[styles.sheet, { paddingBottom: bottom + space.l }]}>
        <View style={styles.grip} />
        {subtitle ? (
          <View style={[styles.title, styles.head]}>
            <View style={styles.texts}>
              <AppText kind="heading" colour={isLumo() ? brandColours().footer : undefined}>
                {title}
              </AppText>
              <AppText kind="small" colour={colours.inkSoft}>
                {subtitle}
              </AppText>
            </View>
            <IconButton icon="close" label="Close" onPress={onClose} size={20} colour={colours.inkSoft} ground={colours.ground} />
          </View>
        ) : title ? (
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
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  texts: { flex: 1 },
});
