import React from 'react';
import { StyleSheet, View } from 'react-native';
import { DrawnPhoto } from './DrawnPhoto';
import { getLanguage } from '@/core/getLanguage';
import { dialogsHere } from '@/core/dialogs';
import { DrawingPad, resized, type Stroke } from './DrawingPad';
import type { Size } from '@/core/helpers/geometry';
import { colours, covering, radius } from './theme';

export interface Signature {
  /** A PNG among the app's own files: what the pad showed, and nothing else. */
  uri: string;
  /** The time of the last stroke. */
  signedAt: number;
}

interface State {
  strokes: Stroke[];
}

/** Pixels of the picture for each point of the pad. */
const sharpness = 2;

/** A white field to sign in. Whoever shows it asks for the signature once it is needed: `await pad.current?.read()`. */
export class SignaturePad extends React.Component<object, State> {
  state: State = { strokes: [] };
  private drawn = React.createRef<DrawnPhoto>();
  private size: Size = { width: 0, height: 0 };
  private signedAt = Date.now();

  get isEmpty(): boolean {
    return !this.state.strokes.length;
  }

  /** The signature as it stands there. Nothing while the field is empty, or when it couldn't be written, which is said. */
  async read(): Promise<Signature | undefined> {
    const { strokes } = this.state;
    if (!strokes.length || !this.drawn.current) return undefined;
    const { signedAt, size: pad } = this;
    const [width, height] = [Math.round(pad.width * sharpness), Math.round(pad.height * sharpness)];
    try {
      return { uri: await this.drawn.current.save({ width, height, strokes, pad }), signedAt };
    } catch (error) {
      console.warn('The signature was not written', error);
      dialogsHere().alertDialog(getLanguage('ALERT'), 'Unable to save signature. Please try again.', getLanguage('OK'));
      return undefined;
    }
  }

  private add = (stroke: Stroke) => {
    this.signedAt = Date.now();
    this.setState(({ strokes }) => ({ strokes: [...strokes, stroke] }));
  };

  /** A foldable may be opened or shut meanwhile. */
  private measure(size: Size) {
    const by = this.size.width ? size.width / this.size.width : 1;
    this.size = size;
    if (by !== 1) this.setState(({ strokes }) => ({ strokes: strokes.map((stroke) => resized(stroke, by)) }));
  }

  render() {
    return (
      <View style={styles.field} onLayout={({ nativeEvent: { layout } }) => this.measure(layout)}>
        <DrawnPhoto ref={this.drawn} />
        <DrawingPad
          label="Signature"
          hint="Sign here with your finger."
          strokes={this.state.strokes}
          colour="#000000"
          width={3}
          onStroke={this.add}
          style={[covering, styles.ground]}
        />
        <View pointerEvents="none" style={styles.line} />
      </View>
    );
  }
}

const styles = StyleSheet.create({
  field: {
    aspectRatio: 1.4,
    // In a low window it leaves room for the buttons.
    flexShrink: 1,
    borderWidth: 1,
    borderColor: colours.edge,
    borderRadius: radius.m,
    overflow: 'hidden',
    backgroundColor: colours.white,
  },
  ground: { backgroundColor: colours.white },
  /** To sign on; it is no part of the signature. */
  line: { position: 'absolute', left: '8%', right: '8%', top: '72%', height: 1, backgroundColor: colours.inkFaint },
});
