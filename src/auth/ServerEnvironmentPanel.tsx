import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, Button, ModalCard, space } from '@/kit';

interface Props {
  byPass: boolean;
  live: boolean;
  onChangeByPass: () => void;
  onChangeServer: () => void;
  onClose: () => void;
}

/** The testers' panel of the sign-in screen: codes obtained otherwise, and the choice of server. */
export function ServerEnvironmentPanel({ byPass, live, onChangeByPass, onChangeServer, onClose }: Props) {
  return (
    <ModalCard label="Server environment" onClose={onClose}>
      <Line text="Login with pregenerated OTP is" value={byPass ? 'ON' : 'OFF'} onChange={onChangeByPass} />
      <Line text="Change Environment, current is" value={live ? 'LIVE' : 'DEV'} onChange={onChangeServer} />
      <Button title="OK" onPress={onClose} />
    </ModalCard>
  );
}

function Line({ text, value, onChange }: { text: string; value: string; onChange: () => void }) {
  return (
    <View style={styles.line}>
      <AppText style={styles.text}>
        {text} <AppText bold>{value}</AppText>
      </AppText>
      <Button kind="secondary" title="Change" onPress={onChange} />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  text: { flex: 1 },
});
