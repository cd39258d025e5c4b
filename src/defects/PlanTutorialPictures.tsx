import React from 'react';
import Svg, { Circle, G, Path, Rect, Text } from 'react-native-svg';
import { brandColours, colours } from '@/kit';
import { getLanguage } from '@/core/getLanguage';
import { PinShape } from './PinShape';

/** The drawings of the plan's tutorial: a small flat with a bedroom at the upper right. */

const bedroom = 'M150 20 H270 V130 H150 Z';
const otherRooms = 'M30 20 H150 V110 H30 Z M30 110 H100 V190 H30 Z M100 110 H150 V130 H270 V190 H100 Z';

function Flat({ chosen, children }: { chosen?: boolean; children: React.ReactNode }) {
  return (
    <Svg width="100%" height="100%" viewBox="0 0 300 240">
      <Rect x="14" y="4" width="272" height="202" rx="12" fill={brandColours().accentSoft} />
      <Path d="M30 20 H270 V190 H30 Z" fill={colours.white} />
      {/* bed, table, bath */}
      <G fill="none" stroke={colours.line} strokeWidth="3" strokeLinejoin="round">
        <Path d="M222 40 H262 V94 H222 Z M222 54 H262 M228 44 H240 V51 H228 Z M244 44 H256 V51 H244 Z" />
        <Path d="M62 46 H112 V76 H62 Z M72 38 H84 M92 38 H104 M72 84 H84 M92 84 H104" />
        <Path d="M40 122 H60 V172 H40 Z" />
      </G>
      <Path d={otherRooms} fill="none" stroke={chosen ? 'gray' : 'red'} strokeWidth="2.5" strokeLinejoin="round" />
      <Path
        d={bedroom}
        fill="red"
        fillOpacity={chosen ? 0.14 : 0}
        stroke="red"
        strokeWidth={chosen ? 4 : 2.5}
        strokeLinejoin="round"
      />
      {children}
    </Svg>
  );
}

/** A hand whose finger touches the point 0, 0. */
function Hand() {
  return (
    <>
      <Circle cx="0" cy="0" r="17" fill={brandColours().accent} opacity={0.18} />
      <Circle cx="0" cy="0" r="9" fill={brandColours().accent} opacity={0.3} />
      <G transform="translate(-18 -5) scale(2.3)">
        <Path
          d="M6 14 V4 A2 2 0 0 1 10 4 V9 A2 2 0 0 1 14 9 V10 A2 2 0 0 1 18 10 V11 A2 2 0 0 1 22 11 V14 A8 8 0 0 1 14 22 H12 C9.2 22 7.5 21.14 6.01 19.66 L2.41 16.06 A2 2 0 0 1 5.24 13.24 Z"
          fill={colours.white}
          stroke={colours.ink}
          strokeWidth="1.2"
          strokeLinejoin="round"
        />
        <Path d="M10 9.5 V12 M14 10 V12 M18 11 V12.5" stroke={colours.ink} strokeWidth="1.2" strokeLinecap="round" />
      </G>
    </>
  );
}

export function TapRoom() {
  return (
    <Flat>
      <G transform="translate(190 78)">
        <Hand />
      </G>
    </Flat>
  );
}

export function MovePin() {
  return (
    <Flat chosen>
      <G transform="translate(176 84)" opacity={0.35}>
        <PinShape />
      </G>
      <Path
        d="M184 92 C192 108 206 116 226 114"
        fill="none"
        stroke={colours.ink}
        strokeWidth="2"
        strokeDasharray="2 5"
        strokeLinecap="round"
      />
      <G transform="translate(238 114)">
        <Hand />
        <PinShape />
      </G>
    </Flat>
  );
}

export function PressNext() {
  const { accent, accentSoft } = brandColours();
  return (
    <Flat chosen>
      <G transform="translate(210 92)">
        <PinShape />
      </G>
      <Rect x="14" y="138" width="272" height="80" rx="12" fill={colours.white} stroke={colours.line} strokeWidth="2" />
      <Rect x="30" y="152" width="90" height="8" rx="4" fill={colours.line} />
      <Rect x="28" y="174" width="114" height="30" rx="8" fill={accentSoft} />
      <Rect x="154" y="174" width="118" height="30" rx="8" fill={accent} />
      <Text x="85" y="194" fontFamily="sans-serif" fontSize="13" fontWeight="700" textAnchor="middle" fill={accent}>
        {getLanguage('RESELECT')}
      </Text>
      <Text x="213" y="194" fontFamily="sans-serif" fontSize="13" fontWeight="700" textAnchor="middle" fill={colours.white}>
        {getLanguage('NEXT')}
      </Text>
      <G transform="translate(246 189)">
        <Hand />
      </G>
    </Flat>
  );
}
