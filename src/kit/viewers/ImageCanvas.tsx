import React from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { saveToAlbum } from '@/platform/album';
import { removePicked } from '@/platform/photoFiles';
import { resized } from '../DrawingPad';
import { DrawnPhoto } from '../DrawnPhoto';
import { toPath, toUri } from '@/platform/fileNames';
import { getLanguage } from '@/core/getLanguage';
import { Global } from '@/core/Global';
import { fitted, type Size } from '@/core/helpers/geometry';
import {
  AppText,
  brandColours,
  colours,
  DrawingPad,
  IconButton,
  Page,
  Picture,
  radius,
  space,
  Touchable,
  touchSize,
  type Stroke,
} from '..';
import { isIOS } from '@/core/phone/phone';
import { whyNotKept } from '@/core/storage/storageFull';
import { Screen, type ScreenState } from '@/core/Screen';

type Action = 'new' | 'replace';

export interface ImageCanvasParams {
  /** The photo to draw on: a path, or an address in a browser. */
  localimage: string;
  /** Gets the path of the drawn photo, which lies among the app's own photos. */
  updateImage: (action: string, index: number, path: string) => void;
  strAction: Action;
  /** The place of the photo that is replaced. */
  intIndex: number;
}

interface State extends ScreenState {
  selectColor: string;
  width: number;
  strokes: Stroke[];
  /** The photo's own size, in pixels. */
  photo?: Size;
  /** The room between the tools. */
  room?: Size;
}

const palette = {
  Black: '#000000',
  Red: '#E5252A',
  Yellow: '#FFB400',
  Green: '#19A54A',
  Blue: '#1976E8',
  Purple: '#8C3FE0',
  White: '#FFFFFF',
};
const widths = [3, 5, 8, 12, 17];

/** Draws on a photo before it joins a form, so that a defect can be circled or marked. */
export class ImageCanvas extends Screen<ImageCanvasParams, State> {
  protected pageName = 'CanvasImage';
  state: State = { selectColor: palette.Red, width: 5, strokes: [] };

  private strLocalImage = toUri(this.params.localimage ?? '');
  private strAction = this.params.strAction ?? '';
  private intIndex = this.strAction === 'replace' ? (this.params.intIndex ?? 0) : 0;
  private fontSize = Global.LANGUAGE === 'BM' ? 12 : 15;
  private drawn = React.createRef<DrawnPhoto>();

  protected onMount() {
    Image.getSize(
      this.strLocalImage,
      (width, height) => !this.gone && this.setState({ photo: { width, height } }),
      () => this.tellFailure(getLanguage('FAIL_LOAD_IMAGE'), this.processBack),
    );
  }

  /** The form gets a photo of its own. */
  protected onUnmount() {
    if (this.strAction === 'new') removePicked(this.strLocalImage);
  }

  /** The photo is in no form yet. */
  override mayLeave(): Promise<boolean> {
    return this.askYesNo({ message: 'Leave without this photo?' });
  }

  /** Leaves without handing anything back. */
  processBack = () => this.goBack();

  processBack_Image(path: string) {
    // A photo that waits for a connection is also kept where its owner finds it without the app.
    if (!Global.INTERNET && isIOS())
      saveToAlbum(toUri(path), 'ALVOWNER').catch((error: unknown) => console.warn('No copy in the album', error));
    this.goBack();
    this.params.updateImage?.(this.strAction, this.intIndex, path);
  }

  private tellFailure(message: string, then?: () => void) {
    if (!this.gone) this.showAlert(getLanguage('ALERT'), message, [{ text: getLanguage('OK'), onPress: then }]);
  }

  private save = () =>
    this.oneAtATime(async () => {
      const { photo, strokes } = this.state;
      const pad = this.pad;
      if (!photo || !pad || !this.drawn.current) return;
      const endOverlay = this.showOverlay();
      try {
        const uri = await this.drawn.current.save({ photo: this.strLocalImage, ...photo, strokes, pad });
        if (!this.gone) this.processBack_Image(toPath(uri));
      } catch (error) {
        console.warn('The drawing was not saved', error);
        this.tellFailure(whyNotKept(error, 'The picture could not be saved. Please try again.'));
      }
      endOverlay();
    });

  private undo = () => this.setState(({ strokes }) => ({ strokes: strokes.slice(0, -1) }));
  private clear = () => this.setState({ strokes: [] });
  private add = (stroke: Stroke) => this.setState(({ strokes }) => ({ strokes: [...strokes, stroke] }));

  /** Tablets turn: what was drawn stays where it is on the photo. */
  private measure(room: Size) {
    const before = this.pad;
    this.setState({ room }, () => {
      const by = before && this.pad ? this.pad.width / before.width : 1;
      if (by !== 1) this.setState(({ strokes }) => ({ strokes: strokes.map((stroke) => resized(stroke, by)) }));
    });
  }

  /** The size in which the photo is drawn on. */
  private get pad(): Size | undefined {
    const { photo, room } = this.state;
    return photo && room && fitted(photo, room);
  }

  render() {
    const { selectColor, width, strokes, bln_Loading } = this.state;
    const { pad } = this;
    return (
      <Page bare title="Draw on the photo" loading={bln_Loading} style={styles.screen}>
        <DrawnPhoto ref={this.drawn} />
        <Bar place="top">
          <IconButton icon="back" label="Back" onPress={this.back} colour={colours.white} style={styles.back} />
          {this.tool(getLanguage('UNDO'), this.undo, !strokes.length)}
          {this.tool(getLanguage('CLEAR'), this.clear, !strokes.length)}
        </Bar>
        <View
          style={styles.room}
          onLayout={({ nativeEvent: { layout } }) => this.measure({ width: layout.width, height: layout.height })}
        >
          {pad ? (
            <DrawingPad
              label="Drawing"
              hint="Draw on the photo with your finger."
              strokes={strokes}
              colour={selectColor}
              width={width}
              onStroke={this.add}
              style={pad}
            >
              <Picture decorative source={this.strLocalImage} fit="fill" style={pad} />
            </DrawingPad>
          ) : null}
        </View>
        <Bar place="bottom">
          <View style={styles.choices} accessibilityRole="radiogroup">
            {Object.entries(palette).map(([name, colour]) => (
              <Choice
                key={name}
                label={name}
                chosen={colour === selectColor}
                onPress={() => this.setState({ selectColor: colour })}
              >
                <View style={[styles.disc, { backgroundColor: colour }]} />
              </Choice>
            ))}
          </View>
          <View style={styles.lastRow}>
            <View style={styles.choices} accessibilityRole="radiogroup">
              {widths.map((each) => {
                const size = 10 * Math.sqrt(each / 3);
                return (
                  <Choice
                    key={each}
                    label={`Width ${each}`}
                    chosen={each === width}
                    onPress={() => this.setState({ width: each })}
                  >
                    <View style={[styles.disc, styles.white]}>
                      <View style={[styles.dot, { width: size, height: size, backgroundColor: selectColor }]} />
                    </View>
                  </Choice>
                );
              })}
            </View>
            {/* Every photo ends with it: it lies where the thumb is. */}
            {this.tool(getLanguage('SAVE'), () => void this.save(), !pad)}
          </View>
        </Bar>
      </Page>
    );
  }

  private tool(title: string, onPress: () => void, disabled: boolean) {
    return (
      <Touchable hasText onPress={onPress} disabled={disabled} style={[styles.tool, disabled && styles.idle]}>
        <AppText snug bold centred numberOfLines={1} adjustsFontSizeToFit colour={toolColour} style={{ fontSize: this.fontSize }}>
          {title}
        </AppText>
      </Touchable>
    );
  }
}

/** The tools lie on the brand's colour and keep clear of the phone's own bars. */
function Bar({ place, children }: { place: 'top' | 'bottom'; children: React.ReactNode }) {
  const { top, bottom } = useSafeAreaInsets();
  const room = place === 'top' ? { paddingTop: top + space.s } : { paddingBottom: bottom + space.s };
  return <View style={[styles[place], { backgroundColor: brandColours().bar }, room]}>{children}</View>;
}

interface ChoiceProps {
  label: string;
  chosen: boolean;
  onPress: () => void;
  children: React.ReactNode;
}

function Choice({ label, chosen, onPress, children }: ChoiceProps) {
  return (
    <Touchable accessibilityRole="radio" aria-checked={chosen} label={label} onPress={onPress} style={styles.choice}>
      <View style={[styles.ring, chosen && styles.chosen]}>{children}</View>
    </Touchable>
  );
}

const toolColour = '#006D8D';
const disc = 30;

const styles = StyleSheet.create({
  screen: { backgroundColor: colours.white },
  top: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.s, paddingBottom: space.s },
  bottom: { paddingTop: space.s },
  back: { marginRight: 'auto' },
  tool: {
    width: 75,
    height: touchSize,
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderWidth: 1,
    borderColor: toolColour,
    borderRadius: radius.s,
    backgroundColor: colours.white,
  },
  idle: { opacity: 0.6 },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colours.white },
  choices: { flexDirection: 'row', justifyContent: 'center' },
  lastRow: { flexDirection: 'row', justifyContent: 'space-evenly', alignItems: 'center' },
  choice: { width: touchSize + 4, height: touchSize, alignItems: 'center', justifyContent: 'center' },
  ring: { padding: 2, borderWidth: 2, borderColor: 'transparent', borderRadius: radius.round },
  chosen: { borderColor: colours.white },
  disc: { width: disc, height: disc, borderRadius: disc / 2, alignItems: 'center', justifyContent: 'center' },
  // The edge shows a white dot too.
  dot: { borderRadius: disc, borderWidth: 0.5, borderColor: colours.inkFaint },
  white: { backgroundColor: colours.white },
});
