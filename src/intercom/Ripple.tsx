import React from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { covering, radius } from '@/kit';

interface Props {
  size: number;
  colour: string;
  /** Stands in the middle, above the circles. */
  children?: React.ReactNode;
}

const [growing, later] = [2000, 500];

/** Three circles that grow and fade one after another, for as long as something calls. */
export class Ripple extends React.Component<Props> {
  private circles = [0, 1, 2].map(() => new Animated.Value(0));
  private run = Animated.loop(
    Animated.stagger(
      later,
      this.circles.map((circle) =>
        Animated.timing(circle, { toValue: 1, duration: growing, easing: Easing.linear, useNativeDriver: true }),
      ),
    ),
  );

  componentDidMount(): void {
    this.run.start();
  }

  componentWillUnmount(): void {
    this.run.stop();
  }

  render() {
    const { size, colour, children } = this.props;
    return (
      <View style={[styles.place, { width: size, height: size }]}>
        {this.circles.map((circle, index) => (
          <Animated.View
            key={index}
            style={[
              styles.circle,
              {
                backgroundColor: colour,
                transform: [{ scale: circle }],
                opacity: circle.interpolate({ inputRange: [0, 1], outputRange: [0.6, 0] }),
              },
            ]}
          />
        ))}
        {children}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center' },
  circle: { ...covering, borderRadius: radius.round },
});
