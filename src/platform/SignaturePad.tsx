import React from 'react';
import { PanResponder, View, type GestureResponderEvent } from 'react-native';
import Svg, { Path } from 'react-native-svg';

interface State {
  strokes: string[];
}
export class SignaturePad extends React.Component<{ onChange?: (d: string) => void }, State> {
  state: State = { strokes: [] };
  private point = (e: GestureResponderEvent) => `${e.nativeEvent.locationX.toFixed(1)} ${e.nativeEvent.locationY.toFixed(1)}`;
  private pan = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onMoveShouldSetPanResponder: () => true,
    onPanResponderGrant: (e) => {
      const p = this.point(e);
      this.setState((s) => ({ strokes: [...s.strokes, `M${p}`] }));
    },
    onPanResponderMove: (e) => {
      const p = this.point(e);
      this.setState((s) => ({ strokes: [...s.strokes.slice(0, -1), `${s.strokes[s.strokes.length - 1] ?? `M${p}`} L${p}`] }));
    },
    onPanResponderRelease: () => this.props.onChange?.(this.state.strokes.join(' ')),
  });
  render() {
    return (
      <View
        testID="pad"
        style={{ height: 160, borderWidth: 1, borderColor: '#999', backgroundColor: '#fff' }}
        {...this.pan.panHandlers}
      >
        <Svg width="100%" height="100%" pointerEvents="none">
          {this.state.strokes.map((d, i) => (
            <Path key={i} d={d} stroke="#113" strokeWidth={2.5} fill="none" strokeLinecap="round" />
          ))}
        </Svg>
      </View>
    );
  }
}
