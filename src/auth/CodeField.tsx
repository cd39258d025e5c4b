import React from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { AppText, brandColours, colours, covering, radius, space } from '@/core/kit';

interface Props {
  /** Number of boxes. */
  length: number;
  value: string;
  onChange: (code: string) => void;
}

/** A one-time code in single-character boxes. One field behind them takes the typing, so that pasting and the phone's code suggestion work. */
export function CodeField({ length, value, onChange }: Props) {
  const [focused, setFocused] = React.useState(false);
  const { accent } = brandColours();
  return (
    <View style={styles.row}>
      {Array.from({ length }, (_, index) => {
        const next = focused && index === Math.min(value.length, length - 1);
        return (
          <View key={index} style={[styles.box, next && { borderColor: accent, borderWidth: 2 }]}>
            <AppText kind="title">{value[index] ?? ''}</AppText>
          </View>
        );
      })}
      <TextInput
        accessibilityLabel="One-time code"
        value={value}
        onChangeText={(text) => onChange(text.replace(/\s/g, '').slice(0, length))}
        maxLength={length}
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        caretHidden
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.input}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: space.m },
  box: {
    width: 56,
    height: 64,
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colours.line,
    backgroundColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  input: { ...covering, opacity: 0.01, color: 'transparent', fontSize: 16, borderWidth: 0, outlineWidth: 0 },
});
