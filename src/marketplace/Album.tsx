import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours, covering, Picture, radius, space, Touchable } from '@/core/kit';
import type { GalleryImage } from '@/core/viewers/ImageGallery';

/** How many pictures show; one more place says how many there are besides. */
const most = 5;

interface Props {
  pictures: GalleryImage[];
  onPress: () => void;
}

/** The first pictures of an album, three to a row. */
export function Album({ pictures, onPress }: Props) {
  return (
    <View style={styles.grid}>
      {pictures.slice(0, most + 1).map(({ cover_url }, index) => (
        <View key={index} style={styles.place}>
          <Touchable
            label={index < most ? `Picture ${index + 1}` : `${pictures.length - most} more pictures`}
            onPress={onPress}
            style={styles.tile}
          >
            {index < most ? (
              <Picture decorative source={cover_url ?? ''} placeholder="picture" style={covering} />
            ) : (
              <AppText kind="label" centred>{`+${pictures.length - most} More`}</AppText>
            )}
          </Touchable>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // The places bring the room between them along.
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -space.s / 2 },
  place: { width: '33.33%', padding: space.s / 2 },
  tile: {
    aspectRatio: 1,
    justifyContent: 'center',
    borderRadius: radius.m,
    overflow: 'hidden',
    backgroundColor: colours.line,
  },
});
