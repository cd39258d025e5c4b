import React from 'react';
import { Platform, StyleSheet, View, type AccessibilityActionEvent, type StyleProp, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
  type SharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { outOfReach, useScreenReader } from '@/platform/focus';
import type { Pages } from './PanZoom';
import { Picture } from './Picture';
import { brandColours, radius, space } from './theme';
import { Touchable } from './Touchable';
import { ZoomPicture } from './ZoomPicture';

interface Props {
  /** Addresses or local files; in the place of an empty one stands a placeholder. */
  pictures: string[];
  /** What one of them is, as a screen reader says it: "Picture 1 of 3". */
  name?: string;
  /** The picture in front, where somebody else decides it too. */
  index?: number;
  onIndex?: (index: number) => void;
  /** How far each can be enlarged; then a drag beyond its edge turns to the next. */
  zoom?: number;
  /** Opens a picture that can't be enlarged here. */
  onPress?: (index: number) => void;
  /** Which of them can be pressed; without it those that aren't empty. */
  leads?: (index: number) => boolean;
  /** They go round, and turn by themselves while this is true. */
  turns?: boolean;
  /** Dots tell how many there are and which is in front. */
  dots?: boolean;
  /** How much of the lower edge something else covers. */
  covered?: number;
  /** Without it they fill the room that there is. */
  style?: StyleProp<ViewStyle>;
  pageStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

const turning = { duration: 260, easing: Easing.out(Easing.cubic) };
/** How long a picture shows before the next one comes by itself, in milliseconds. */
const rest = 3000;

/** Pictures side by side, one in front: a drag turns to the next. */
export function PicturePages({
  pictures,
  name = 'Picture',
  index: given,
  onIndex,
  zoom,
  onPress,
  leads = (at) => !!pictures[at],
  turns,
  dots,
  covered = 0,
  style,
  pageStyle,
  testID,
}: Props) {
  const count = pictures.length;
  const last = count - 1;
  const rounds = turns !== undefined && count > 1;
  /** Pages that go round count on beyond the last one. */
  const [own, setOwn] = React.useState(0);
  const page = given ?? own;
  const index = count && ((page % count) + count) % count;

  const width = useSharedValue(1);
  /** The page in the middle; a fraction while they move. */
  const position = useSharedValue(index);
  /** Where a drag took hold of them; nothing between drags. */
  const grip = useSharedValue<number | undefined>(undefined);
  /** `page`, as the gestures know it. */
  const target = useSharedValue(index);

  const arrive = (to: number) => {
    setOwn(to);
    onIndex?.(((to % count) + count) % count);
  };
  const within = (to: number) => {
    'worklet';
    return rounds ? to : Math.min(last, Math.max(0, to));
  };
  const pages: Pages = {
    pull(beyond) {
      'worklet';
      if (grip.value === undefined) {
        if (!beyond) return;
        cancelAnimation(position);
        grip.value = position.value;
      }
      const to = grip.value - beyond / width.value;
      position.value = within(to) + (to - within(to)) * 0.3;
    },
    release(velocity) {
      'worklet';
      if (grip.value === undefined) return;
      grip.value = undefined;
      const moved = position.value - target.value;
      const flung = Math.abs(velocity) > 400 && Math.sign(velocity) === -Math.sign(moved);
      const step = flung || Math.abs(moved) > 0.5 ? Math.sign(moved) : 0;
      target.value = within(target.value + step);
      position.value = withTiming(target.value, turning);
      scheduleOnRN(arrive, target.value);
    },
  };
  const turnBy = (step: number) => {
    const to = within(page + step);
    target.value = to;
    position.value = withTiming(to, turning);
    arrive(to);
  };

  // Somebody else chose a picture: it comes from the side on which it lies.
  React.useEffect(() => {
    if (given === undefined || given === target.value) return;
    position.value = given - Math.sign(given - target.value);
    target.value = given;
    position.value = withTiming(given, turning);
  }, [given, position, target]);

  // What a screen reader reads must not turn away.
  const isRead = useScreenReader();
  const stays = isRead || !turns || !rounds;
  React.useEffect(() => {
    if (stays) return undefined;
    const timer = setInterval(() => grip.value === undefined && turnBy(1), rest);
    return () => clearInterval(timer);
    // oxlint-disable-next-line react/exhaustive-deps
  }, [stays, page]);

  const [measured, setMeasured] = React.useState(false);
  const frame = (
    <View
      testID={testID}
      style={[styles.frame, style ?? styles.fill]}
      onLayout={({ nativeEvent: { layout } }) => {
        width.value = layout.width;
        setMeasured(true);
      }}
    >
      {pictures.map((source, at) => {
        const away = Math.abs(at - index);
        if (!measured || Math.min(away, rounds ? count - away : away) > 1) return null;
        const label = source || leads(at) ? `${name} ${at + 1} of ${count}` : 'No picture';
        return (
          <Place key={at} at={at} round={rounds ? count : 0} position={position} width={width} inFront={at === index}>
            {zoom ? (
              <ZoomPicture source={source} label={label} maxZoom={zoom} pages={pages} inFront={at === index} />
            ) : (
              <Touchable label={label} disabled={!leads(at)} onPress={() => onPress?.(at)} style={[styles.page, pageStyle]}>
                <Picture decorative early source={source} placeholder="picture" style={styles.page} />
              </Touchable>
            )}
          </Place>
        );
      })}
      {dots && count > 1 ? <Dots name={name} {...{ index, count, covered, turnBy }} /> : null}
    </View>
  );
  if (zoom || count < 2) return frame;
  const drag = Gesture.Pan()
    .activeOffsetX([-12, 12])
    .failOffsetY([-12, 12])
    .onChange((event) => pages.pull(event.translationX))
    .onFinalize((event) => pages.release(event.velocityX));
  return (
    <GestureDetector gesture={drag} touchAction="pan-y">
      {frame}
    </GestureDetector>
  );
}

interface PlaceProps {
  at: number;
  /** How many pages go round; 0 where they have ends. */
  round: number;
  position: SharedValue<number>;
  width: SharedValue<number>;
  inFront: boolean;
  children: React.ReactNode;
}

/** One page where it has to be at present: of those that go round always on the nearer side. */
function Place({ at, round, position, width, inFront, children }: PlaceProps) {
  const move = useAnimatedStyle(() => {
    const away = at - position.value;
    return { transform: [{ translateX: (round ? away - round * Math.round(away / round) : away) * width.value }] };
  });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, move]} {...outOfReach(!inFront)}>
      {children}
    </Animated.View>
  );
}

interface DotsProps {
  name: string;
  index: number;
  count: number;
  covered: number;
  turnBy: (step: number) => void;
}

/** They also turn the pages for those who can't drag: by a screen reader's gesture, or by the arrow keys. */
function Dots({ name, index, count, covered, turnBy }: DotsProps) {
  const keys = {
    tabIndex: 0 as const,
    onKeyDown: ({ key }: { key: string }) => {
      if (key === 'ArrowRight') turnBy(1);
      if (key === 'ArrowLeft') turnBy(-1);
    },
  };
  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel={name}
      aria-valuemin={1}
      aria-valuemax={count}
      aria-valuenow={index + 1}
      aria-valuetext={`${index + 1} of ${count}`}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) =>
        turnBy(nativeEvent.actionName === 'increment' ? 1 : -1)
      }
      style={[styles.dots, { bottom: covered + space.s }]}
      {...(Platform.OS === 'web' && keys)}
    >
      {Array.from({ length: count }, (_, at) => (
        <View key={at} style={[styles.dot, at === index && { backgroundColor: brandColours().bar }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  fill: { flex: 1 },
  page: { flex: 1, overflow: 'hidden' },
  dots: {
    position: 'absolute',
    alignSelf: 'center',
    flexDirection: 'row',
    gap: 6,
    padding: 5,
    borderRadius: radius.round,
    // White dots show on a light picture too.
    backgroundColor: 'rgba(9, 22, 32, 0.22)',
    pointerEvents: 'none',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: 'rgba(255, 255, 255, 0.6)' },
});
