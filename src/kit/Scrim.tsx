import React from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

interface Props {
  /** The text may fill the whole picture, and that may be a pale logo. */
  whole?: boolean;
}

/** Darkens a picture towards its lower edge, where white text stands on it. */
export function Scrim({ whole }: Props) {
  // In a browser the gradient of a hidden screen would count for all of its name.
  const id = React.useId();
  return (
    <Svg width="100%" height="100%" preserveAspectRatio="none" style={StyleSheet.absoluteFill}>
      <Defs>
        <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0.2" stopColor="#091620" stopOpacity={whole ? 0.6 : 0.05} />
          <Stop offset={whole ? 0.5 : 0.75} stopColor="#091620" stopOpacity="0.7" />
          <Stop offset="1" stopColor="#091620" stopOpacity="0.8" />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height="100%" fill={`url(#${id})`} />
    </Svg>
  );
}
