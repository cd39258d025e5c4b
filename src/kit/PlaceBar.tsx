import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { brandColours, space } from './theme';

interface Props {
  /** The chosen project and unit when not given. */
  texts?: (string | undefined)[];
}

/** The line under the header that says which project, unit or area a screen is about; a page takes it as `headerMore`. */
export function PlaceBar({ texts = [Global.PROJECT_NAME, Global.UNIT_NAME] }: Props) {
  const { accent, accentSoft } = brandColours();
  const place = texts.filter(Boolean).join(', ');
  if (!place) return null;
  return (
    <View style={[styles.bar, { backgroundColor: accentSoft }]}>
      <View style={styles.icon}>
        <Icon name="building" size={18} colour={accent} />
      </View>
      <AppText kind="label" bold style={styles.text}>
        {place}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: 36,
    paddingHorizontal: space.l,
    paddingVertical: space.xs,
  },
  icon: { flexShrink: 0 },
  text: { flexShrink: 1 },
});
