import React from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { cancelAnimation, Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Pages } from '../kit';
import { ZoomPicture } from './ZoomPicture';

interface Props {
  /** Addresses or local files. */
  pictures: string[];
  /** The picture in front. */
  index: number;
  onIndex: (index: number) => void;
  maxZoom?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const turning = { duration: 260, easing: Easing.out(Easing.cubic) };

/** Pictures side by side: each can be enlarged, and a drag beyond its edge turns to the next. */
export function PicturePages({ pictures, index, onIndex, maxZoom, style, testID }: Props) {
  const last = pictures.length - 1;
  const width = useSharedValue(1);
  /** The picture in the middle; a fraction while they move. */
  const position = useSharedValue(index);
  /** Where a drag took hold of them; nothing between drags. */
  const grip = useSharedValue<number | undefined>(undefined);
  /** The picture that the pages rest at, or are on their way to. */
  const target = useSharedValue(index);

  const pages: Pages = {
    pull(beyond) {
      'worklet';
      if (grip.value === undefined) {
        if (!beyond) return;
        cancelAnimation(position);
        grip.value = position.value;
      }
      const to = grip.value - beyond / width.value;
      const inside = Math.min(last, Math.max(0, to));
      position.value = inside + (to - inside) * 0.3;
    },
    release(velocity) {
      'worklet';
      if (grip.value === undefined) return;
      grip.value = undefined;
      const moved = position.value - target.value;
      const flung = Math.abs(velocity) > 400 && Math.sign(velocity) === -Math.sign(moved);
      const step = flung || Math.abs(moved) > 0.5 ? Math.sign(moved) : 0;
      target.value = Math.min(last, Math.max(0, target.value + step));
      position.value = withTiming(target.value, turning);
      scheduleOnRN(onIndex, target.value);
    },
  };

  // Somebody else chose a picture: it comes from the side on which it lies.
  React.useEffect(() => {
    if (target.value === index) return;
    position.value = index - Math.sign(index - target.value);
    target.value = index;
    position.value = withTiming(index, turning);
  }, [index, position, target]);

  const [place, setPlace] = React.useState(0);
  const move = useAnimatedStyle(() => ({ transform: [{ translateX: -position.value * width.value }] }));
  return (
    <View
      testID={testID}
      style={[styles.frame, style]}
      onLayout={({ nativeEvent: { layout } }) => {
        width.value = layout.width;
        setPlace(layout.width);
      }}
    >
      <Animated.View style={[styles.fill, move]}>
        {place
          ? pictures.map((source, at) =>
              Math.abs(at - index) > 1 ? null : (
                <View key={at} style={[styles.page, { width: place, left: at * place }]} aria-hidden={at !== index}>
                  <ZoomPicture
                    source={source}
                    label={`Picture ${at + 1} of ${pictures.length}`}
                    maxZoom={maxZoom}
                    pages={pages}
                    inFront={at === index}
                  />
                </View>
              ),
            )
          : null}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  page: { position: 'absolute', top: 0, bottom: 0 },
});
