import { Circle, Ellipse, Path } from 'react-native-svg';
import { colours } from '@/kit';

/** The white pin of a defect as part of a drawing, 26 wide and 38 high; its tip stands on the point 0, 0. */
export function PinShape() {
  return (
    <>
      <Ellipse cx="0" cy="0" rx="5" ry="1.4" fill={colours.ink} opacity={0.3} />
      <Path
        d="M0 0 C-2 -8 -13 -14 -13 -24.5 A13 13 0 0 1 13 -24.5 C13 -14 2 -8 0 0 Z"
        fill={colours.white}
        stroke={colours.ink}
        strokeWidth="1.8"
        strokeLinejoin="round"
      />
      <Circle cx="0" cy="-24.5" r="5.5" fill="red" />
    </>
  );
}
