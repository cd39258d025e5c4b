import { brandColours } from '..';
import { PicturePages } from '../PicturePages';
import { Screen, type ScreenState } from '@/core/Screen';
import { ViewerFrame } from './ViewerFrame';

interface Params {
  images: { url?: string }[];
  /** The picture shown first. */
  index: number;
}

/** Photos to swipe and zoom through. */
export class ZoomView extends Screen<Params, ScreenState & { index: number }> {
  protected pageName = 'MultipleImage';
  state = { index: this.params.index ?? 0 };
  private pictures = (this.params.images ?? []).map(({ url }) => url ?? '');

  render() {
    return (
      <ViewerFrame ground={brandColours().bar} onClose={this.back}>
        <PicturePages
          dots
          zoom={3}
          pictures={this.pictures}
          index={this.state.index}
          onIndex={(index) => this.setState({ index })}
        />
      </ViewerFrame>
    );
  }
}
