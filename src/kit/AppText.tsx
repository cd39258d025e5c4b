import React from 'react';
import { StyleSheet, Text, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { pressBy } from '@/platform/focus';
import { colours, textScale, type } from './theme';

interface Props extends TextProps {
  kind?: keyof typeof type;
  colour?: string;
  bold?: boolean;
  centred?: boolean;
  /** Its room is fixed, such as in a header: it grows less with the phone's text size. */
  snug?: boolean;
  style?: StyleProp<TextStyle>;
  ref?: React.Ref<React.ComponentRef<typeof Text>>;
}

/** Headings are large already: more, and their words would break on a small phone. */
const largestHeading = 1.3;

/** Every text of the app. It grows with the text size that the phone is set to. */
export function AppText({ kind = 'body', colour = colours.ink, bold, centred, snug, style, ...rest }: Props) {
  const look = [
    type[kind],
    { color: colour },
    bold && { fontWeight: '700' as const },
    centred && { textAlign: 'center' as const },
    style,
  ];
  const scale = Math.min(textScale(snug), kind === 'title' || kind === 'heading' ? largestHeading : Infinity);
  return (
    <Text
      // The phone's own scaling knows no limit for the height of lines.
      allowFontScaling={false}
      {...(centred && evenLines)}
      style={scale === 1 ? look : enlarged(look, scale)}
      // A link in the text.
      {...(rest.onPress && pressBy('Enter', ' '))}
      {...rest}
    />
  );
}

/** No single word is left for the last line. */
const evenLines = { textBreakStrategy: 'balanced', lineBreakStrategyIOS: 'push-out' } as const;

/** A look in the text size that the phone is set to. */
export function enlarged(look: StyleProp<TextStyle>, scale = textScale()): TextStyle {
  const { fontSize, lineHeight, ...others } = StyleSheet.flatten(look) ?? {};
  return { ...others, ...(fontSize && { fontSize: fontSize * scale }), ...(lineHeight && { lineHeight: lineHeight * scale }) };
}
