import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Layer, LayerContent, type LayerContentProps, type LayerProps } from './Layer';
import { colours, radius, space } from './theme';

interface Props extends Pick<LayerProps, 'label' | 'alert' | 'onClose' | 'onBack'>, LayerContentProps {}

/** A card in the middle of a darkened screen. Draw it only while it is open. */
export function ModalCard({ scroll, style, children, ...layer }: Props) {
  return (
    <Layer place="centre" {...layer}>
      <View style={styles.card}>
        <LayerContent scroll={scroll} style={[styles.content, style]}>
          {children}
        </LayerContent>
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  card: { flexShrink: 1, backgroundColor: colours.card, borderRadius: radius.sheet, overflow: 'hidden' },
  content: { padding: space.xl, gap: space.l },
});
