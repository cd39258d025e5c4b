import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  text?: string;
  icon?: IconName;
  /** A drawing in place of the icon. */
  picture?: React.ReactNode;
}

/** What a list shows that holds nothing. */
export function EmptyState({ text, icon = 'empty', picture }: Props) {
  const { accent, accentSoft } = brandColours();
  return (
    <View style={styles.box}>
      {picture ?? (
        <View style={[styles.disc, { backgroundColor: accentSoft }]}>
          <Icon name={icon} size={40} colour={accent} />
        </View>
      )}
      {text ? (
        <AppText centred colour={colours.inkSoft}>
          {text}
        </AppText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', paddingTop: 48, paddingHorizontal: space.xl, gap: space.l },
  disc: { width: 96, height: 96, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
});
