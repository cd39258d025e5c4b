import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space, touchSize } from './theme';

interface Props {
  /** circle: a consent or a switch; box: one of several that can be ticked; radio: one of several that exclude each other. */
  mark?: 'circle' | 'box' | 'radio';
  ticked: boolean;
  onPress: () => void;
  disabled?: boolean;
  /** Its text. Parts of it can be links, with an `onPress` of their own. */
  children: React.ReactNode;
}

/** A line with a mark that can be set: choices of a form, consent to terms. */
export function TickRow({ mark = 'circle', ticked, onPress, disabled, children }: Props) {
  const { accent } = brandColours();
  const colour = disabled ? colours.inkFaint : accent;
  return (
    <Touchable
      hasText
      accessibilityRole={mark === 'radio' ? 'radio' : 'checkbox'}
      aria-checked={ticked}
      disabled={disabled}
      onPress={onPress}
      style={styles.row}
    >
      <View
        style={[
          styles.mark,
          mark === 'box' && styles.box,
          ticked && { borderColor: colour },
          ticked && mark !== 'radio' && { backgroundColor: colour },
        ]}
      >
        {!ticked ? null : mark === 'radio' ? (
          <View style={[styles.dot, { backgroundColor: colour }]} />
        ) : (
          <Icon name="check" size={16} strokeWidth={3} colour={colours.white} />
        )}
      </View>
      <AppText style={styles.text}>{children}</AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: touchSize, paddingVertical: space.xs },
  mark: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colours.inkFaint,
    alignItems: 'center',
    justifyContent: 'center',
  },
  box: { borderRadius: 6 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  text: { flex: 1 },
});
