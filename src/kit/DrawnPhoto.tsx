import React from 'react';
import { Image, PixelRatio, View } from 'react-native';
import { captureRef, releaseCapture } from 'react-native-view-shot';
import { Strokes, type Stroke } from './DrawingPad';
import { keepPhoto } from '@/platform/photoFiles';

export interface Drawing {
  /** What was drawn on; a white sheet when not given. */
  photo?: string;
  /** Its own size, in pixels. */
  width: number;
  height: number;
  strokes: Stroke[];
  /** The size in which it was drawn on. */
  pad: { width: number; height: number };
}

interface State {
  drawing?: Drawing;
}

/**
 * Makes a new photo of one and the strokes on it, in the photo's own size, and keeps it among the app's
 * photos. While it works, photo and strokes lie in that size behind the screen that shows this.
 */
export class DrawnPhoto extends React.Component<object, State> {
  state: State = {};
  private sheet = React.createRef<View>();
  private answer?: { resolve: (uri: string) => void; reject: (error: Error) => void };

  save(drawing: Drawing): Promise<string> {
    return new Promise<string>((resolve, reject) => {
      this.answer = { resolve, reject };
      this.setState({ drawing });
    }).finally(() => this.setState({ drawing: undefined }));
  }

  private capture = async () => {
    try {
      // The loaded photo is on the sheet with the second frame.
      await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
      const capture = await captureRef(this.sheet, { format: 'png', result: 'tmpfile', useRenderInContext: true });
      this.answer?.resolve(await keepPhoto(capture));
      releaseCapture(capture);
    } catch (error) {
      this.answer?.reject(error as Error);
    }
  };

  render() {
    const { drawing } = this.state;
    if (!drawing) return null;
    const { photo, width, height, strokes, pad } = drawing;
    const density = PixelRatio.get();
    const size = { width: width / density, height: height / density };
    return (
      <View
        ref={this.sheet}
        collapsable={false}
        pointerEvents="none"
        style={{ position: 'absolute', backgroundColor: photo ? undefined : '#FFFFFF', ...size }}
        onLayout={photo ? undefined : () => void this.capture()}
      >
        {photo ? (
          <Image
            source={{ uri: photo }}
            style={size}
            resizeMode="stretch"
            fadeDuration={0}
            onLoad={() => void this.capture()}
            onError={() => this.answer?.reject(new Error('The photo could not be read'))}
          />
        ) : null}
        <Strokes strokes={strokes} viewBox={`0 0 ${pad.width} ${pad.height}`} />
      </View>
    );
  }
}
