import React from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { Layer } from './Layer';
import { colours, radius, space } from './theme';

interface Props extends ViewProps, Pick<React.ComponentProps<typeof Layer>, 'onClose' | 'onBack'> {}

/** A card in the middle of a darkened screen. Draw it only while it is open. */
export function ModalCard({ onClose, onBack, style, ...rest }: Props) {
  return (
    <Layer place="centre" onClose={onClose} onBack={onBack}>
      <View style={[styles.card, style]} {...rest} />
    </Layer>
  );
}

const styles = StyleSheet.create({
  card: { flexShrink: 1, backgroundColor: colours.card, borderRadius: radius.sheet, padding: space.xl, gap: space.l },
});
