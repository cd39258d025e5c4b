import React from 'react';
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { touchSize } from './theme';

/** What a screen reader says: the text that the content holds, or a label where it holds none or isn't enough. */
type Name = { hasText: true; label?: undefined } | { label: string; hasText?: undefined };

export type TouchableProps = Name &
  Omit<PressableProps, 'style' | 'accessibilityLabel' | 'aria-label'> & { style?: StyleProp<ViewStyle> };

/** Anything that can be pressed: it dims under the finger at once, and is never too small for it. */
export function Touchable({ label, style, disabled, ...rest }: TouchableProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={!!disabled}
      style={({ pressed }) => [{ minWidth: touchSize, minHeight: touchSize }, style, pressed && { opacity: 0.6 }]}
      {...rest}
    />
  );
}
