import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isLumo } from '../Global';
import { AppText, Button, colours, ModalCard, Page, Picture, radius, space, Touchable } from '../kit';
import { getScreenHeight } from '../phone/phone';
import { Screen, type ScreenState } from '../Screen';
import { PicturePages } from './PicturePages';
import { ScrollMark } from './ScrollMark';

interface GalleryImage {
  cover_url?: string;
  caption?: string;
  description?: string;
}

interface Params {
  albums: GalleryImage[];
  titleName: string;
}

interface State extends ScreenState {
  index: number;
  showsMore: boolean;
}

/** Pictures with their captions, and a strip of all of them to choose from. */
export class ImageGallery extends Screen<Params, State> {
  protected pageName = 'Image Gallery';
  state: State = { index: 0, showsMore: false };
  private albums = this.params.albums ?? [];
  private pictures = this.albums.map(({ cover_url }) => cover_url ?? '');
  private strip = React.createRef<ScrollView>();

  private choose = (index: number) => {
    this.setState({ index });
    // The chosen one stays in the middle of the strip where there is room.
    this.strip.current?.scrollTo({ x: (index - 2) * (thumbnail + space.l), animated: true });
  };

  private showMore = (showsMore: boolean) => this.setState({ showsMore });

  render() {
    const { index, showsMore } = this.state;
    const { caption, description } = this.albums[index] ?? {};
    return (
      <Page
        title={this.params.titleName}
        left="close"
        onLeft={this.back}
        style={styles.page}
        layers={showsMore ? <Description {...{ caption, description }} onClose={() => this.showMore(false)} /> : null}
      >
        <PicturePages testID="gallery" pictures={this.pictures} index={index} onIndex={this.choose} />
        <View style={styles.texts}>
          <AppText kind="small" centred colour={colours.inkFaint}>
            {`${Math.min(index + 1, this.albums.length)}/${this.albums.length}`}
          </AppText>
          {caption ? (
            <AppText centred colour={colours.white}>
              {caption}
            </AppText>
          ) : null}
          {isLumo() && description ? <Button kind="secondary" title="See More" onPress={() => this.showMore(true)} /> : null}
        </View>
        <Strip>
          <ScrollView ref={this.strip} horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
            {this.pictures.map((source, at) => (
              <Touchable
                key={at}
                label={`Picture ${at + 1}`}
                aria-selected={at === index}
                onPress={() => this.choose(at)}
                style={[styles.thumbnail, at === index && styles.current]}
              >
                <Picture decorative source={source} placeholder="picture" style={styles.fill} />
              </Touchable>
            ))}
          </ScrollView>
        </Strip>
      </Page>
    );
  }
}

/** Keeps clear of the phone's own bar. */
function Strip({ children }: { children: React.ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return <View style={{ paddingBottom: bottom + space.l }}>{children}</View>;
}

function Description({ caption, description, onClose }: GalleryImage & { onClose: () => void }) {
  return (
    <ModalCard onClose={onClose} style={{ maxHeight: 0.75 * getScreenHeight() }}>
      <ScrollMark>
        {caption ? <AppText kind="heading">{caption}</AppText> : null}
        <AppText colour={colours.inkSoft}>{description}</AppText>
      </ScrollMark>
    </ModalCard>
  );
}

const thumbnail = 65;

const styles = StyleSheet.create({
  page: { backgroundColor: '#0D1419' },
  texts: { minHeight: 72, alignItems: 'center', justifyContent: 'center', gap: space.s, padding: space.l },
  strip: { flexGrow: 1, justifyContent: 'center', gap: space.l, paddingHorizontal: space.l },
  thumbnail: {
    width: thumbnail,
    height: thumbnail,
    borderRadius: radius.s,
    borderWidth: 2,
    borderColor: 'transparent',
    opacity: 0.6,
    overflow: 'hidden',
  },
  current: { borderColor: colours.white, opacity: 1 },
  fill: { flex: 1 },
});
