import React from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colours, IconButton, Page, space } from '..';

interface Props {
  ground: string;
  onClose: () => void;
  children: React.ReactNode;
}

/** A whole screen for pictures, with the way back in its upper corner. */
export function ViewerFrame({ ground, onClose, children }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <Page bare title="Picture" style={{ backgroundColor: ground }}>
      {children}
      <IconButton
        icon="close"
        label="Close"
        onPress={onClose}
        colour={colours.white}
        ground="rgba(0, 0, 0, 0.45)"
        style={[styles.close, { top: top + space.s }]}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  close: { position: 'absolute', left: space.m },
});
