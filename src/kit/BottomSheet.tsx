import React from 'react';
import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import { AppText } from './AppText';
import { IconButton } from './IconButton';
import { Grip, Layer, LayerContent, type LayerContentProps, type LayerProps } from './Layer';
import { brandColours, colours, radius, space } from './theme';
import { useBottomRoom } from './useBottomRoom';

interface Props extends LayerContentProps, Pick<LayerProps, 'onClose' | 'onBack'> {
  title: string;
  /** A line under the title. */
  subtitle?: React.ReactNode;
  /** A heading of the sheet's own in place of the usual one. */
  header?: React.ReactNode;
  /** One of its rows closes it, so that it needs no cross. */
  hasWayOut?: boolean;
}

/** A sheet that rises from the lower edge. Draw it only while it is open. */
export function BottomSheet({ title, subtitle, header, hasWayOut, onClose, onBack, ...content }: Props) {
  const bottom = useBottomRoom();
  return (
    <Layer label={title} place="bottom" onClose={onClose} onBack={onBack}>
      <View style={[styles.sheet, { paddingBottom: bottom + space.l }]}>
        <Grip>
          <View style={[styles.grip, !onClose && styles.fixed]} />
          {header ?? (
            <View style={styles.head}>
              <View style={styles.texts}>
                <AppText kind="heading" centred={hasWayOut} colour={isLumo() && subtitle ? brandColours().footer : undefined}>
                  {title}
                </AppText>
                {subtitle ? (
                  <AppText kind="small" colour={colours.inkSoft}>
                    {subtitle}
                  </AppText>
                ) : null}
              </View>
              {onClose && !hasWayOut ? (
                <IconButton
                  icon="close"
                  label="Close"
                  onPress={onClose}
                  size={20}
                  colour={colours.inkSoft}
                  ground={colours.ground}
                />
              ) : null}
            </View>
          )}
        </Grip>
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
  // Nothing to pull.
  fixed: { backgroundColor: 'transparent' },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginBottom: space.m },
  texts: { flex: 1 },
});
