import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colours, IconButton, space } from '..';

interface Props {
  ground: string;
  onClose: () => void;
  children: React.ReactNode;
}

/** A whole screen for pictures, with the way back in its upper corner. */
export function ViewerFrame({ ground, onClose, children }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.frame, { backgroundColor: ground }]}>
      {children}
      <IconButton
        icon="close"
        label="Close"
        onPress={onClose}
        colour={colours.white}
        ground="rgba(0, 0, 0, 0.45)"
        style={[styles.close, { top: top + space.s }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  close: { position: 'absolute', left: space.m },
});
