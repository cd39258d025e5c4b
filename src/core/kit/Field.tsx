import React from 'react';
import { Platform, StyleSheet, TextInput, View, type TextInputProps } from 'react-native';
import { AppText } from './AppText';
import { FieldLabel } from './FieldLabel';
import { brandColours, colours, radius, space, type } from './theme';

interface Props extends TextInputProps {
  label?: string;
  /** Shown under the field in red. */
  error?: string;
  required?: boolean;
}

/** A text field with its label above it. */
export function Field({ label, error, required, style, multiline, editable = true, ...rest }: Props) {
  const [focused, setFocused] = React.useState(false);
  const line = error ? colours.danger : focused ? brandColours().accent : colours.line;
  return (
    <View style={styles.box}>
      {label ? <FieldLabel text={label} required={required} /> : null}
      <TextInput
        accessibilityLabel={label ?? rest.placeholder}
        allowFontScaling={false}
        placeholderTextColor={colours.inkFaint}
        multiline={multiline}
        editable={editable}
        {...rest}
        onFocus={(e) => {
          setFocused(true);
          rest.onFocus?.(e);
        }}
        onBlur={(e) => {
          setFocused(false);
          rest.onBlur?.(e);
        }}
        style={[
          styles.input,
          { borderColor: line },
          multiline && styles.multiline,
          !editable && { backgroundColor: colours.ground, color: colours.inkSoft },
          style,
        ]}
      />
      {error ? (
        <AppText kind="small" colour={colours.dangerText}>
          {error}
        </AppText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { gap: 6 },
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
