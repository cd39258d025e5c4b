import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Path, RadialGradient, Rect, Stop } from 'react-native-svg';
import { brandInForce } from '@/core/Global';
import { brandShapes } from './brandShapes';
import { BrandLogo } from './Logo';

const wide = 390;
const high = 844;

interface Tower {
  left: number;
  width: number;
  height: number;
  roof: 'flat' | 'round' | 'slope';
}

const farTowers: Tower[] = [
  { left: -10, width: 70, height: 256, roof: 'flat' },
  { left: 76, width: 56, height: 302, roof: 'round' },
  { left: 158, width: 74, height: 236, roof: 'slope' },
  { left: 262, width: 58, height: 284, roof: 'flat' },
  { left: 336, width: 70, height: 252, roof: 'round' },
];

const nearTowers: Tower[] = [
  { left: -24, width: 82, height: 168, roof: 'round' },
  { left: 70, width: 92, height: 214, roof: 'slope' },
  { left: 174, width: 68, height: 152, roof: 'flat' },
  { left: 254, width: 88, height: 196, roof: 'round' },
  { left: 352, width: 64, height: 140, roof: 'flat' },
];

function outline({ left, width, height, roof }: Tower): string {
  const top = high - height;
  const right = left + width;
  if (roof === 'slope') return `M${left} ${high} V${top + 34} L${right} ${top} V${high} Z`;
  const r = roof === 'round' ? width / 2 : 6;
  return `M${left} ${high} V${top + r} A${r} ${r} 0 0 1 ${left + r} ${top} H${right - r} A${r} ${r} 0 0 1 ${right} ${top + r} V${high} Z`;
}

/** The windows of a row of towers; a few of them are lit. */
function windows(towers: Tower[]): { lit: string; dark: string } {
  const rows = { lit: '', dark: '' };
  towers.forEach(({ left, width, height, roof }, tower) => {
    const columns = Math.floor((width - 16) / 18);
    const start = left + (width - (columns * 18 - 8)) / 2;
    for (let y = high - height + (roof === 'flat' ? 22 : 48), row = 0; y < high - 12; y += 24, row++)
      for (let column = 0; column < columns; column++) {
        const kind = (tower * 5 + row * 3 + column * 7) % 11 === 0 ? 'lit' : 'dark';
        rows[kind] += `M${start + column * 18} ${y}h10v13h-10z`;
      }
  });
  return rows;
}

/** The towers' colours, from far to near. */
const shades = { tenvara: ['#35B2CC', '#157D9F'], lumo: ['#1FA69D', '#087B76'] };

const nearWindows = windows(nearTowers);
const farOutline = farTowers.map(outline).join(' ');
const nearOutline = nearTowers.map(outline).join(' ');

/** Fills the screen while the app starts: the brand's sky over a row of homes. */
export function SplashPicture() {
  const paint = useId();
  const brand = brandInForce();
  const lumo = brand === 'lumo';
  const { light, deep } = brandShapes[brand];
  const [far, near] = shades[brand];
  return (
    <View style={[styles.fill, { backgroundColor: deep }]}>
      <Svg
        style={StyleSheet.absoluteFill}
        width="100%"
        height="100%"
        viewBox={`0 0 ${wide} ${high}`}
        preserveAspectRatio="xMidYMax slice"
      >
        <Defs>
          <LinearGradient id={`${paint}sky`} x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={deep} />
            <Stop offset="1" stopColor={light} />
          </LinearGradient>
          <RadialGradient id={`${paint}glow`} cx="0.5" cy="0.5" r="0.5">
            <Stop offset="0" stopColor={lumo ? '#FFE3A0' : '#FFFFFF'} stopOpacity="0.55" />
            <Stop offset="1" stopColor={lumo ? '#FFE3A0' : '#FFFFFF'} stopOpacity="0" />
          </RadialGradient>
        </Defs>
        <Rect width={wide} height={high} fill={`url(#${paint}sky)`} />
        <Circle cx={lumo ? 236 : 195} cy="600" r="270" fill={`url(#${paint}glow)`} />
        {lumo ? <Circle cx="234" cy="596" r="58" fill="#FFD36A" /> : null}
        <Path d={farOutline} fill={far} />
        <Path d={nearOutline} fill={near} />
        <Path d={nearWindows.dark} fill="#FFFFFF" opacity={0.12} />
        <Path d={nearWindows.lit} fill="#FFE3A0" opacity={0.95} />
      </Svg>
      <View style={styles.logo}>
        <BrandLogo height={96} stacked onColour />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, overflow: 'hidden' },
  logo: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: '42%' },
});
