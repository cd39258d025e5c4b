import React, { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { brandColours, covering, space } from '@/core/kit';

interface Props {
  width: number;
  height: number;
  /** While the screen is not in front, the pages rest. */
  turns: boolean;
  pages: React.ReactNode[];
}

const turnTime = 3000;

/**
 * Pages that turn by themselves and go round in both directions: beside the first page stands a copy of
 * the last one, and the other way round; arriving at a copy jumps to its original, which looks the same.
 */
export function Carousel({ width, height, turns, pages }: Props) {
  const scroll = useRef<ScrollView>(null);
  const [page, setPage] = useState(0);
  const held = useRef(false);
  const { length } = pages;
  const loops = length > 1;
  const shown = loops ? [pages[length - 1], ...pages, pages[0]] : pages;

  const show = (next: number, animated: boolean) => scroll.current?.scrollTo({ x: (next + 1) * width, animated });

  useLayoutEffect(() => {
    if (loops) show(0, false);
    setPage(0);
    // oxlint-disable-next-line react-hooks/exhaustive-deps
  }, [loops, length, width]);

  useEffect(() => {
    if (!turns || !loops) return undefined;
    const timer = setTimeout(() => {
      if (!held.current) show(page + 1, true);
    }, turnTime);
    return () => clearTimeout(timer);
  });

  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    if (!loops) return;
    const place = nativeEvent.contentOffset.x / width - 1;
    if (place <= -1) show(length - 1, false);
    else if (place >= length) show(0, false);
    const next = (Math.round(place) + length) % length;
    if (next !== page) setPage(next);
  };
  const hold = () => (held.current = true);
  const release = () => (held.current = false);

  return (
    <View style={{ width, height }}>
      <ScrollView
        ref={scroll}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        contentOffset={{ x: loops ? width : 0, y: 0 }}
        scrollEventThrottle={16}
        onScroll={follow}
        onTouchStart={hold}
        onTouchEnd={release}
        onTouchCancel={release}
      >
        {shown.map((content, index) => (
          <View key={index} style={{ width, height }}>
            {content}
          </View>
        ))}
      </ScrollView>
      {loops ? (
        <View style={styles.dots} pointerEvents="none">
          {pages.map((_, index) => (
            <View key={index} style={[styles.dot, index === page && { backgroundColor: brandColours().bar, width: 18 }]} />
          ))}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  dots: {
    ...covering,
    top: undefined,
    bottom: space.m,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 6,
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: 'rgba(255, 255, 255, 0.7)' },
});
