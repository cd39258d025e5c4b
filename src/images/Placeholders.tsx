import React from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { BrandMark } from './Logo';

/** What stands where a picture is missing, or until it is there. */
export type PlaceholderKind = 'picture' | 'avatar' | 'plan';

interface Props {
  kind?: PlaceholderKind;
  /** Gives the place its size; the drawing fits itself in. */
  style?: StyleProp<ViewStyle>;
}

export function PlaceholderPicture({ kind = 'picture', style }: Props) {
  return <View style={[styles.place, style]}>{drawings[kind]()}</View>;
}

const drawings: Record<PlaceholderKind, () => React.ReactNode> = {
  /** The brand's mark, small and faint in the middle. */
  picture: () => (
    <View style={styles.mark}>
      <BrandMark size="100%" />
    </View>
  ),
  avatar: () => (
    <Svg width="100%" height="100%" viewBox="0 0 100 100">
      <Circle cx="50" cy="39" r="17" fill="#B3C0C9" />
      <Path d="M16 100 A34 36 0 0 1 84 100 Z" fill="#B3C0C9" />
    </Svg>
  ),
  plan: () => (
    <Svg width="72%" height="72%" viewBox="0 0 120 100">
      <G fill="none" stroke="#B3C0C9" strokeWidth="3.5" strokeLinecap="round" strokeLinejoin="round">
        <Rect x="6" y="6" width="108" height="88" rx="3" />
        <Path d="M52 6 V36 M52 54 V94 M52 62 H74 M92 62 H114 M6 54 H24 M42 54 H52" />
        <Path d="M74 62 A18 18 0 0 1 92 44 V62" strokeWidth="2" />
        <Path d="M24 54 A18 18 0 0 0 42 72 V54" strokeWidth="2" />
      </G>
    </Svg>
  ),
};

const styles = StyleSheet.create({
  place: { backgroundColor: '#E9EEF2', alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  mark: { opacity: 0.32, width: '46%', height: '46%', maxWidth: 48, maxHeight: 48 },
});
