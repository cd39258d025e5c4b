import React from 'react';
import { Animated, KeyboardAvoidingView, Platform, Pressable, StyleSheet } from 'react-native';
import { onHardwareBack } from '@/platform/hardwareBack';
import { colours, covering } from './theme';

interface Props {
  /** Called by a tap beside the content and by the hardware back button; without it both do nothing. */
  onClose?: () => void;
  /** What the back button does where a tap beside the content must not lose what was entered. */
  onBack?: () => void;
  children: React.ReactNode;
  /** Where the content rests. */
  place: 'centre' | 'bottom';
}

/**
 * A darkened layer over the screen that holds a card or a sheet. It is drawn inside the screen, as
 * its last child, so that alerts stay above it on every platform.
 */
export class Layer extends React.Component<Props> {
  private shown = new Animated.Value(0);
  private release?: () => void;

  componentDidMount() {
    Animated.timing(this.shown, { toValue: 1, duration: 180, useNativeDriver: false }).start();
    this.release = onHardwareBack(() => {
      (this.props.onBack ?? this.props.onClose)?.();
      return true;
    });
  }

  componentWillUnmount() {
    this.release?.();
  }

  render() {
    const { place, onClose, children } = this.props;
    const slide = place === 'bottom' ? 320 : 24;
    return (
      <Animated.View style={[styles.layer, { opacity: this.shown }]}>
        <Pressable style={StyleSheet.absoluteFill} onPress={onClose} accessible={false} testID="layer-ground" />
        <KeyboardAvoidingView
          pointerEvents="box-none"
          behavior={Platform.OS === 'ios' ? 'padding' : undefined}
          style={[styles.room, place === 'bottom' ? styles.bottom : styles.centre]}
        >
          <Animated.View
            pointerEvents="box-none"
            style={[
              place === 'bottom' ? styles.sheet : styles.card,
              { transform: [{ translateY: this.shown.interpolate({ inputRange: [0, 1], outputRange: [slide, 0] }) }] },
            ]}
          >
            {children}
          </Animated.View>
        </KeyboardAvoidingView>
      </Animated.View>
    );
  }
}

const styles = StyleSheet.create({
  layer: { ...covering, backgroundColor: colours.shade, zIndex: 40 },
  room: { flex: 1 },
  centre: { justifyContent: 'center', alignItems: 'center', padding: 24 },
  bottom: { justifyContent: 'flex-end' },
  card: { width: '100%', maxWidth: 420, maxHeight: '100%' },
  sheet: { width: '100%', maxHeight: '92%' },
});
