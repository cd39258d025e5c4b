import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { brandColours, colours, space, textScale, touchSize, type } from './theme';
import { Touchable } from './Touchable';

interface Props {
  label: string;
  value?: string | number;
  /** The value can be marked and copied. Not in a row that opens at a press: Android keeps the press for the text. */
  selectable?: boolean;
  /** Follows the value, such as the number that it dials. */
  onPress?: () => void;
  /** What is no text, such as a picture, stands in the place of the value. */
  children?: React.ReactNode;
}

/** An e-mail address that is too long goes on in the next line from its "@". What can be copied stays as it is. */
export const breakable = (value: Props['value']) => (typeof value === 'string' ? value.replace('@', '\u200B@') : value);

/** One fact: what it is at the left, and how it stands beside it; below it where texts are large. */
export function LabelValue({ label, value, selectable, onPress, children }: Props) {
  const shown = children ?? (
    <AppText kind="small" bold selectable={selectable} colour={onPress && brandColours().accent}>
      {selectable ? value : breakable(value)}
    </AppText>
  );
  const isLarge = textScale() > 1.2;
  return (
    <View style={isLarge ? styles.stack : [styles.row, !!children && styles.picture]}>
      <AppText kind="small" colour={colours.inkSoft} style={!isLarge && styles.label}>
        {/* Between two words that a slash joins is room for a break. */}
        {label.replace(/\/(?=\S)/g, '/\u200B')}
      </AppText>
      {onPress ? (
        <Touchable
          hasText
          accessibilityRole="link"
          onPress={onPress}
          style={isLarge ? styles.alone : [styles.value, styles.link]}
        >
          {shown}
        </Touchable>
      ) : (
        <View style={!isLarge && styles.value}>{shown}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: space.m },
  picture: { alignItems: 'flex-start' },
  stack: { gap: 2 },
  label: { width: '40%' },
  // Long addresses break instead of pushing the label away.
  value: { flex: 1, minWidth: 0 },
  // The room for the thumb reaches over the rows beside it, which keep their distance.
  link: { justifyContent: 'center', marginVertical: (type.small.lineHeight - touchSize) / 2 },
  alone: { justifyContent: 'center' },
});
