import React from 'react';
import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { asText, plainDigits } from '@/core/helpers/text';
import { notePress } from '@/platform/focus';
import { FieldFrame } from './FieldFrame';
import { brandColours, colours, radius, space, textScale, type } from './theme';

const kinds = {
  // Phones would correct names to words.
  name: { keyboardType: 'default', autoComplete: 'name', autoCapitalize: 'words', autoCorrect: false },
  email: { keyboardType: 'email-address', autoCapitalize: 'none', autoComplete: 'email' },
  phone: { keyboardType: 'phone-pad', autoComplete: 'tel' },
} satisfies Record<string, TextInputProps>;

export type FieldKind = keyof typeof kinds;

interface Props extends TextInputProps {
  label?: string;
  /** What is typed: it brings its keyboard, and the phone offers the user's own, unless `autoComplete` is off. */
  kind?: FieldKind;
  /** Shown under the field in red. */
  error?: string;
  required?: boolean;
  /** For the only field of a page or card: Enter does what its button does. */
  onEnter?: () => unknown;
}

/** A text field with its label above it. */
export function Field({ label, kind, error, required, onEnter, style, value, multiline, editable = true, ...rest }: Props) {
  const [focused, setFocused] = React.useState(false);
  const ofNumbers = /pad|numeric/.test(rest.keyboardType ?? (kind && kinds[kind].keyboardType) ?? '');
  const line = error ? colours.danger : focused ? brandColours().accent : colours.edge;
  return (
    <FieldFrame label={label} required={required} error={error}>
      <TextInput
        accessibilityLabel={label ?? rest.placeholder}
        allowFontScaling={false}
        placeholderTextColor={colours.inkHint}
        multiline={multiline}
        // It grows with its text. One that scrolls by itself iPhones don't bring into view.
        scrollEnabled={!multiline}
        editable={editable}
        {...(kind && kinds[kind])}
        {...(onEnter && {
          returnKeyType: 'go',
          onSubmitEditing: () => void onEnter(),
          // A browser has no keyboard to put away: whoever has to correct the entry types on.
          blurOnSubmit: !!multiline || Platform.OS !== 'web',
        })}
        {...rest}
        // Servers send digits as a number, too, and phones would leave the field empty.
        value={value === undefined ? undefined : asText(value)}
        onChangeText={(text) => rest.onChangeText?.(ofNumbers ? plainDigits(text) : text)}
        onFocus={(e) => {
          // After an alert, whoever has pressed Enter is here again.
          notePress(e);
          setFocused(true);
          rest.onFocus?.(e);
        }}
        onBlur={(e) => {
          setFocused(false);
          rest.onBlur?.(e);
        }}
        style={[
          styles.input,
          { borderColor: line, fontSize: type.body.fontSize * textScale() },
          multiline && styles.multiline,
          !editable && { backgroundColor: colours.locked, borderColor: colours.locked, color: colours.inkSoft },
          style,
        ]}
      />
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  input: {
    ...type.body,
    // A line height would cut descenders in one-line fields on Android.
    lineHeight: undefined,
    minHeight: 48,
    borderWidth: 1,
    borderRadius: radius.m,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    color: colours.ink,
    backgroundColor: colours.white,
    // The browser's own mark of focus, which ignores the width in its own style.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  multiline: {
    minHeight: 104,
    paddingTop: space.m,
    textAlignVertical: 'top',
    // It grows with its text, as it does on phones.
    ...(Platform.OS === 'web' && ({ fieldSizing: 'content' } as object)),
  },
});
