import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours, Field, space } from '@/core/kit';

interface Props {
  value: string;
  onChange: (value: string) => void;
  multiline?: boolean;
}

/** Asks for the number by which the developer knows an owner. */
export function IdentityNumberStep({ value, onChange, multiline }: Props) {
  return (
    <View style={styles.step}>
      <AppText kind="heading">Enter NRIC / Passport / Company Registration Number</AppText>
      <AppText colour={colours.inkSoft}>Please enter required details to continue.</AppText>
      <Field
        placeholder="e.g. 900101145678"
        value={value}
        onChangeText={onChange}
        multiline={multiline}
        autoCapitalize="characters"
        autoCorrect={false}
        style={multiline && styles.low}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  step: { gap: space.s },
  low: { minHeight: 52 },
});
