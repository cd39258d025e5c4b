import React from 'react';
import { ActivityIndicator, StyleSheet, View, type RefreshControlProps } from 'react-native';

/** So far a finger has to pull, in points. */
const farEnough = 70;

/**
 * Browsers can't pull a list to refresh it; this does what the phone's own control does. A scrolling
 * view given it as `refreshControl` becomes its child.
 */
export class RefreshControl extends React.Component<RefreshControlProps & { children?: React.ReactNode }, { pull: number }> {
  state = { pull: 0 };
  private frame = React.createRef<View>();
  private ending = new AbortController();
  private touch = new AbortController();
  private start?: number;

  componentDidMount() {
    const element = this.frame.current as unknown as HTMLElement;
    const { signal } = this.ending;
    // The browser's own pull would load the whole page again.
    (element.firstElementChild as HTMLElement).style.overscrollBehaviorY = 'contain';
    element.addEventListener('touchstart', this.begin, { passive: true, signal });
  }

  componentWillUnmount() {
    this.ending.abort();
    this.touch.abort();
  }

  private begin = ({ touches, target }: TouchEvent) => {
    const list = (this.frame.current as unknown as HTMLElement).firstElementChild;
    this.start = touches.length === 1 && !list?.scrollTop ? touches[0]?.clientY : undefined;
    if (this.start === undefined) return;
    // What the finger landed on may leave the page before the finger does: it alone hears of the end then.
    this.touch.abort();
    this.touch = new AbortController();
    const { signal } = this.touch;
    target?.addEventListener('touchmove', this.move as EventListener, { passive: true, signal });
    target?.addEventListener('touchend', this.end, { signal });
    target?.addEventListener('touchcancel', this.cancel, { signal });
  };

  private move = ({ touches }: TouchEvent) => {
    if (this.start === undefined) return;
    const pull = Math.max(0, (touches[0]?.clientY ?? 0) - this.start);
    if (pull || this.state.pull) this.setState({ pull });
  };

  private end = () => {
    if (this.state.pull > farEnough && !this.props.refreshing) this.props.onRefresh?.();
    this.cancel();
  };

  private cancel = () => {
    this.touch.abort();
    this.setState({ pull: 0 });
  };

  render() {
    const { refreshing, tintColor, style, children } = this.props;
    const shown = refreshing ? farEnough : Math.min(farEnough, this.state.pull);
    return (
      <View ref={this.frame} style={[style, { overflow: 'hidden' }]}>
        {children}
        {shown ? (
          <View style={[styles.disc, { top: shown / 2 - 26, opacity: shown / farEnough }]} pointerEvents="none">
            <ActivityIndicator color={tintColor} accessibilityLabel="Refreshing" />
          </View>
        ) : null}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  // The wheel can be seen over a picture, too.
  disc: {
    position: 'absolute',
    alignSelf: 'center',
    padding: 6,
    borderRadius: 16,
    backgroundColor: 'white',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.25)',
  },
});
