import React from 'react';
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { brandColours } from './theme';

interface Props {
  /** The page in front, from 0. */
  page: number;
  /** A swipe has come to rest on another page. */
  onPage: (page: number) => void;
  /** One element for each page. */
  children: React.ReactElement[];
}

/** Pages side by side, which turn with a swipe and whenever `page` changes. They fill the room that there is. */
export class Slides extends React.Component<Props, { width: number }> {
  state = { width: 0 };
  private scroll = React.createRef<ScrollView>();
  /** Where the scroll view is, or is on its way to. */
  private shown = this.props.page;
  /** On its way to `shown` it passes other pages, which nobody chose. */
  private turning = false;

  componentDidUpdate(_: Props, { width }: { width: number }) {
    if (this.shown !== this.props.page || width !== this.state.width) this.show(this.props.page, width > 0);
  }

  private show(page: number, animated: boolean) {
    this.turning = page !== this.shown && animated;
    this.shown = page;
    this.scroll.current?.scrollTo({ x: page * this.state.width, animated });
  }

  private follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const place = nativeEvent.contentOffset.x / (this.state.width || 1);
    const page = Math.round(place);
    if (Math.abs(place - page) > 0.02) return;
    if (page === this.shown) this.turning = false;
    else if (!this.turning) {
      this.shown = page;
      this.props.onPage(page);
    }
  };

  private letGo = () => {
    this.turning = false;
  };

  render() {
    const { page, children } = this.props;
    const { width } = this.state;
    return (
      <View style={styles.room} onLayout={({ nativeEvent }) => this.setState({ width: nativeEvent.layout.width })}>
        {width ? (
          <ScrollView
            ref={this.scroll}
            horizontal
            pagingEnabled
            showsHorizontalScrollIndicator={false}
            scrollEventThrottle={16}
            onScroll={this.follow}
            onTouchStart={this.letGo}
          >
            {children.map((child, index) => (
              // What lies beside the page in front is out of reach.
              <View
                key={child.key ?? index}
                style={{ width }}
                aria-hidden={index !== page}
                importantForAccessibility={index === page ? 'auto' : 'no-hide-descendants'}
              >
                {child}
              </View>
            ))}
          </ScrollView>
        ) : null}
      </View>
    );
  }
}

/** Says which of the pages is in front. */
export function SlideBars({ page, count }: { page: number; count: number }) {
  return (
    <View style={styles.bars} accessible accessibilityLabel={`Page ${page + 1} of ${count}`}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.bar, index === page && { backgroundColor: brandColours().bar }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1 },
  bars: { flexDirection: 'row', gap: 6 },
  bar: { width: 20, height: 6, borderRadius: 3, backgroundColor: '#C4C4C4' },
});
