import React from 'react';
import { StyleSheet, Switch } from 'react-native';
import { AppText, brandColours, Card, colours } from '@/core/kit';

interface Props {
  on: boolean;
  onToggle: () => void;
}

/** Under the second brand homeowners are known by their identity number, everybody else by what they type. */
export function HomeownerSwitch({ on, onToggle }: Props) {
  return (
    <Card style={styles.band}>
      <AppText style={styles.question}>Are you a Cendana Homeowner?</AppText>
      <Switch
        accessibilityLabel="Are you a Cendana Homeowner?"
        value={on}
        onValueChange={onToggle}
        trackColor={{ true: brandColours().bar, false: colours.line }}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  band: { flexDirection: 'row', alignItems: 'center' },
  question: { flex: 1 },
});
