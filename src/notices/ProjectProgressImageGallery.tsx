import React from 'react';
import { Global } from '@/core/Global';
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
  data?: GalleryPicture[];
}

/** The photos of one album of the construction progress. */
export class ProjectProgressImageGallery extends Screen<Params, State> {
  static sameFor = ({ albumId }: Partial<Params>) => albumId;

  protected pageName = 'Project Progress Image Gallery';
  state: State = {};

  protected onMount(): void {
    void this.requestProjProgressAlbum();
  }

  private async requestProjProgressAlbum(): Promise<void> {
    const { albumId: album_id = '', project_id = '' } = this.params;
    const outcome = await requestProgress<{ album_images?: GalleryPicture[] }>(
      this,
      Global.PROJPROGRESS_ALBUM,
      { project_id, album_id },
      'album_images',
    );
    const photos = asList(outcome.ok ? outcome.data?.album_images : undefined);
    // The name of the album says enough about a single photo.
    this.setState({ data: photos.length > 1 ? photos : photos.map(({ cover }) => ({ cover })) });
  }

  render() {
    return <Gallery title={this.params.titleName} pictures={this.state.data} onClose={this.back} />;
  }
}
