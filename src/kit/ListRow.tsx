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
  /** Drawn at the right end; by default an arrow when the row can be pressed. */
  right?: React.ReactNode;
  onPress?: () => void;
}

export function ListRow({ title, subtitle, icon, right, onPress }: Props) {
  return (
    <Touchable hasText onPress={onPress} style={styles.row}>
      {icon ? <Icon name={icon} size={22} colour={brandColours().accent} /> : null}
      <View style={styles.texts}>
        <AppText>{title}</AppText>
        {subtitle ? (
          <AppText kind="small" colour={colours.inkSoft}>
            {subtitle}
          </AppText>
        ) : null}
      </View>
      {right ?? (onPress ? <Icon name="right" size={18} colour={colours.inkFaint} /> : null)}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: touchSize + 8, paddingVertical: space.s },
  texts: { flex: 1, gap: 2 },
});
