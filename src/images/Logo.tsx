import React, { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, G, LinearGradient, Path, Rect, Stop } from 'react-native-svg';
import { brandInForce } from '@/core/Global';
import type { Brand } from '@/core/settings';
import { brandShapes } from './brandShapes';

interface Props {
  /** On a coloured or dark ground the logo is white. */
  onColour?: boolean;
  /** The brand in force when not given. */
  brand?: Brand;
}

const names: Record<Brand, string> = { tenvara: 'TenVara', lumo: 'LUMO' };

/** Paints from the brand's light to its deep colour. */
function BrandGradient({ id, brand }: { id: string; brand: Brand }) {
  return (
    <Defs>
      <LinearGradient id={id} x1="0" y1="0" x2="1" y2="1">
        <Stop offset="0" stopColor={brandShapes[brand].light} />
        <Stop offset="1" stopColor={brandShapes[brand].deep} />
      </LinearGradient>
    </Defs>
  );
}

function MarkLines({ brand, onColour }: { brand: Brand; onColour?: boolean }) {
  const { mark, deep, light, dotOnColour } = brandShapes[brand];
  const dot = onColour ? dotOnColour : brand === 'lumo' ? '#F5B82E' : light;
  return (
    <G>
      {mark.lines.map((line) => (
        <Path
          key={line}
          d={line}
          fill="none"
          stroke={onColour ? '#FFFFFF' : deep}
          strokeWidth={mark.width}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      ))}
      <Circle {...mark.dot} fill={dot} />
    </G>
  );
}

/** The brand's mark alone. */
export function BrandMark({ size = 40, onColour, brand = brandInForce() }: Props & { size?: number | '100%' }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      <MarkLines brand={brand} onColour={onColour} />
    </Svg>
  );
}

/** The mark on a tile of the brand's colours, as on the phone's home screen. */
export function BrandTile({ size = 48, brand = brandInForce() }: { size?: number; brand?: Brand }) {
  const paint = useId();
  return (
    <Svg width={size} height={size} viewBox="0 0 180 180">
      <BrandGradient id={paint} brand={brand} />
      <Rect width="180" height="180" rx="42" fill={`url(#${paint})`} />
      <G x={35} y={34} scale={1.1}>
        <MarkLines brand={brand} onColour />
      </G>
    </Svg>
  );
}

/** The brand's name. */
function BrandName({ height = 24, onColour, brand = brandInForce() }: Props & { height?: number }) {
  const { name, deep } = brandShapes[brand];
  const [wide, high] = name.box;
  return (
    <Svg width={(height * wide) / high} height={height} viewBox={`0 0 ${wide} ${high}`}>
      <Path
        d={name.lines.join(' ')}
        fill="none"
        stroke={onColour ? '#FFFFFF' : deep}
        strokeWidth={name.width}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}

/** Mark and name: side by side, or the name under the mark. `height` is the mark's. */
export const BrandLogo = React.memo(function BrandLogo({
  height = 40,
  stacked,
  onColour,
  brand = brandInForce(),
}: Props & { height?: number; stacked?: boolean }) {
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={names[brand]}
      style={[stacked ? styles.stacked : styles.row, { gap: height * (stacked ? 0.18 : 0.24) }]}
    >
      <BrandMark size={height} onColour={onColour} brand={brand} />
      <BrandName height={height * (stacked ? 0.32 : 0.5)} onColour={onColour} brand={brand} />
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  stacked: { alignItems: 'center' },
});
