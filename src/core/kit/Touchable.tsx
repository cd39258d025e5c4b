import React from 'react';
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

interface Props extends Omit<PressableProps, 'style'> {
  /** What a screen reader says; needed where the content holds no text. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

/** Anything that can be pressed: it dims under the finger at once. */
export function Touchable({ label, style, disabled, ...rest }: Props) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: !!disabled }}
      disabled={disabled}
      style={({ pressed }) => [style, pressed && { opacity: 0.6 }]}
      {...rest}
    />
  );
}
