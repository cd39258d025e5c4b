import { ActivityIndicator, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  title: string;
  onPress: () => void | Promise<void>;
  /** primary: the one thing to do here; muted: the same while it isn't due yet; secondary: beside it; danger: removes something; plain: a text link. */
  kind?: 'primary' | 'muted' | 'secondary' | 'danger' | 'plain';
  icon?: IconName;
  disabled?: boolean;
  /** Its work is under way: it turns a wheel and takes no further press. */
  busy?: boolean;
  /** Its room is narrow, such as beside another one: its text grows less with the phone's text size. */
  snug?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Button({ title, onPress, kind = 'primary', icon, disabled, busy, snug, style }: Props) {
  const { accent, accentSoft } = brandColours();
  const look = {
    primary: { ground: accent, ink: colours.white },
    muted: { ground: colours.line, ink: colours.ink },
    secondary: { ground: accentSoft, ink: accent },
    danger: { ground: colours.dangerText, ink: colours.white },
    plain: { ground: 'transparent', ink: accent },
  }[kind];
  const ink = disabled && kind !== 'muted' ? colours.inkHint : look.ink;
  const ground = disabled && kind !== 'plain' ? colours.line : look.ground;
  return (
    <Touchable
      hasText
      disabled={disabled}
      aria-busy={busy}
      onPress={() => void (busy || onPress())}
      style={[styles.button, { backgroundColor: ground }, kind === 'plain' && styles.plain, style]}
    >
      {busy ? <ActivityIndicator size="small" color={ink} /> : icon ? <Icon name={icon} size={18} colour={ink} /> : null}
      <AppText snug={snug || kind === 'plain'} bold colour={ink} centred>
        {title}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    borderRadius: radius.m,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
  },
  plain: { minHeight: 44, paddingHorizontal: space.s },
});
