import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, Button, Icon, space, Touchable, type IconName } from '@/kit';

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
      <View style={styles.texts}>
        {title ? <AppText bold>{title}</AppText> : null}
        {onPress && !button ? (
          <Touchable hasText accessibilityRole="link" onPress={onPress} style={styles.link}>
            <AppText colour={accent} style={styles.underlined}>
              {text}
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
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 48, paddingVertical: space.xs },
  texts: { flex: 1 },
  link: { justifyContent: 'center' },
  underlined: { textDecorationLine: 'underline' },
  button: { minHeight: 44, minWidth: 84, paddingHorizontal: space.s },
});
