import React, { memo, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
  type SharedValue,
} from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';
import { useScreenReader } from '@/platform/focus';
import { scheduleOnRN } from 'react-native-worklets';
import { brandColours, colours, Icon, Picture, Touchable, touchSize, type Point } from '@/kit';
import { useZoom } from '@/kit/PanZoom';
import type { DrillDownLink, Id, PlanLocation, UnitPlan } from '@/core/records';
import { PinShape } from './PinShape';
import { drillDownPlace, intIssueMarkerSize, intMargin, outline, roomsOf, type PlanFit, type Room } from './planGeometry';

export interface DrawingProps {
  plan: UnitPlan;
  fit: PlanFit;
  selected?: PlanLocation;
  /** Where the pin's tip stands. */
  pin?: Point;
  drill?: (DrillDownLink & { name?: string })[];
  onDrillDown: (plan: Id) => void;
  /** A room was chosen by its name, with a screen reader or a keyboard. */
  onRoom: (room: Room) => void;
}

/** The content of the plan's frame: the picture, the outlines of its locations, and what stands on them. */
export function PlanDrawing({ plan, fit, selected, pin, drill = [], onDrillDown, onRoom }: DrawingProps) {
  const size = { width: fit.ImageLoadWidth, height: fit.ImageLoadHeight };
  return (
    <View style={size} testID="plan">
      <Picture
        decorative
        source={plan.image}
        fit="fill"
        placeholder="picture"
        zoomable
        style={[styles.picture, { width: size.width, height: size.height - intMargin }]}
      />
      <Outlines fit={fit} locations={plan.location} selected={selected} />
      <Rooms fit={fit} locations={plan.location} selected={selected} onRoom={onRoom} />
      {pin ? (
        <Mark at={pin} width={intIssueMarkerSize} height={pinHeight} standing>
          <Pin />
        </Mark>
      ) : null}
      {drill.map((link, index) => (
        <Mark key={index} at={drillDownPlace(fit, link)} width={markSize} height={markSize}>
          <Touchable
            label={`Open ${link.name || 'linked plan'}`}
            onPress={() => onDrillDown(link.link_plan_id ?? '')}
            style={styles.mark}
          >
            <View style={[styles.disc, { backgroundColor: brandColours().accent }]}>
              <Icon name="layers" size={16} colour={colours.white} />
            </View>
          </Touchable>
        </Mark>
      ))}
    </View>
  );
}

interface OutlinesProps {
  fit: PlanFit;
  locations?: PlanLocation[];
  selected?: PlanLocation;
}

/** All outlines in one drawing: what was selected is one path, everything else another. */
const Outlines = memo(function Outlines({ fit, locations = [], selected }: OutlinesProps) {
  const enlarged = useZoomStep(useZoom());
  const others = useMemo(
    () =>
      locations
        .filter((location) => location !== selected)
        .map((location) => outline(fit, location))
        .join(''),
    [fit, locations, selected],
  );
  const line = { fill: 'none', strokeLinejoin: 'round', strokeLinecap: 'round' } as const;
  return (
    <Svg width={fit.ImageLoadWidth} height={fit.ImageLoadHeight} style={styles.outlines} pointerEvents="none">
      {/* A light edge keeps the lines apart from dark walls. */}
      <Path d={others} {...line} stroke={colours.white} strokeWidth={3.4 / enlarged} strokeOpacity={0.85} />
      <Path d={others} {...line} stroke={selected ? 'gray' : 'red'} strokeWidth={1.6 / enlarged} />
      {selected ? (
        <Path
          d={outline(fit, selected)}
          {...line}
          fill="red"
          fillOpacity={0.14}
          fillRule="evenodd"
          stroke="red"
          strokeWidth={2.4 / enlarged}
        />
      ) : null}
    </Svg>
  );
});

/** Fingers tap the plan itself, which tells where the pin goes. */
const Rooms = memo(function Rooms({ fit, locations = [], selected, onRoom }: OutlinesProps & Pick<DrawingProps, 'onRoom'>) {
  const heard = useScreenReader();
  const rooms = useMemo(() => roomsOf(fit, locations), [fit, locations]);
  return rooms.map((room) => (
    <Touchable
      key={room.location.id}
      label={room.location.name || 'Room'}
      aria-selected={room.location === selected}
      pointerEvents={heard ? 'auto' : 'none'}
      onPress={() => onRoom(room)}
      style={[styles.room, room.box]}
    />
  ));
});

/** The zoom in steps of half its doubling: lines keep their width to the eye, and are drawn anew a few times only. */
function useZoomStep(zoom: SharedValue<number>): number {
  const [step, setStep] = useState(0);
  useAnimatedReaction(
    () => Math.round(2 * Math.log2(zoom.value)),
    (now, before) => {
      if (now !== before) scheduleOnRN(setStep, now);
    },
  );
  return 2 ** (step / 2);
}

interface MarkProps {
  at: Point;
  width: number;
  height: number;
  /** It stands on its point with the middle of its lower edge; otherwise it lies around the point. */
  standing?: boolean;
  children: React.ReactNode;
}

/** Something on the plan that keeps its size, whatever the zoom. It grows in, and glides to a new place. */
function Mark({ at, width, height, standing, children }: MarkProps) {
  const zoom = useZoom();
  const shown = useSharedValue(0);
  const x = useSharedValue(at.x);
  const y = useSharedValue(at.y);
  useEffect(() => {
    shown.value = withTiming(1, { duration: 180, easing: Easing.out(Easing.back(2)) });
  }, [shown]);
  useEffect(() => {
    const glide = { duration: 500, easing: Easing.out(Easing.cubic) };
    x.value = withTiming(at.x, glide);
    y.value = withTiming(at.y, glide);
  }, [x, y, at.x, at.y]);
  const place = useAnimatedStyle(() => ({
    opacity: Math.min(1, shown.value),
    transform: [{ translateX: x.value }, { translateY: y.value }, { scale: shown.value / zoom.value }],
  }));
  const box = { width, height, left: -width / 2, top: standing ? -height : -height / 2 };
  return (
    <Animated.View
      pointerEvents={standing ? 'none' : 'box-none'}
      style={[styles.standing, box, { transformOrigin: standing ? 'bottom' : 'center' }, place]}
    >
      {children}
    </Animated.View>
  );
}

const pinHeight = 40;

function Pin() {
  return (
    <Svg width={intIssueMarkerSize} height={pinHeight} viewBox="-15 -39 30 40" testID="pin">
      <PinShape />
    </Svg>
  );
}

const markSize = touchSize;

const styles = StyleSheet.create({
  picture: { position: 'absolute', left: 0, top: intMargin },
  outlines: { position: 'absolute', left: 0, top: 0 },
  room: { position: 'absolute', minWidth: 0, minHeight: 0 },
  standing: { position: 'absolute' },
  mark: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 2,
    borderColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
