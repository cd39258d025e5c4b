import { isLumo } from '@/core/Global';
import { AppText, Button, colours, ModalCard } from '..';
import { getScreenHeight } from '@/core/phone/phone';
import { Screen, type ScreenState } from '@/core/Screen';
import { Gallery } from './Gallery';
import { ScrollMark } from './ScrollMark';

export interface GalleryImage {
  cover_url?: string;
  caption?: string;
  description?: string;
}

interface Params {
  albums: GalleryImage[];
  titleName: string;
}

interface State extends ScreenState {
  /** The picture whose description is open. */
  read?: GalleryImage;
}

/** The pictures of an album that its opener knows. */
export class ImageGallery extends Screen<Params, State> {
  protected pageName = 'Image Gallery';
  state: State = {};
  private albums = this.params.albums ?? [];
  private pictures = this.albums.map(({ cover_url, caption }) => ({ cover: cover_url, caption }));

  private showMore = (read?: GalleryImage) => this.setState({ read });

  render() {
    const { read } = this.state;
    return (
      <Gallery
        title={this.params.titleName}
        pictures={this.pictures}
        onClose={this.back}
        more={(index) =>
          isLumo() && this.albums[index]?.description ? (
            <Button kind="secondary" title="See More" onPress={() => this.showMore(this.albums[index])} />
          ) : null
        }
        layers={read ? <Description {...read} onClose={() => this.showMore()} /> : null}
      />
    );
  }
}

function Description({ caption, description, onClose }: GalleryImage & { onClose: () => void }) {
  return (
    <ModalCard label={caption ?? 'Description'} scroll={false} onClose={onClose} style={{ maxHeight: 0.75 * getScreenHeight() }}>
      <ScrollMark>
        {caption ? <AppText kind="heading">{caption}</AppText> : null}
        <AppText colour={colours.inkSoft}>{description}</AppText>
      </ScrollMark>
    </ModalCard>
  );
}
