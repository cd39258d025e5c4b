import React from 'react';
import Svg, { Circle, Ellipse, G, Path, Rect } from 'react-native-svg';
import { brandInForce, isLumo } from '@/core/Global';
import { brandShapes } from './brandShapes';

/** The app's drawings in the colours of the brand in force: flat shapes, round ends, one warm accent. */

const sun = '#FFD36A';
const paper = '#FFFFFF';
const line = '#C9D4DB';

function paints() {
  const { light, deep } = brandShapes[brandInForce()];
  return { light, deep, soft: isLumo() ? '#DDF3F1' : '#DFF3F8' };
}

interface Props {
  width?: number;
}

/** A home behind a barrier, for the time of maintenance. */
export function MaintenancePicture({ width = 260 }: Props) {
  const { light, deep, soft } = paints();
  return (
    <Svg width={width} height={width * 0.75} viewBox="0 0 260 195">
      <Path d="M26 128 C10 70 58 20 118 26 C160 6 236 34 242 96 C246 140 214 170 130 170 C70 170 36 164 26 128 Z" fill={soft} />
      <Ellipse cx="130" cy="172" rx="104" ry="7" fill={deep} opacity={0.12} />
      {/* the home */}
      <Path d="M84 92 V166 H176 V92 L130 54 Z" fill={paper} />
      <Path
        d="M70 100 L130 50 L190 100"
        fill="none"
        stroke={deep}
        strokeWidth="11"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <Rect x="119" y="88" width="22" height="22" rx="4" fill={sun} />
      <Path d="M130 88 V110 M119 99 H141" stroke={paper} strokeWidth="2.5" />
      <Path d="M118 166 V136 A12 12 0 0 1 142 136 V166 Z" fill={light} />
      {/* the ladder */}
      <Path
        d="M188 168 L166 92 M204 163 L182 87 M171 108 L187 103 M176 124 L192 119 M181 140 L197 135"
        fill="none"
        stroke="#E0A63A"
        strokeWidth="4.5"
        strokeLinecap="round"
      />
      {/* the barrier */}
      <G strokeLinecap="round">
        <Path d="M52 140 V170 M100 140 V170" stroke={deep} strokeWidth="5" />
        <Rect x="40" y="138" width="72" height="17" rx="5" fill={sun} />
        <Path d="M56 153 L64 140 M74 153 L82 140 M92 153 L100 140" stroke={deep} strokeWidth="6" strokeLinecap="butt" />
        <Circle cx="52" cy="131" r="6" fill="#F08A5D" />
        <Circle cx="100" cy="131" r="6" fill="#F08A5D" />
      </G>
      <G fill={light}>
        <Circle cx="222" cy="52" r="5" opacity={0.7} />
        <Circle cx="44" cy="62" r="4" opacity={0.7} />
        <Circle cx="206" cy="34" r="3" opacity={0.5} />
      </G>
    </Svg>
  );
}

/** An empty list on its board. */
export function NoDataPicture() {
  const { light, deep, soft } = paints();
  return (
    <Svg width={200} height={160} viewBox="0 0 200 160">
      <Path d="M20 96 C12 48 54 16 98 22 C140 6 186 40 182 84 C180 124 150 138 100 138 C52 138 26 128 20 96 Z" fill={soft} />
      <Ellipse cx="100" cy="142" rx="62" ry="5" fill={deep} opacity={0.12} />
      <Rect x="62" y="34" width="76" height="104" rx="10" fill={deep} />
      <Rect x="69" y="44" width="62" height="87" rx="5" fill={paper} />
      <Rect x="84" y="28" width="32" height="14" rx="7" fill={light} />
      <G stroke={line} strokeWidth="5" strokeLinecap="round">
        <Path d="M92 64 H120 M92 82 H112 M92 100 H118" />
      </G>
      <G fill={soft}>
        <Circle cx="80" cy="64" r="4" />
        <Circle cx="80" cy="82" r="4" />
        <Circle cx="80" cy="100" r="4" />
      </G>
      <Circle cx="138" cy="108" r="15" fill={paper} stroke={sun} strokeWidth="7" />
      <Path d="M150 120 L162 132" stroke={sun} strokeWidth="9" strokeLinecap="round" />
    </Svg>
  );
}

/** A guard with a shield, on the way. */
export function GuardPicture({ width = 260 }: Props) {
  const { light, deep, soft } = paints();
  return (
    <Svg width={width} height={width * 0.75} viewBox="0 0 260 195">
      <Path d="M26 128 C10 70 58 20 118 26 C160 6 236 34 242 96 C246 140 214 170 130 170 C70 170 36 164 26 128 Z" fill={soft} />
      <Ellipse cx="130" cy="172" rx="96" ry="7" fill={deep} opacity={0.12} />
      {/* the guard */}
      <Path d="M72 170 V146 C72 122 92 112 118 112 C144 112 164 122 164 146 V170 Z" fill={deep} />
      <Path d="M106 108 H130 V118 L118 130 L106 118 Z" fill="#E9B48F" />
      <Path d="M118 130 L112 142 L118 170 L124 142 Z" fill={sun} />
      <Circle cx="118" cy="86" r="27" fill="#F3C5A3" />
      <Path d="M89 78 C88 52 104 44 118 44 C132 44 148 52 147 78 Z" fill={deep} />
      <Path d="M84 80 C104 70 132 70 152 80 C150 86 146 86 142 84 C126 78 110 78 94 84 C90 86 86 86 84 80 Z" fill={light} />
      <Circle cx="118" cy="60" r="6.5" fill={sun} />
      <G fill={deep}>
        <Circle cx="108" cy="92" r="2.8" />
        <Circle cx="128" cy="92" r="2.8" />
      </G>
      <Path d="M110 101 C114 106 122 106 126 101" fill="none" stroke={deep} strokeWidth="2.8" strokeLinecap="round" />
      {/* the shield */}
      <Path d="M178 98 L208 108 V132 C208 152 194 164 178 171 C162 164 148 152 148 132 V108 Z" fill={paper} />
      <Path d="M178 106 L201 114 V132 C201 147 191 157 178 163 C165 157 155 147 155 132 V114 Z" fill={light} />
      <Path
        d="M167 134 L175 143 L190 125"
        fill="none"
        stroke={paper}
        strokeWidth="6.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <G fill={light}>
        <Circle cx="212" cy="62" r="5" opacity={0.7} />
        <Circle cx="48" cy="70" r="4" opacity={0.7} />
        <Circle cx="194" cy="46" r="3" opacity={0.5} />
      </G>
    </Svg>
  );
}

/** A gift with its bow. */
export function GiftPicture({ width = 124 }: Props) {
  const { light, deep } = paints();
  return (
    <Svg width={width} height={width} viewBox="0 0 124 124">
      <Ellipse cx="62" cy="112" rx="40" ry="5" fill={deep} opacity={0.14} />
      <Path d="M26 58 H98 V100 A9 9 0 0 1 89 109 H35 A9 9 0 0 1 26 100 Z" fill={light} />
      <Rect x="53" y="58" width="18" height="51" fill={sun} />
      <Rect x="19" y="43" width="86" height="19" rx="7" fill={deep} />
      <Rect x="52" y="43" width="20" height="19" fill={sun} />
      <Path
        d="M62 42 C44 44 30 36 35 25 C41 14 58 24 62 42 C66 24 83 14 89 25 C94 36 80 44 62 42 Z"
        fill="none"
        stroke={sun}
        strokeWidth="7"
        strokeLinejoin="round"
      />
      <G fill={sun}>
        <Circle cx="14" cy="26" r="3.5" />
        <Circle cx="110" cy="18" r="3" />
        <Circle cx="112" cy="78" r="2.5" />
      </G>
    </Svg>
  );
}

/** Rings of light that run out of the right edge of a coloured bar. */
export const BarDecoration = React.memo(function BarDecoration({ width = 140, height = 102 }: Props & { height?: number }) {
  return (
    <Svg width={width} height={height} viewBox="0 0 140 102" preserveAspectRatio="xMaxYMin slice">
      <G fill="none" stroke="#FFFFFF" strokeWidth="15">
        <Circle cx="128" cy="8" r="30" opacity={0.2} />
        <Circle cx="128" cy="8" r="58" opacity={0.13} />
        <Circle cx="128" cy="8" r="86" opacity={0.07} />
      </G>
    </Svg>
  );
});

/** Rings in the upper right corner of a card; turned, they stand in another one. */
export function CornerRings({ colour }: { colour: string }) {
  return (
    <Svg width={110} height={110} viewBox="0 0 110 110">
      <G fill="none" stroke={colour} strokeWidth="15">
        <Circle cx="104" cy="6" r="30" opacity={0.2} />
        <Circle cx="104" cy="6" r="58" opacity={0.13} />
        <Circle cx="104" cy="6" r="86" opacity={0.07} />
      </G>
    </Svg>
  );
}

/** A row of homes and trees that stands on the upper edge of whatever follows. */
export const Skyline = React.memo(function Skyline({ colour }: { colour: string }) {
  return (
    <Svg style={{ width: '100%', aspectRatio: 390 / 44 }} viewBox="0 0 390 44">
      <G fill={colour}>
        <Path d="M0 44 V30 L16 18 L32 30 V44 Z M46 44 V24 L66 10 L86 24 V44 Z M76 8 H82 V20 H76 Z" />
        <Path d="M112 44 V6 H134 V44 Z M137 44 V16 H156 V44 Z M176 44 V28 L193 15 L210 28 V44 Z" />
        <Path d="M228 44 V20 H250 V44 Z M253 44 V10 L272 4 V44 Z M300 44 V30 L317 17 L334 30 V44 Z M352 44 V22 L372 9 L392 22 V44 Z" />
        <Circle cx="39" cy="33" r="7" />
        <Circle cx="99" cy="32" r="9" />
        <Circle cx="166" cy="34" r="8" />
        <Circle cx="219" cy="33" r="7" />
        <Circle cx="286" cy="31" r="10" />
        <Circle cx="343" cy="34" r="7" />
        <Path d="M0 42 H390 V44 H0 Z M37.5 36 H40.5 V44 H37.5 Z M97.5 36 H100.5 V44 H97.5 Z M164.5 36 H167.5 V44 H164.5 Z M217.5 36 H220.5 V44 H217.5 Z M284.5 36 H287.5 V44 H284.5 Z M341.5 36 H344.5 V44 H341.5 Z" />
      </G>
    </Svg>
  );
});
