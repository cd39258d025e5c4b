import { StyleSheet } from 'react-native';
import { AppText } from './AppText';
import { Columns } from './Columns';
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
    <Columns count={2}>
      {choices.map(({ text, chosen, disabled, onPress }, index) => (
        <Touchable
          key={index}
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
      ))}
    </Columns>
  );
}

const styles = StyleSheet.create({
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
