import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, Icon, Picture, radius, space, Touchable } from '@/core/kit';
import { isTablet } from '@/core/phone/phone';
import type { PhotoRecord } from '@/core/records';

interface Props {
  photos: PhotoRecord[];
  /** A photo was pressed, or the box for the next one. */
  onPress: (slot: number) => void;
}

const mostPhotos = 3;

/** The photos of an issue side by side, and the box that adds one while there is room. */
export function PhotoRow({ photos, onPress }: Props) {
  const { accent, accentSoft } = brandColours();
  const height = photos.length ? 180 * (isTablet() ? 1.5 : 1) : 112;
  return (
    <View style={styles.row}>
      {photos.map(({ image }, slot) => (
        <Touchable
          key={`${slot} ${image}`}
          label={`Photo ${slot + 1}`}
          onPress={() => onPress(slot)}
          style={[styles.cell, { height }]}
        >
          <Picture decorative source={image} fit="contain" placeholder="picture" style={styles.photo} />
        </Touchable>
      ))}
      {photos.length < mostPhotos ? (
        <Touchable
          label="Upload Image"
          onPress={() => onPress(photos.length)}
          style={[styles.cell, styles.box, { height, borderColor: accent, backgroundColor: accentSoft }]}
        >
          <Icon name="camera" size={30} colour={accent} />
          <AppText kind="label" centred colour={accent}>
            Upload Image
          </AppText>
        </Touchable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // An old issue may have more photos than are asked for today: they go on in the next line.
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  cell: { flex: 1, minWidth: '28%', borderRadius: radius.m, overflow: 'hidden', backgroundColor: colours.line },
  photo: { flex: 1 },
  box: {
    borderWidth: 1.5,
    borderStyle: 'dashed',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.s,
  },
});
