import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Point } from '@/kit';
import { PanZoom } from '@/kit/PanZoom';
import { PlanDrawing, type DrawingProps } from './PlanDrawing';
import { placeOfPin, type Pin } from './planGeometry';

interface Props extends Omit<DrawingProps, 'pin'> {
  pin?: Pin;
  maxZoom: number;
  /** The whole plan shows at first; otherwise it fills the width and goes on below. */
  whole: boolean;
  /** A tap, in points of the plan's frame. */
  onTap: (tap: Point) => void;
}

/** The plan where it can be moved and enlarged. */
export function PlanView({ fit, pin, selected, maxZoom, whole, onTap, ...drawing }: Props) {
  const [{ width, height }, setRoom] = useState({ width: 0, height: 0 });
  const { ImageLoadWidth, ImageLoadHeight } = fit;
  // The frame's size is a matter of the stored pins. The room is a little other than that, and changes as a tablet turns.
  const scale = Math.min(width / ImageLoadWidth, whole ? height / ImageLoadHeight : Infinity);
  const hasAnchor = !!Number(selected?.pos_x) && !!Number(selected?.pos_y);
  const place = pin && selected && hasAnchor ? placeOfPin(fit, pin, selected) : undefined;
  return (
    <View style={styles.room} onLayout={({ nativeEvent: { layout } }) => setRoom({ width: layout.width, height: layout.height })}>
      {height ? (
        <PanZoom
          size={{ width: ImageLoadWidth * scale, height: ImageLoadHeight * scale }}
          maxZoom={maxZoom}
          onTap={({ x, y }) => onTap({ x: x / scale, y: y / scale })}
        >
          <View style={{ transform: [{ scale }], transformOrigin: 'top left' }}>
            <PlanDrawing {...drawing} fit={fit} selected={selected} pin={place} />
          </View>
        </PanZoom>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ room: { flex: 1 } });
