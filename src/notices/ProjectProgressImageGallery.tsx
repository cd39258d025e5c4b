import { Global } from '@/core/Global';
import { listAfter, NotLoaded, Page, type Loaded } from '@/kit';
import { asList, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { Gallery, type GalleryPicture } from '@/kit/viewers/Gallery';
import { requestProgress } from './requestProjectProgress';

interface Params {
  albumId: Id;
  titleName: string;
  project_id: Id;
}

interface State extends ScreenState {
  data?: Loaded<GalleryPicture>;
}

/** The photos of one album of the construction progress. */
export class ProjectProgressImageGallery extends Screen<Params, State> {
  static sameFor = ({ albumId }: Partial<Params>) => albumId;

  protected pageName = 'Project Progress Image Gallery';
  state: State = {};

  protected onMount(): void {
    void this.requestProjProgressAlbum();
  }

  private requestProjProgressAlbum = async (): Promise<void> => {
    const { albumId: album_id = '', project_id = '' } = this.params;
    const outcome = await requestProgress<{ album_images?: GalleryPicture[] }>(
      this,
      Global.PROJPROGRESS_ALBUM,
      { project_id, album_id },
      'album_images',
    );
    const photos = outcome.ok ? asList(outcome.data?.album_images) : undefined;
    // The name of the album says enough about a single photo.
    const shown = photos?.length === 1 ? photos.map(({ cover }) => ({ cover })) : photos;
    this.setState(({ data }) => ({ data: listAfter(outcome, shown, data) }));
  };

  render() {
    const { data } = this.state;
    if (data !== 'failed') return <Gallery title={this.params.titleName} pictures={data} onClose={this.back} />;
    return (
      <Page title={this.params.titleName} left="close" onLeft={this.back}>
        <NotLoaded text="This album couldn't be loaded." onRetry={this.requestProjProgressAlbum} />
      </Page>
    );
  }
}
