import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colours, Icon, space, Touchable, touchSize } from '../kit';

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
      <Touchable label="Close" onPress={onClose} style={[styles.close, { top: top + space.s }]}>
        <Icon name="close" colour={colours.white} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  close: {
    position: 'absolute',
    left: space.m,
    width: touchSize,
    height: touchSize,
    borderRadius: touchSize / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
});
