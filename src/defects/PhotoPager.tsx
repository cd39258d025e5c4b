import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppText, colours, Picture, radius, space, Touchable } from '@/core/kit';
import type { PhotoRecord } from '@/core/records';

interface Props {
  photos: PhotoRecord[];
  /** Says what the photos show, on each of them. */
  tag: string;
  tagColour: string;
  onPress: (index: number) => void;
}

const height = 200;

/** Photos to swipe through; a placeholder where there is none. */
export function PhotoPager({ photos, tag, tagColour, onPress }: Props) {
  const [width, setWidth] = React.useState(0);
  const [current, setCurrent] = React.useState(0);
  const pages = photos.length ? photos : [{ image: '' }];
  return (
    <View style={styles.pager} onLayout={({ nativeEvent: { layout } }) => setWidth(layout.width)}>
      <ScrollView
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => width && setCurrent(Math.round(nativeEvent.contentOffset.x / width))}
      >
        {pages.map(({ image }, index) => (
          <Touchable
            key={index}
            disabled={!image}
            label={`${tag} photo ${index + 1}`}
            onPress={() => onPress(index)}
            style={{ width, height }}
          >
            {/* Whole: the defect may be marked at the edge. */}
            <Picture decorative source={image} fit="contain" placeholder="picture" style={styles.photo} />
          </Touchable>
        ))}
      </ScrollView>
      <View style={[styles.tag, { backgroundColor: tagColour }]} pointerEvents="none">
        <AppText kind="tiny" bold colour={colours.white}>
          {tag}
        </AppText>
      </View>
      {pages.length > 1 ? (
        <View style={styles.dots} pointerEvents="none">
          {pages.map((_, index) => (
            <View key={index} style={[styles.dot, index === current && styles.currentDot]} />
          ))}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  pager: { flex: 1, height, backgroundColor: '#E7E7E7' },
  photo: { flex: 1 },
  tag: {
    position: 'absolute',
    top: space.s,
    right: space.s,
    borderRadius: radius.s,
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
  },
  dots: {
    position: 'absolute',
    bottom: space.s,
    alignSelf: 'center',
    flexDirection: 'row',
    gap: 6,
    padding: 5,
    borderRadius: radius.round,
    backgroundColor: colours.shade,
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: colours.white, opacity: 0.55 },
  currentDot: { width: 16, opacity: 1 },
});
