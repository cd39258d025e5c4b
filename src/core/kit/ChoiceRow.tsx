import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Tick } from './Tick';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  text: string;
  chosen: boolean;
  onPress: () => void;
  /** Several rows can be chosen at the same time; otherwise they exclude each other. */
  several?: boolean;
  disabled?: boolean;
}

/** One of the choices that a form lists under a question. */
export function ChoiceRow({ text, chosen, onPress, several, disabled }: Props) {
  const colour = disabled ? colours.inkFaint : brandColours().accent;
  return (
    <Touchable
      hasText
      accessibilityRole={several ? 'checkbox' : 'radio'}
      aria-checked={chosen}
      disabled={disabled}
      onPress={onPress}
      style={styles.row}
    >
      {several ? (
        <Tick square ticked={chosen} colour={colour} />
      ) : (
        <View style={[styles.mark, chosen && { borderColor: colour }]}>
          {chosen ? <View style={[styles.dot, { backgroundColor: colour }]} /> : null}
        </View>
      )}
      <AppText style={styles.text}>{text}</AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.xs },
  mark: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colours.inkFaint,
    backgroundColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
  text: { flex: 1 },
});
