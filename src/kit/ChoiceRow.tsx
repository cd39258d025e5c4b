import { StyleSheet } from 'react-native';
import { AppText } from './AppText';
import { Tick } from './Tick';
import { Touchable } from './Touchable';
import { colours, space } from './theme';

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
  return (
    <Touchable
      hasText
      accessibilityRole={several ? 'checkbox' : 'radio'}
      aria-checked={chosen}
      disabled={disabled}
      onPress={onPress}
      style={styles.row}
    >
      <Tick among={several ? 'squares' : 'dots'} ticked={chosen} colour={disabled ? colours.inkFaint : undefined} />
      <AppText style={styles.text}>{text}</AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.xs },
  text: { flex: 1 },
});
