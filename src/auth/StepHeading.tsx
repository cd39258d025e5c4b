import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours, space } from '@/kit';

/** What a step asks for, above its fields. */
export function StepHeading({ title, text }: { title: string; text: string }) {
  return (
    <View style={styles.heading}>
      <AppText kind="heading">{title}</AppText>
      <AppText colour={colours.inkSoft}>{text}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({ heading: { gap: space.s } });
