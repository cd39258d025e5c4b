import React from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppText, colours, Page, Picture, radius, space, Touchable } from '..';
import { PicturePages } from '../PicturePages';

export interface GalleryPicture {
  /** Address; empty when the picture is missing. */
  cover?: string;
  caption?: string;
}

interface Props {
  title?: string;
  /** Missing while they are on their way. */
  pictures: GalleryPicture[] | undefined;
  onClose: () => void;
  /** More about the picture in front, under its caption. */
  more?: (index: number) => React.ReactNode;
  /** Sheets and cards over the whole screen. */
  layers?: React.ReactNode;
}

/** Pictures with their captions on a dark screen, and a strip of all of them to choose from. */
export function Gallery({ title, pictures, onClose, more, layers }: Props) {
  const { bottom } = useSafeAreaInsets();
  const [index, setIndex] = React.useState(0);
  const strip = React.useRef<FlatList<GalleryPicture>>(null);
  const choose = (chosen: number) => {
    setIndex(chosen);
    // The chosen one stays in the middle of the strip where there is room.
    strip.current?.scrollToOffset({ offset: (chosen - 2) * step, animated: true });
  };
  if (!pictures)
    return (
      <Page title={title} left="close" onLeft={onClose} style={styles.page}>
        <ActivityIndicator size="large" color={colours.white} style={styles.fill} />
      </Page>
    );
  const caption = pictures[index]?.caption;
  return (
    <Page title={title} left="close" onLeft={onClose} style={styles.page} layers={layers}>
      <PicturePages
        testID="gallery"
        pictures={pictures.map(({ cover }) => cover ?? '')}
        zoom={3}
        index={index}
        onIndex={choose}
      />
      <View style={styles.texts}>
        <AppText kind="small" centred colour={colours.inkFaint}>
          {`${Math.min(index + 1, pictures.length)}/${pictures.length}`}
        </AppText>
        {caption ? (
          <AppText centred colour={colours.white}>
            {caption}
          </AppText>
        ) : null}
        {more?.(index)}
      </View>
      {/* Clear of the phone's own bar. */}
      <View style={{ paddingBottom: bottom + space.l }}>
        {/* An album may have hundreds: only those in sight are loaded. */}
        <FlatList
          ref={strip}
          horizontal
          data={pictures}
          extraData={index}
          keyExtractor={(_, at) => String(at)}
          getItemLayout={(_, at) => ({ index: at, length: step, offset: space.s + at * step })}
          initialNumToRender={6}
          windowSize={2}
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.strip}
          renderItem={({ item: { cover }, index: at }) => (
            <Touchable
              label={`Picture ${at + 1}`}
              aria-selected={at === index}
              onPress={() => choose(at)}
              style={[styles.thumbnail, at === index && styles.current]}
            >
              <Picture decorative source={cover} placeholder="picture" style={styles.fill} />
            </Touchable>
          )}
        />
      </View>
    </Page>
  );
}

const thumbnail = 65;
/** From one to the next. */
const step = thumbnail + space.l;

const styles = StyleSheet.create({
  page: { backgroundColor: '#0D1419' },
  texts: { minHeight: 72, alignItems: 'center', justifyContent: 'center', gap: space.s, padding: space.l },
  strip: { flexGrow: 1, justifyContent: 'center', paddingHorizontal: space.s },
  thumbnail: {
    width: thumbnail,
    height: thumbnail,
    marginHorizontal: space.s,
    borderRadius: radius.s,
    borderWidth: 2,
    borderColor: 'transparent',
    opacity: 0.6,
    overflow: 'hidden',
  },
  current: { borderColor: colours.white, opacity: 1 },
  fill: { flex: 1 },
});
