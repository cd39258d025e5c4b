import React from 'react';
import { Animated, Easing, Platform, StyleSheet, useWindowDimensions, View } from 'react-native';

const colours = ['#FFC23D', '#EF4B59', '#3E7BD6', '#2FBF71', '#F26BC0', '#00BAB5'];
const pieces = Array.from({ length: 42 }, (_, index) => ({
  colour: colours[index % colours.length],
  // Spread over the width, but in no visible order.
  left: ((index * 37) % 100) / 100,
  delay: (index * 53) % 900,
  turns: 1 + (index % 4),
  isRound: index % 3 === 0,
}));

/** Coloured paper that rains over a success, once. */
export function Confetti() {
  const { width, height } = useWindowDimensions();
  return (
    <View style={styles.sky} aria-hidden>
      {pieces.map((piece, index) => (
        <Piece key={index} {...piece} left={piece.left * width} depth={height} />
      ))}
    </View>
  );
}

function Piece({ colour, left, delay, turns, isRound, depth }: (typeof pieces)[number] & { depth: number }) {
  const [fall] = React.useState(() => new Animated.Value(0));
  React.useEffect(() => {
    const falling = Animated.timing(fall, {
      toValue: 1,
      delay,
      duration: 2600,
      easing: Easing.in(Easing.quad),
      useNativeDriver: Platform.OS !== 'web',
    });
    falling.start();
    return () => falling.stop();
  }, [fall, delay]);
  const transform = [
    { translateY: fall.interpolate({ inputRange: [0, 1], outputRange: [-20, depth] }) },
    { rotate: fall.interpolate({ inputRange: [0, 1], outputRange: ['0deg', `${turns * 360}deg`] }) },
  ];
  return <Animated.View style={[styles.piece, isRound && styles.round, { left, backgroundColor: colour, transform }]} />;
}

const styles = StyleSheet.create({
  sky: { ...StyleSheet.absoluteFill, overflow: 'hidden', zIndex: 50, pointerEvents: 'none' },
  piece: { position: 'absolute', top: 0, width: 9, height: 14, borderRadius: 2 },
  round: { height: 9, borderRadius: 5 },
});
