import React from 'react';
import { View, type ViewProps } from 'react-native';
import { covering } from './theme';

/** How long it takes until a thumb that was on its way has landed, in milliseconds. */
const reaction = 400;

/**
 * What appears or moves under a thumb takes no tap for a moment: the tap was meant for what stood there
 * before. It counts from the first drawing and from each change of the content's size.
 */
export class Steady extends React.Component<ViewProps, { moves: boolean }> {
  state = { moves: true };
  private timer?: ReturnType<typeof setTimeout>;

  componentDidMount() {
    this.rest();
  }

  componentWillUnmount() {
    clearTimeout(this.timer);
  }

  private rest = () => {
    clearTimeout(this.timer);
    if (!this.state.moves) this.setState({ moves: true });
    this.timer = setTimeout(() => this.setState({ moves: false }), reaction);
  };

  render() {
    const { children, ...rest } = this.props;
    return (
      <View {...rest} onLayout={this.rest}>
        {children}
        {this.state.moves ? <View style={covering} accessible={false} /> : null}
      </View>
    );
  }
}
