import React from 'react';
import { Pressable, type GestureResponderEvent, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { notePress } from '@/platform/focus';
import { touchSize } from './theme';

/** What a screen reader says: the text that the content holds, or a label where it holds none or isn't enough. */
type Name = { hasText: true; label?: undefined } | { label: string; hasText?: undefined };

export type TouchableProps = Name &
  Omit<PressableProps, 'style' | 'onPress' | 'accessibilityLabel' | 'aria-label'> & {
    onPress?: (event: GestureResponderEvent) => void;
    style?: StyleProp<ViewStyle>;
  };

/**
 * Anything that can be pressed: it dims under the finger at once, and is never too small for it. Without
 * anything to do, a screen reader reads it as one text, not as a button.
 */
export function Touchable({ label, onPress, style, disabled, ...rest }: TouchableProps) {
  const acts = !!(onPress ?? rest.onLongPress);
  return (
    <Pressable
      accessibilityRole={acts ? 'button' : undefined}
      accessibilityLabel={label}
      tabIndex={acts ? undefined : -1}
      disabled={acts ? !!disabled : undefined}
      onPress={(event) => {
        notePress(event);
        onPress?.(event);
      }}
      style={({ pressed }) => [{ minWidth: touchSize, minHeight: touchSize }, style, acts && pressed && { opacity: 0.6 }]}
      {...rest}
    />
  );
}

/** A place that takes taps but is no control: neither a screen reader nor the keyboard stops at it. */
export const TouchArea = (props: PressableProps) => <Pressable accessible={false} tabIndex={-1} {...props} />;
