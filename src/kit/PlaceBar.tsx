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
  if (!texts.some(Boolean)) return null;
  return (
    <View style={[styles.bar, { backgroundColor: accentSoft }]}>
      <View style={styles.icon}>
        <Icon name="building" size={18} colour={accent} />
      </View>
      <PlaceNames kind="label" bold names={texts} />
    </View>
  );
}

interface NamesProps extends Pick<React.ComponentProps<typeof AppText>, 'kind' | 'bold' | 'colour' | 'style'> {
  names: (string | undefined)[];
}

/** Project and unit in one line, or below each other where there is no room: "A-12-05" doesn't break at its dashes. */
export function PlaceNames({ names, style, ...look }: NamesProps) {
  return (
    <View style={styles.names}>
      {names.filter(Boolean).map((name, index, { length }) => (
        <AppText key={index} snug {...look} style={[styles.name, style]}>
          {index < length - 1 ? `${name},` : name}
        </AppText>
      ))}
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
  names: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  name: { flexShrink: 1 },
});
