import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from './Icon';
import { brandColours, colours, radius } from './theme';

interface Props {
  ticked: boolean;
  /** It stands among others of which several can be ticked. */
  square?: boolean;
  colour?: string;
}

/** The mark of what can be ticked. What is pressed lies around it and tells a screen reader. */
export function Tick({ ticked, square, colour = brandColours().accent }: Props) {
  return (
    <View style={[styles.box, square && styles.square, ticked && { backgroundColor: colour, borderColor: colour }]}>
      {ticked ? <Icon name="check" size={15} strokeWidth={3} colour={colours.white} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colours.inkFaint,
    backgroundColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  square: { borderRadius: 6 },
});
