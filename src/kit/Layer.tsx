import React from 'react';
import {
  Animated,
  KeyboardAvoidingView,
  PanResponder,
  Platform,
  ScrollView,
  StyleSheet,
  View,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { hideKeyboard } from '@/core/phone/phone';
import { focusedPlace, outOfReach, returnFocus, takeFocus, type Place } from '@/platform/focus';
import { onHardwareBack } from '@/platform/hardwareBack';
import { Leaving } from '@/platform/Leaving';
import { EmptyState } from './EmptyState';
import { FaultBoundary } from './FaultBoundary';
import { ReaderStart } from './ReaderStart';
import { colours, covering, unmarked } from './theme';
import { TouchArea } from './Touchable';
import { hideToast } from './dialogs/Toast';

export interface LayerProps {
  /** What a screen reader says when it opens. */
  label: string;
  /** It asks something that has to be answered first. */
  alert?: boolean;
  /** Called by a tap beside the content, the hardware back button and Escape. Without it a tap only hides the keyboard. */
  onClose?: () => void;
  /** What back and Escape do where a tap beside the content must not lose what was entered. */
  onBack?: () => void;
  children: React.ReactNode;
  /** Where the content rests. */
  place: 'centre' | 'bottom';
}

/** Tells what lies under the layers that one has opened or closed, and where the focus was before. */
type Count = (by: 1 | -1, focused?: Place) => void;
const Opened = React.createContext<Count>(() => undefined);

/** Whether something else lies in front of the layers in here: they wait for it unseen, and leave focus and back button alone. */
export const CoveredLayer = React.createContext(false);

interface PresenceProps {
  start: React.RefObject<View | null>;
  /** Without it the back button is left to what lies behind. */
  onBack?: () => void;
}

/** While a layer can be seen, it has the focus and the back button, and what lies behind it is out of reach. */
export function Presence({ start, onBack }: PresenceProps) {
  const covered = React.useContext(CoveredLayer);
  const count = React.useContext(Opened);
  const [focused] = React.useState(focusedPlace);
  const back = React.useRef(onBack);
  React.useLayoutEffect(() => {
    back.current = onBack;
  });
  React.useLayoutEffect(() => {
    if (covered) return undefined;
    const release = onHardwareBack(() => {
      back.current?.();
      return !!back.current;
    }, true);
    count(1, focused);
    takeFocus(start.current as Place | null);
    return () => {
      release();
      count(-1);
    };
  }, [covered, count, focused, start]);
  return null;
}

/** What of a sheet follows the finger: it pulls the sheet down, and so closes it. */
export function Grip({ children }: { children: React.ReactNode }) {
  return <View {...React.useContext(Pull)}>{children}</View>;
}
const Pull = React.createContext<ViewProps>({});

/** So far, or so fast, a pull closes a sheet, in points and in points for each millisecond. */
const [far, fast] = [100, 0.5];

/**
 * A darkened layer over the screen that holds a card or a sheet. It is drawn inside the screen, as
 * its last child, so that alerts stay above it on every platform. It takes the focus and gives it back.
 */
export class Layer extends React.Component<LayerProps> {
  private shown = new Animated.Value(0);
  private start = React.createRef<View>();
  /** How far the finger has pulled it down. */
  private pulled = new Animated.Value(0);
  private pull = PanResponder.create({
    onMoveShouldSetPanResponder: (_event, { dx, dy }) => !!this.props.onClose && dy > 4 && dy > Math.abs(dx),
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove: (_event, { dy }) => this.pulled.setValue(Math.max(0, dy)),
    onPanResponderRelease: (_event, { dy, vy }) => {
      if (dy > far || vy > fast) this.props.onClose?.();
      // One that asks first may stay.
      setTimeout(this.rise, 50);
    },
    onPanResponderTerminate: () => this.rise(),
  });

  private rise = () =>
    Animated.timing(this.pulled, { toValue: 0, duration: 120, useNativeDriver: Platform.OS !== 'web' }).start();

  componentDidMount() {
    hideToast();
    // The phone moves it by itself, however busy the app is with what it holds.
    Animated.timing(this.shown, { toValue: 1, duration: 180, useNativeDriver: Platform.OS !== 'web' }).start();
  }

  private back = () => (this.props.onBack ?? this.props.onClose)?.();

  render() {
    const { label, alert, place, onClose, children } = this.props;
    const slide = place === 'bottom' ? 320 : 24;
    const inBrowser = Platform.OS === 'web';
    const content = <Pull.Provider value={this.pull.panHandlers}>{children}</Pull.Provider>;
    const rising = this.shown.interpolate({ inputRange: [0, 1], outputRange: [slide, 0] });
    return (
      <Leaving style={styles.layer}>
        <Animated.View style={[styles.shade, { opacity: this.shown }]}>
          <TouchArea style={StyleSheet.absoluteFill} onPress={onClose ?? hideKeyboard} testID="layer-ground" />
          <KeyboardAvoidingView pointerEvents="box-none" behavior="padding" style={[styles.room, styles[place]]}>
            <Animated.View
              pointerEvents="box-none"
              onAccessibilityEscape={this.back}
              {...(inBrowser && { ref: this.start, role: alert ? 'alertdialog' : 'dialog', 'aria-label': label, tabIndex: -1 })}
              style={[
                place === 'bottom' ? styles.sheet : styles.card,
                { transform: [{ translateY: Animated.add(rising, this.pulled) }] },
              ]}
            >
              <ReaderStart ref={this.start} label={label} />
              {place === 'centre' ? (
                content
              ) : (
                <Leaving sinks style={styles.whole}>
                  {content}
                </Leaving>
              )}
            </Animated.View>
          </KeyboardAvoidingView>
          {/* Last: the views have to be there. */}
          <Presence start={this.start} onBack={this.back} />
        </Animated.View>
      </Leaving>
    );
  }
}

export interface LayerContentProps {
  /** Content that is too long scrolls; a list scrolls by itself and sets this to false. */
  scroll?: boolean;
  style?: StyleProp<ViewStyle>;
  children: React.ReactNode;
}

const broken = () => <EmptyState icon="warning" text="This can't be shown." />;

/** What a card or a sheet holds, within the room that the screen leaves it. */
export function LayerContent({ scroll = true, style, children: content }: LayerContentProps) {
  const children = (
    <FaultBoundary name="sheet" instead={broken}>
      {content}
    </FaultBoundary>
  );
  if (!scroll) return <View style={[styles.content, style]}>{children}</View>;
  return (
    <ScrollView
      style={styles.content}
      contentContainerStyle={style}
      keyboardShouldPersistTaps="handled"
      alwaysBounceVertical={false}
    >
      {children}
    </ScrollView>
  );
}

interface UnderProps {
  layers: React.ReactNode;
  children: React.ReactNode;
}

/** Content with its layers. While one is open, neither a screen reader nor the keyboard finds what lies behind it. */
export class UnderLayers extends React.Component<UnderProps, { open: number }> {
  state = { open: 0 };
  private focused?: Place;

  private count: Count = (by, focused) => {
    if (by > 0 && !this.state.open) this.focused = focused;
    this.setState(({ open }) => ({ open: open + by }));
  };

  componentDidUpdate(_: UnderProps, { open }: { open: number }) {
    if (open && !this.state.open) returnFocus(this.focused);
  }

  render() {
    return (
      <>
        {/* Android would build everything in it anew, and close the keyboard, if this view came and went. */}
        <View collapsable={false} style={styles.under} {...outOfReach(this.state.open > 0)}>
          {this.props.children}
        </View>
        <Opened.Provider value={this.count}>{this.props.layers}</Opened.Provider>
      </>
    );
  }
}

const styles = StyleSheet.create({
  under: { flex: 1 },
  layer: { ...covering, zIndex: 40 },
  shade: { flex: 1, backgroundColor: colours.shade },
  whole: { flexShrink: 1 },
  room: { flex: 1 },
  centre: { justifyContent: 'center', alignItems: 'center', padding: 24 },
  bottom: { justifyContent: 'flex-end' },
  card: { width: '100%', maxWidth: 420, maxHeight: '100%', ...unmarked },
  sheet: { width: '100%', maxHeight: '92%', ...unmarked },
  content: { flexGrow: 0, flexShrink: 1 },
});
