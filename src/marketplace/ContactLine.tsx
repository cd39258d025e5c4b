import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, breakable, Button, Icon, space, Touchable, type IconName } from '@/kit';
import { textScale } from '@/kit/theme';

interface Props {
  icon: IconName;
  /** In bold over the text. */
  title?: string;
  text?: string;
  /** Leads there. Without a button the text itself does. */
  onPress?: () => void;
  /** Its title, such as "Call". */
  button?: string;
}

/** One way to somebody or somewhere. */
export function ContactLine({ icon, title, text, button, onPress }: Props) {
  const { accent } = brandColours();
  return (
    <View style={styles.line}>
      <Icon name={icon} size={20} colour={accent} />
      {/* Beside a large text the button finds no room: it goes below. */}
      <View style={[styles.texts, { flexBasis: 150 * textScale() }]}>
        {title ? <AppText bold>{title}</AppText> : null}
        {onPress && !button ? (
          <Touchable hasText accessibilityRole="link" onPress={onPress} style={styles.link}>
            <AppText colour={accent} style={styles.underlined}>
              {breakable(text)}
            </AppText>
          </Touchable>
        ) : (
          <AppText selectable>{text}</AppText>
        )}
      </View>
      {button && onPress ? <Button kind="secondary" title={button} onPress={onPress} style={styles.button} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    // What may wrap lies at the top otherwise.
    alignContent: 'center',
    gap: space.m,
    minHeight: 48,
    paddingVertical: space.xs,
  },
  texts: { flexGrow: 1, flexShrink: 1 },
  link: { justifyContent: 'center' },
  underlined: { textDecorationLine: 'underline' },
  button: { minHeight: 44, minWidth: 84, paddingHorizontal: space.s, marginLeft: 'auto' },
});
