import React from 'react';
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { brandColours, radius, space } from '@/core/kit';

interface Props {
  width: number;
  height: number;
  /** The pages rest while nobody looks at them. */
  turns: boolean;
  /** How much of the lower edge something else covers. */
  covered?: number;
  count: number;
  renderPage: (page: number) => React.ReactNode;
}

/** How long a page shows, in milliseconds. */
const rest = 3000;

/**
 * Pages that turn by themselves and go round in both directions: before the first page stands a copy of
 * the last one, and the other way round. Arriving at a copy jumps to its original, which looks the same.
 * It takes its size and the number of its pages from its first drawing: give it a new key for others.
 */
export class Carousel extends React.Component<Props, { page: number }> {
  state = { page: 0 };
  private scroll = React.createRef<ScrollView>();
  private timer?: ReturnType<typeof setTimeout>;

  componentDidMount() {
    this.show(0, false);
    this.wait();
  }

  componentDidUpdate(before: Props, { page }: { page: number }) {
    if (before.turns !== this.props.turns || page !== this.state.page) this.wait();
  }

  componentWillUnmount() {
    clearTimeout(this.timer);
  }

  private get loops() {
    return this.props.count > 1;
  }

  private show(page: number, animated: boolean) {
    if (this.loops) this.scroll.current?.scrollTo({ x: (page + 1) * this.props.width, animated });
  }

  private wait = () => {
    clearTimeout(this.timer);
    if (this.props.turns && this.loops) this.timer = setTimeout(() => this.show(this.state.page + 1, true), rest);
  };

  private hold = () => clearTimeout(this.timer);

  private follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    if (!this.loops) return;
    const { count, width } = this.props;
    const place = nativeEvent.contentOffset.x / width - 1;
    if (place <= -1) this.show(count - 1, false);
    else if (place >= count) this.show(0, false);
    const page = (Math.round(place) + count) % count;
    if (page !== this.state.page) this.setState({ page });
  };

  render() {
    const { width, height, covered = 0, count, renderPage } = this.props;
    const pages = Array.from({ length: count }, (_, page) => page);
    return (
      <View style={{ width, height }}>
        <ScrollView
          ref={this.scroll}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          contentOffset={{ x: this.loops ? width : 0, y: 0 }}
          scrollEventThrottle={16}
          onScroll={this.follow}
          onTouchStart={this.hold}
          onTouchEnd={this.wait}
          onTouchCancel={this.wait}
        >
          {(this.loops ? [count - 1, ...pages, 0] : pages).map((page, place) => (
            <View key={place} style={{ width, height }}>
              {renderPage(page)}
            </View>
          ))}
        </ScrollView>
        {this.loops ? (
          <View style={[styles.dots, { bottom: covered + space.s }]} pointerEvents="none">
            {pages.map((page) => (
              <View key={page} style={[styles.dot, page === this.state.page && { backgroundColor: brandColours().bar }]} />
            ))}
          </View>
        ) : null}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  dots: {
    position: 'absolute',
    alignSelf: 'center',
    flexDirection: 'row',
    gap: 6,
    padding: 5,
    borderRadius: radius.round,
    // White dots show on a light picture too.
    backgroundColor: 'rgba(9, 22, 32, 0.22)',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: 'rgba(255, 255, 255, 0.6)' },
});
