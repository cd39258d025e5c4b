import React from 'react';
import { Text, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { colours, type } from './theme';

interface Props extends TextProps {
  kind?: keyof typeof type;
  colour?: string;
  bold?: boolean;
  centred?: boolean;
  style?: StyleProp<TextStyle>;
}

/** Every text of the app. It keeps its size whatever font size the phone is set to. */
export function AppText({ kind = 'body', colour = colours.ink, bold, centred, style, ...rest }: Props) {
  return (
    <Text
      allowFontScaling={false}
      style={[type[kind], { color: colour }, bold && { fontWeight: '700' }, centred && { textAlign: 'center' }, style]}
      {...rest}
    />
  );
}
