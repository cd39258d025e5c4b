import React from 'react';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { brandColours } from '@/kit';

/** The three drawings that explain links: somebody to help, a code handed over, a switch. */

const ink = '#16232F';
const soft = '#E3F6F9';
const sun = '#FFC857';

function Frame({ children }: { children: React.ReactNode }) {
  return (
    <Svg width="100%" height="100%" viewBox="0 0 280 220" style={{ maxHeight: 335 }}>
      <Circle cx={140} cy={110} r={104} fill={soft} />
      {children}
    </Svg>
  );
}

const Person = ({ x, y, coat }: { x: number; y: number; coat: string }) => (
  <G x={x} y={y}>
    <Circle cx={0} cy={-34} r={15} fill="#E9B48A" />
    <Path d="M-15 -36 a15 15 0 0 1 30 0 q-15 -9 -30 0" fill={ink} />
    <Path d="M-24 34 v-26 a24 22 0 0 1 48 0 v26 z" fill={coat} />
  </G>
);

const Phone = ({ x, y, children }: { x: number; y: number; children?: React.ReactNode }) => (
  <G x={x} y={y}>
    <Rect x={-32} y={-56} width={64} height={112} rx={10} fill={ink} />
    <Rect x={-27} y={-48} width={54} height={94} rx={5} fill="#FFFFFF" />
    {children}
  </G>
);

export function NeedHelp() {
  const { accent, bar } = brandColours();
  return (
    <Frame>
      <Rect x={150} y={58} width={72} height={106} fill="#FFFFFF" stroke={accent} strokeWidth={3} />
      <Path d="M186 58 l-8 26 l14 14 l-10 24" stroke={ink} strokeWidth={3} fill="none" />
      <Person x={96} y={136} coat={bar} />
      <Circle cx={132} cy={72} r={17} fill={sun} />
      <Path d="M127 67 a6 6 0 1 1 8 7 q-3 1 -3 5 m0 5 v1" stroke={ink} strokeWidth={3} fill="none" strokeLinecap="round" />
    </Frame>
  );
}

export function GiveLink() {
  const { accent, bar } = brandColours();
  return (
    <Frame>
      <Phone x={92} y={112}>
        {[-18, 4].map((x) => (
          <Rect key={x} x={x} y={-24} width={14} height={14} fill={accent} />
        ))}
        <Rect x={-18} y={-2} width={14} height={14} fill={accent} />
        <Rect x={6} y={0} width={9} height={9} fill={bar} />
      </Phone>
      <Path d="M132 96 q26 -26 52 0" stroke={accent} strokeWidth={4} strokeDasharray="7 7" fill="none" />
      <Path d="M184 96 l-13 -3 m13 3 l1 -13" stroke={accent} strokeWidth={4} strokeLinecap="round" />
      <Person x={202} y={142} coat={sun} />
    </Frame>
  );
}

export function SwitchLink() {
  const { bar } = brandColours();
  return (
    <Frame>
      <Phone x={140} y={110}>
        <Rect x={-18} y={-30} width={36} height={18} rx={9} fill={bar} />
        <Circle cx={9} cy={-21} r={7} fill="#FFFFFF" />
        <Rect x={-18} y={4} width={36} height={18} rx={9} fill="#C4C4C4" />
        <Circle cx={-9} cy={13} r={7} fill="#FFFFFF" />
      </Phone>
      <Circle cx={196} cy={66} r={20} fill={sun} />
      <Path d="M187 66 l6 7 l12 -14" stroke={ink} strokeWidth={4} fill="none" strokeLinecap="round" strokeLinejoin="round" />
    </Frame>
  );
}
