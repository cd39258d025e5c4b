import { NavigationContext } from '@react-navigation/native';
import React from 'react';
import {
  Platform,
  Pressable,
  type GestureResponderEvent,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';
import { currentDialog } from '@/core/dialogs';
import { notePress, pressBy } from '@/platform/focus';
import { touchSize } from './theme';

/** What a screen reader says: the text that the content holds, or a label where it holds none or isn't enough. */
type Name = { hasText: true; label?: undefined } | { label: string; hasText?: undefined };

export type TouchableProps = Name &
  Omit<PressableProps, 'style' | 'onPress' | 'accessibilityLabel' | 'aria-label' | 'accessibilityState'> & {
    onPress?: (event: GestureResponderEvent) => void;
    ref?: React.Ref<View>;
    style?: StyleProp<ViewStyle>;
  };

/** What took the last tap, where and when, and when the app heard of it. */
let last = { by: '', x: 0, y: 0, at: 0, heard: 0 };

/**
 * Who taps twice means what was there at the first tap. What has come up under the finger since then, such as the next
 * screen or a sheet, leaves the second one alone until there was time to see it: whoever knows the lists by heart goes on
 * choosing. A page that the first has left or covered, and that a phone still shows, takes none either: what it asked or
 * opened now would come up once more, after the answer or on the way back.
 */
function useTap(onPress: PressableProps['onPress']) {
  const by = React.useId();
  // Not when it is drawn first: on a slow phone the rest of its page takes long.
  const cameUp = React.useRef(0);
  React.useLayoutEffect(() => void (cameUp.current = Date.now()), []);
  const page = React.useContext(NavigationContext);
  return (event: GestureResponderEvent): void => {
    const tap = (event?.nativeEvent ?? {}) as Tap;
    const { pageX: x, pageY: y, timeStamp = Date.now(), timestamp: at = timeStamp, pointerType = 'touch' } = tap;
    const isNear = Math.hypot(x - last.x, y - last.y) < touchSize / 2;
    // After a second it is a tap of its own.
    const seenAfter = Math.min(1000, Math.max(350, cameUp.current - last.heard + 250));
    if (isNear && at - last.at < seenAfter && last.by !== by && pointerType === 'touch') return;
    last = { by, x, y, at, heard: Date.now() };
    if (page && (!page.isFocused() || currentDialog())) return;
    onPress?.(event);
  };
}

interface Tap {
  pageX: number;
  pageY: number;
  /** When the finger was there, on phones and in browsers: a busy app learns of it later. */
  timestamp?: number;
  timeStamp?: number;
  /** Browsers tell what was used: a mouse doesn't slip so, and a keyboard has no place. */
  pointerType?: string;
}

/** A browser's reader knows a chosen tab, but no chosen button: that one is pressed in. */
const heardInBrowser = (role: string, chosen: boolean | undefined) =>
  role === 'button' && chosen !== undefined && { 'aria-selected': undefined, 'aria-pressed': chosen };

/**
 * Anything that can be pressed: it dims under the finger at once, and is never too small for it. Without
 * anything to do, a screen reader reads it as one text, not as a button. Whether it is chosen, ticked or open is heard
 * by `aria-selected`, `aria-checked` (of a radio or a checkbox) and `aria-expanded`, in the browser as on phones.
 */
export function Touchable({ label, onPress, style, disabled, ...rest }: TouchableProps) {
  const acts = !!(onPress ?? rest.onLongPress);
  const tap = useTap((event) => {
    notePress(event);
    onPress?.(event);
  });
  return (
    <Pressable
      accessibilityRole={acts ? 'button' : undefined}
      accessibilityLabel={label}
      tabIndex={acts ? undefined : -1}
      disabled={acts ? !!disabled : undefined}
      onPress={tap}
      style={({ pressed }) => [{ minWidth: touchSize, minHeight: touchSize }, style, acts && pressed && { opacity: 0.6 }]}
      {...rest}
      {...(Platform.OS === 'web' &&
        acts && { ...pressBy(' '), ...heardInBrowser(rest.accessibilityRole ?? 'button', rest['aria-selected'] ?? undefined) })}
    />
  );
}

/** A place that takes taps but is no control: neither a screen reader nor the keyboard stops at it. */
export function TouchArea({ onPress, ...props }: PressableProps) {
  return <Pressable accessible={false} tabIndex={-1} {...props} onPress={useTap(onPress)} />;
}
