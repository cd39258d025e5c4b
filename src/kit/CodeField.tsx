import React from 'react';
import { Platform, StyleSheet, TextInput, View, type KeyboardTypeOptions } from 'react-native';
import { plainDigits } from '@/core/helpers/text';
import { AppText } from './AppText';
import { brandColours, colours, covering, radius, space } from './theme';

interface Props {
  /** Number of boxes. */
  length: number;
  value: string;
  onChange: (code: string) => void;
  /** Enter was pressed. */
  onSubmit?: () => void;
  keyboard?: KeyboardTypeOptions;
  autoFocus?: boolean;
  ref?: React.Ref<TextInput>;
}

/** A one-time code in single-character boxes. One field behind them takes the typing, so that pasting and the phone's code suggestion work. */
export function CodeField({ length, value, onChange, onSubmit, keyboard, autoFocus, ref }: Props) {
  const [focused, setFocused] = React.useState(false);
  const { accent } = brandColours();
  return (
    <View style={styles.row}>
      {Array.from({ length }, (_, index) => {
        const next = focused && index === Math.min(value.length, length - 1);
        return (
          <View key={index} aria-hidden style={[styles.box, next && { borderColor: accent, borderWidth: 2 }]}>
            <AppText kind="title">{value[index] ?? ''}</AppText>
          </View>
        );
      })}
      <TextInput
        ref={ref}
        accessibilityLabel="One-time code"
        value={value}
        // Without `maxLength`, which would cut a pasted code before its blanks are gone.
        onChangeText={(text) => {
          const typed = plainDigits(text).replace(/\s/g, '');
          // Full boxes begin anew with whatever is typed or pasted next.
          const isAgain = value.length === length && typed.length > length;
          onChange((isAgain ? typed.slice(length) : typed).slice(0, length));
        }}
        onSubmitEditing={onSubmit}
        blurOnSubmit={Platform.OS !== 'web'}
        returnKeyType="go"
        keyboardType={keyboard}
        autoFocus={autoFocus}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        caretHidden
        allowFontScaling={false}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.input}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: space.s },
  box: {
    flex: 1,
    maxWidth: 56,
    height: 64,
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colours.edge,
    backgroundColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  input: {
    ...covering,
    // Its unseen text lies beside the boxes: a tap on any of them puts the cursor behind it.
    left: -80,
    opacity: 0.01,
    color: 'transparent',
    backgroundColor: 'transparent',
    fontSize: 16,
    borderWidth: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
