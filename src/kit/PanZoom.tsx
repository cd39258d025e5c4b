import React from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDecay,
  withTiming,
  type SharedValue,
} from 'react-native-reanimated';
import type { Size } from '@/core/helpers/geometry';
import { followWheel } from '@/platform/wheel';
import { TouchArea } from './Touchable';

export interface Point {
  x: number;
  y: number;
}

/** The pages that a sideways drag turns where the content has no more to show. Both are called beside the app's own thread. */
export interface Pages {
  /** The finger has gone so far beyond the edge of the content. */
  pull(beyond: number): void;
  release(velocity: number): void;
}

interface Props {
  /** The size of the content at rest, where it is centred; without it the content fills the frame. */
  size?: Size;
  maxZoom?: number;
  /** A tap, in coordinates of the content at rest, whatever the zoom. Pressables in the content get their own taps. */
  onTap?: (point: Point) => void;
  pages?: Pages;
  children: React.ReactNode;
}

export interface PanZoomHandle {
  /** Shows the content as it was at first. */
  reset(): void;
}

const ZoomContext = React.createContext<SharedValue<number> | undefined>(undefined);

/** The present zoom, for what lies in the content and has to keep its size on the screen. */
export function useZoom(): SharedValue<number> {
  const still = useSharedValue(1);
  return React.useContext(ZoomContext) ?? still;
}

/** A second tap within this time makes a double tap, in milliseconds. */
const doubleTapTime = 260;
const doubleTapReach = 40;
/** Browsers tell the middle of two fingers in coordinates of the page, phones in those of the frame. */
const focusIsOnPage = Platform.OS === 'web';
const settling = { duration: 220, easing: Easing.out(Easing.cubic) };

function within(value: number, limit: number): number {
  'worklet';
  return Math.min(limit, Math.max(-limit, value));
}

/** How far the centre of the content may be moved at a zoom. */
function room(content: Size, frame: Size, scale: number): Point {
  'worklet';
  // Not measured yet: the content rests in the middle.
  if (!frame.width) return { x: 0, y: 0 };
  return {
    x: Math.max(0, (content.width * scale - frame.width) / 2),
    y: Math.max(0, (content.height * scale - frame.height) / 2),
  };
}

/** Beyond an edge the content follows the finger only a little. */
function resisted(value: number, limit: number): number {
  'worklet';
  const inside = within(value, limit);
  return inside + (value - inside) * 0.3;
}

/**
 * A frame in which its content can be enlarged and moved: with two fingers, a double tap, a drag or
 * the wheel. Only a transformation changes meanwhile; the content is never drawn anew.
 */
export const PanZoom = React.forwardRef<PanZoomHandle, Props>(function PanZoom(
  { size, maxZoom = 3, onTap, pages, children },
  handle,
) {
  const frameView = React.useRef<View>(null);
  const frame = useSharedValue<Size>({ width: 0, height: 0 });
  const content = useSharedValue<Size | undefined>(size);
  const zoom = useSharedValue(1);
  // How far the centre of the content lies from the centre of the frame.
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  /** Where the finger would have that centre if there were no edges. */
  const pulled = useSharedValue<Point>({ x: 0, y: 0 });
  const pinching = useSharedValue(false);
  /** Where an animated change of zoom leads. */
  const goal = useSharedValue<(Point & { zoom: number }) | undefined>(undefined);
  const touched = useSharedValue<Point>({ x: 0, y: 0 });
  /** What the middle of two fingers is counted from, in the frame. */
  const corner = useSharedValue<Point>({ x: 0, y: 0 });

  const limits = (scale: number): Point => {
    'worklet';
    return room(content.value ?? frame.value, frame.value, scale);
  };

  /** Where the centre has to be after a change of zoom, so that what lies under a point of the frame stays there. */
  const centreAround = (focus: Point, scale: number): Point => {
    'worklet';
    const fromMiddle = { x: focus.x - frame.value.width / 2, y: focus.y - frame.value.height / 2 };
    const ratio = scale / zoom.value;
    return { x: fromMiddle.x - (fromMiddle.x - x.value) * ratio, y: fromMiddle.y - (fromMiddle.y - y.value) * ratio };
  };

  /** Goes to a zoom around a point and stays within the limits there. */
  const zoomTo = (scale: number, focus: Point, animated: boolean) => {
    'worklet';
    const limit = limits(scale);
    const centre = centreAround(focus, scale);
    const to = { x: within(centre.x, limit.x), y: within(centre.y, limit.y), zoom: scale };
    goal.value = animated ? to : undefined;
    x.value = animated ? withTiming(to.x, settling) : to.x;
    y.value = animated ? withTiming(to.y, settling) : to.y;
    zoom.value = animated
      ? withTiming(scale, settling, (finished) => {
          if (finished) goal.value = undefined;
        })
      : scale;
  };

  const pan = Gesture.Pan()
    .minDistance(6)
    .averageTouches(true)
    .onBegin((event) => {
      touched.value = { x: event.x, y: event.y };
      if (focusIsOnPage) corner.value = { x: event.absoluteX - event.x, y: event.absoluteY - event.y };
      if (goal.value) return;
      cancelAnimation(x);
      cancelAnimation(y);
    })
    .onStart(() => {
      // A new drag doesn't wait for the end of an animation.
      if (goal.value) {
        x.value = goal.value.x;
        y.value = goal.value.y;
        zoom.value = goal.value.zoom;
        goal.value = undefined;
      }
      pulled.value = { x: x.value, y: y.value };
    })
    .onChange((event) => {
      if (goal.value) {
        // The finger that is left of two goes on from where the content comes to rest.
        pulled.value = goal.value;
        return;
      }
      if (pinching.value) {
        x.value += event.changeX;
        y.value += event.changeY;
        return;
      }
      const to = { x: pulled.value.x + event.changeX, y: pulled.value.y + event.changeY };
      const limit = limits(zoom.value);
      pulled.value = to;
      x.value = pages ? within(to.x, limit.x) : resisted(to.x, limit.x);
      y.value = resisted(to.y, limit.y);
      pages?.pull(to.x - within(to.x, limit.x));
    })
    .onEnd((event) => {
      if (goal.value || pinching.value) return;
      const limit = limits(zoom.value);
      const turning = !!pages && Math.abs(pulled.value.x) > limit.x;
      pages?.release(turning ? event.velocityX : 0);
      const glide = (value: SharedValue<number>, edge: number, velocity: number) => {
        value.value =
          Math.abs(value.value) > edge
            ? withTiming(within(value.value, edge), settling)
            : withDecay({ velocity, clamp: [-edge, edge], deceleration: 0.995 });
      };
      glide(x, limit.x, turning ? 0 : event.velocityX);
      glide(y, limit.y, event.velocityY);
    });

  const middle = (event: { focalX: number; focalY: number }): Point => {
    'worklet';
    return { x: event.focalX - corner.value.x, y: event.focalY - corner.value.y };
  };

  const pinch = Gesture.Pinch()
    .onStart(() => {
      pinching.value = true;
      goal.value = undefined;
      pages?.release(0);
    })
    .onChange((event) => {
      const free = zoom.value * event.scaleChange;
      const scale = free > maxZoom || free < 1 ? zoom.value * Math.pow(event.scaleChange, 0.3) : free;
      const to = centreAround(middle(event), scale);
      x.value = to.x;
      y.value = to.y;
      zoom.value = scale;
    })
    .onEnd((event) => {
      pinching.value = false;
      const scale = Math.min(maxZoom, Math.max(1, zoom.value));
      const limit = limits(scale);
      pulled.value = { x: x.value, y: y.value };
      const beyond = scale !== zoom.value || Math.abs(x.value) > limit.x || Math.abs(y.value) > limit.y;
      if (beyond) zoomTo(scale, middle(event), true);
    });

  // A tap counts at once; a second one right after it on the same spot enlarges instead of being a tap of its own.
  const last = React.useRef({ x: 0, y: 0, time: 0 });
  const press = () => {
    const focus = touched.value;
    const before = last.current;
    const time = Date.now();
    if (time - before.time < doubleTapTime && Math.hypot(focus.x - before.x, focus.y - before.y) < doubleTapReach) {
      last.current = { ...focus, time: 0 };
      zoomTo(zoom.value > 1.01 ? 1 : Math.min(maxZoom, 2.5), focus, true);
      return;
    }
    last.current = { ...focus, time };
    const whole = content.value ?? frame.value;
    onTap?.({
      x: (focus.x - frame.value.width / 2 - x.value) / zoom.value + whole.width / 2,
      y: (focus.y - frame.value.height / 2 - y.value) / zoom.value + whole.height / 2,
    });
  };

  // A value that is set here can't be read back at once: what follows from the sizes is reckoned from these.
  const sizes = React.useRef<{ frame: Size; content?: Size }>({ frame: { width: 0, height: 0 } });
  /** Shows the whole; content that is larger than the frame is shown from its upper left corner. */
  const rest = () => {
    const { frame: place, content: own } = sizes.current;
    const start = room(own ?? place, place, 1);
    goal.value = undefined;
    frame.value = place;
    content.value = own;
    x.value = start.x;
    y.value = start.y;
    zoom.value = 1;
  };
  const { width, height } = size ?? {};
  React.useEffect(() => {
    sizes.current.content = width && height ? { width, height } : undefined;
    rest();
    // oxlint-disable-next-line react/exhaustive-deps
  }, [width, height]);

  React.useEffect(
    () =>
      followWheel(frameView.current, (factor, focus) =>
        zoomTo(Math.min(maxZoom, Math.max(1, zoom.value * factor)), focus, false),
      ),
    // oxlint-disable-next-line react/exhaustive-deps
    [maxZoom],
  );

  React.useImperativeHandle(handle, () => ({ reset: rest }));

  const place = useAnimatedStyle(() => ({
    // Large content only finds its place with the size of the frame.
    opacity: frame.value.width ? 1 : 0,
    transform: [{ translateX: x.value }, { translateY: y.value }, { scale: zoom.value }],
  }));
  return (
    <GestureDetector gesture={Gesture.Simultaneous(pan, pinch)}>
      <View
        ref={frameView}
        collapsable={false}
        style={styles.frame}
        onLayout={({ nativeEvent: { layout } }) => {
          sizes.current.frame = { width: layout.width, height: layout.height };
          rest();
        }}
      >
        <TouchArea style={styles.ground} onPress={press}>
          {/* Photos and plans keep their colours, with the marks on them, where the phone turns those of the screen about. */}
          <Animated.View accessibilityIgnoresInvertColors style={[size ?? styles.fill, place]}>
            <ZoomContext.Provider value={zoom}>{children}</ZoomContext.Provider>
          </Animated.View>
        </TouchArea>
      </View>
    </GestureDetector>
  );
});

const styles = StyleSheet.create({
  // In a browser a frame that only hides would scroll to what gets the focus, under the zoom.
  frame: { flex: 1, overflow: Platform.OS === 'web' ? ('clip' as 'hidden') : 'hidden' },
  ground: { flex: 1, alignItems: 'center', justifyContent: 'center', cursor: 'auto' },
  fill: { width: '100%', height: '100%' },
});
