import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space } from './theme';

interface Choice {
  text: string;
  chosen: boolean;
  /** It shows, but can't be chosen. */
  disabled?: boolean;
  onPress: () => void;
}

interface Props {
  choices: Choice[];
  /** Several can be chosen at the same time; otherwise they exclude each other. */
  several?: boolean;
}

/** Short choices, two to a row: the times of a day, the courts of a house. */
export function ChoiceGrid({ choices, several }: Props) {
  const { accent, accentSoft } = brandColours();
  // All are of one size, in which the longest stays in one line.
  const kind = choices.some(({ text }) => text.length > 12) ? 'label' : 'heading';
  return (
    <View style={styles.grid}>
      {choices.map(({ text, chosen, disabled, onPress }, index) => (
        <View key={index} style={styles.half}>
          <Touchable
            hasText
            accessibilityRole={several ? 'checkbox' : 'radio'}
            aria-checked={chosen}
            disabled={disabled}
            onPress={onPress}
            style={[styles.choice, disabled && styles.disabled, chosen && { backgroundColor: accentSoft, borderColor: accent }]}
          >
            <AppText kind={kind} bold centred colour={chosen ? accent : disabled ? colours.inkHint : colours.ink}>
              {text}
            </AppText>
          </Touchable>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // The places bring the room between them along.
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -space.s / 2 },
  half: { width: '50%', padding: space.s / 2 },
  choice: {
    flexGrow: 1,
    minHeight: 56,
    paddingHorizontal: space.xs,
    paddingVertical: space.s,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: colours.edge,
    borderRadius: radius.m,
    backgroundColor: colours.card,
  },
  disabled: { backgroundColor: colours.line },
});
