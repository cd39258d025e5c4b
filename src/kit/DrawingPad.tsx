import React from 'react';
import {
  Platform,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { covering } from './theme';

export interface Stroke {
  /** As in the `d` of an SVG path, in points of the pad. */
  path: string;
  colour: string;
  width: number;
}

interface Props {
  strokes: Stroke[];
  /** Colour and width of the next stroke. */
  colour: string;
  width: number;
  /** A stroke was finished; it belongs into `strokes` from now on. */
  onStroke: (stroke: Stroke) => void;
  style?: StyleProp<ViewStyle>;
  /** What a screen reader says, and what there is to do. */
  label: string;
  hint: string;
  /** What is drawn on. */
  children?: React.ReactNode;
}

/** A ground to draw on with a finger. */
export class DrawingPad extends React.PureComponent<Props> {
  private pen = React.createRef<Pen>();
  private last = { x: 0, y: 0 };
  private path = '';

  private begin = ({ nativeEvent: { locationX: x, locationY: y } }: GestureResponderEvent) => {
    this.last = { x, y };
    // A mere touch leaves a dot.
    this.path = `M${text(x)} ${text(y)} l0.1 0`;
    this.pen.current?.setState({ path: this.path });
  };

  /** The points that a finger leaves are the corners of the line; curves between their middles make it smooth. */
  private move = ({ nativeEvent: { locationX: x, locationY: y, touches } }: GestureResponderEvent) => {
    if (!this.path || (touches?.length ?? 0) > 1) return;
    const { last } = this;
    if (Math.hypot(x - last.x, y - last.y) < 1) return;
    this.path += ` Q${text(last.x)} ${text(last.y)} ${text((last.x + x) / 2)} ${text((last.y + y) / 2)}`;
    this.last = { x, y };
    this.pen.current?.setState({ path: this.path });
  };

  private end = () => {
    if (!this.path) return;
    const { colour, width, onStroke } = this.props;
    onStroke({ path: `${this.path} L${text(this.last.x)} ${text(this.last.y)}`, colour, width });
    this.path = '';
    this.pen.current?.setState({ path: '' });
  };

  render() {
    const { strokes, colour, width, style, label, hint, children } = this.props;
    return (
      <View
        accessibilityLabel={label}
        accessibilityHint={hint}
        {...reading}
        accessibilityIgnoresInvertColors
        style={[styles.pad, style]}
        onStartShouldSetResponder={() => true}
        onMoveShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={this.begin}
        onResponderMove={this.move}
        onResponderRelease={this.end}
        onResponderTerminate={this.end}
      >
        <View style={covering} pointerEvents="none">
          {children}
          <Strokes strokes={strokes} />
          <Pen ref={this.pen} colour={colour} width={width} />
        </View>
      </View>
    );
  }
}

/** An iPhone's reader hands the finger's line on where this role says so. Android knows no such role: there a double tap does it. */
const reading: ViewProps = {
  accessible: Platform.OS !== 'web',
  ...(Platform.OS === 'ios' && { accessibilityRole: 'allowsDirectInteraction' as ViewProps['accessibilityRole'] }),
};

const text = (value: number): string => value.toFixed(1);

/** A stroke on a pad that is so many times as large as it was. */
export const resized = ({ path, colour, width }: Stroke, by: number): Stroke => ({
  path: path.replace(/[\d.]+/g, (place) => (Number(place) * by).toFixed(2)),
  colour,
  width: width * by,
});

interface StrokesProps {
  strokes: Stroke[];
  /** The size of the pad, where they are drawn in another one. */
  viewBox?: string;
}

export const Strokes = React.memo(function Strokes({ strokes, viewBox }: StrokesProps) {
  return (
    <Svg style={covering} width="100%" height="100%" viewBox={viewBox}>
      {strokes.map((stroke, index) => (
        <Line key={index} {...stroke} />
      ))}
    </Svg>
  );
});

const Line = ({ path, colour, width }: Stroke) => (
  <Path d={path} stroke={colour} strokeWidth={width} strokeLinecap="round" strokeLinejoin="round" fill="none" />
);

/** The stroke that is being drawn, on a sheet of its own: those before it aren't drawn again with each move. */
class Pen extends React.Component<{ colour: string; width: number }, { path: string }> {
  state = { path: '' };

  render() {
    return (
      <Svg style={covering} width="100%" height="100%">
        {this.state.path ? <Line {...this.props} path={this.state.path} /> : null}
      </Svg>
    );
  }
}

const styles = StyleSheet.create({
  // The browser must not take a drawing finger for a scrolling one.
  pad: { overflow: 'hidden', touchAction: 'none', userSelect: 'none' } as ViewStyle,
});
