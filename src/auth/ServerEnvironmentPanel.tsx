import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { chooseServer } from '@/core/server/serverBase';
import { storeData } from '@/core/storage/store';
import { AppText, Button, ModalCard, space } from '@/kit';

interface Props {
  byPass: boolean;
  onChangeByPass: () => void;
  onServerChanged: () => void;
  onClose: () => void;
}

/** The testers' panel of the sign-in screen: codes obtained otherwise, and the choice of server. */
export function ServerEnvironmentPanel({ byPass, onChangeByPass, onServerChanged, onClose }: Props) {
  const [blnStatus, setStatus] = React.useState(Global.STATUS);
  const handleChangeEnvirement = () => {
    chooseServer(!Global.STATUS);
    storeData('GLOBALLINK', Global.STATUS ? 'LIVE' : 'DEV');
    setStatus(Global.STATUS);
    onServerChanged();
  };
  return (
    <ModalCard label="Server environment" onClose={onClose}>
      <Line text="Login with pregenerated OTP is" value={byPass ? 'ON' : 'OFF'} onChange={onChangeByPass} />
      <Line text="Change Environment, current is" value={blnStatus ? 'LIVE' : 'DEV'} onChange={handleChangeEnvirement} />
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
