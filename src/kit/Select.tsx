import { StyleSheet } from 'react-native';
import { AppText } from './AppText';
import { FieldFrame } from './FieldFrame';
import { Icon, type IconName } from './Icon';
import { Touchable } from './Touchable';
import { colours, radius, space, touchSize } from './theme';

interface Props {
  label?: string;
  required?: boolean;
  /** What is chosen, in words. */
  text?: string;
  /** Stands there while nothing is chosen. */
  placeholder: string;
  disabled?: boolean;
  /** At its end: an arrow for a list, or what else a press opens. */
  icon?: IconName;
  /** Shown under the field in red. */
  error?: string;
  /** Opens the list, usually with `pickFrom`. */
  onPress: () => void;
}

/** A field that is filled by choosing from a list. */
export function Select({ label, required, text, placeholder, disabled, icon = 'down', error, onPress }: Props) {
  return (
    <FieldFrame label={label} required={required} error={error}>
      <Touchable
        label={`${label ?? ''} ${text || placeholder}`.trim()}
        disabled={disabled}
        onPress={onPress}
        style={[styles.field, disabled && styles.disabled, !!error && styles.wrong]}
      >
        <AppText colour={text ? colours.ink : colours.inkHint} numberOfLines={2} style={styles.text}>
          {text || placeholder.trim()}
        </AppText>
        <Icon name={icon} size={20} colour={disabled ? colours.inkFaint : colours.inkSoft} />
      </Touchable>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  field: {
    minHeight: touchSize + 4,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderWidth: 1,
    borderColor: colours.edge,
    borderRadius: radius.m,
    backgroundColor: colours.white,
  },
  disabled: { backgroundColor: colours.locked, borderColor: colours.locked },
  wrong: { borderColor: colours.danger },
  text: { flex: 1 },
});
