import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isLumo } from '@/core/Global';
import { AppText } from './AppText';
import { IconButton } from './IconButton';
import { Layer, LayerContent, type LayerContentProps } from './Layer';
import { brandColours, colours, radius, space } from './theme';

interface Props extends LayerContentProps {
  title: string;
  /** A line under the title; such a sheet also has a cross. */
  subtitle?: React.ReactNode;
  /** A heading of the sheet's own in place of the usual one. */
  header?: React.ReactNode;
  onClose?: () => void;
}

/** A sheet that rises from the lower edge. Draw it only while it is open. */
export function BottomSheet({ title, subtitle, header, onClose, ...content }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Layer label={title} place="bottom" onClose={onClose}>
      <View style={[styles.sheet, { paddingBottom: bottom + space.l }]}>
        <View style={styles.grip} />
        {header ??
          (subtitle ? (
            <View style={[styles.title, styles.head]}>
              <View style={styles.texts}>
                <AppText kind="heading" colour={isLumo() ? brandColours().footer : undefined}>
                  {title}
                </AppText>
                <AppText kind="small" colour={colours.inkSoft}>
                  {subtitle}
                </AppText>
              </View>
              <IconButton
                icon="close"
                label="Close"
                onPress={onClose}
                size={20}
                colour={colours.inkSoft}
                ground={colours.ground}
              />
            </View>
          ) : (
            <AppText kind="heading" centred style={styles.title}>
              {title}
            </AppText>
          ))}
        <LayerContent {...content} />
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
