import { StyleSheet } from 'react-native';
import { AppText, colours, Columns, covering, Picture, radius, Touchable } from '@/kit';
import type { GalleryImage } from '@/kit/viewers/ImageGallery';

/** How many pictures show; one more place says how many there are besides. */
const most = 5;

interface Props {
  pictures: GalleryImage[];
  onPress: () => void;
}

/** The first pictures of an album, three to a row. */
export function PropertyAlbum({ pictures, onPress }: Props) {
  return (
    <Columns count={3}>
      {pictures.slice(0, most + 1).map(({ cover_url }, index) => (
        <Touchable
          key={index}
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
      ))}
    </Columns>
  );
}

const styles = StyleSheet.create({
  tile: {
    aspectRatio: 1,
    justifyContent: 'center',
    borderRadius: radius.m,
    overflow: 'hidden',
    backgroundColor: colours.line,
  },
});
