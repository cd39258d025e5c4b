import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { Touchable } from './Touchable';
import { brandColours, colours, space, touchSize } from './theme';

interface Props {
  title: string;
  subtitle?: string;
  icon?: IconName;
  /** A control of its own at the right end, in place of the arrow of a row that can be pressed. */
  right?: React.ReactNode;
  onPress?: () => void;
}

export function ListRow({ title, subtitle, icon, right, onPress }: Props) {
  const row = (
    <Touchable hasText onPress={onPress} style={[styles.row, !!right && styles.beside]}>
      {icon ? <Icon name={icon} size={22} colour={brandColours().accent} /> : null}
      <View style={styles.texts}>
        <AppText>{title}</AppText>
        {subtitle ? (
          <AppText kind="small" colour={colours.inkSoft}>
            {subtitle}
          </AppText>
        ) : null}
      </View>
      {onPress && !right ? <Icon name="right" size={18} colour={colours.inkFaint} /> : null}
    </Touchable>
  );
  if (!right) return row;
  // Beside it: a screen reader reads the row as one text.
  return (
    <View style={styles.line}>
      {row}
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: touchSize + 8, paddingVertical: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  beside: { flex: 1 },
  texts: { flex: 1, gap: 2 },
});
