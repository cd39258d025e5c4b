import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { brandColours, space, textScale, type } from './theme';

/** When, where or how, behind its icon. Several stand side by side in `Facts`. */
export function Fact({ icon, children }: { icon: IconName; children: React.ReactNode }) {
  return (
    <View style={styles.fact}>
      <View style={[styles.icon, { height: type.body.lineHeight * textScale() }]}>
        <Icon name={icon} size={18} colour={brandColours().accent} />
      </View>
      <AppText style={styles.text}>{children}</AppText>
    </View>
  );
}

/** As many to a row as fit. */
export function Facts({ children }: { children: React.ReactNode }) {
  return <View style={styles.facts}>{children}</View>;
}

const styles = StyleSheet.create({
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xl, rowGap: space.s },
  fact: { flexDirection: 'row', gap: space.s, flexShrink: 1 },
  // In the middle of the first line.
  icon: { justifyContent: 'center' },
  text: { flexShrink: 1 },
});
