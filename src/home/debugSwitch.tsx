import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { eventEmitter } from '@/core/eventEmitter';
import { Global } from '@/core/Global';
import { AppText, Button, ButtonRow, colours, Field, ModalCard, TouchArea } from '@/kit';
import { clearDatabase } from '@/core/server/requestLog';
import { settings } from '@/core/settings';
import type { Home } from './homeState';

/**
 * The hidden switch of debug mode, in which the app keeps a log of its requests. It asks for an access
 * code of the build; a build without one has no switch.
 */

/** The invisible touch area over the logo, at the left end of the top bar: a hold of four and a half seconds opens the switch. */
export function DebugHold({ home }: { home: Home }) {
  const { top } = useSafeAreaInsets();
  if (!settings.debugAccessCode) return null;
  return (
    <TouchArea
      testID="debug-hold"
      delayLongPress={4500}
      onLongPress={() => home.setState({ blnPasswordEnv: true })}
      style={[styles.hold, { top }]}
    />
  );
}

/** The access-code panel and the confirmation, each while it is open. */
export function DebugPanels({ home }: { home: Home }) {
  if (home.state.blnPasswordEnv) return <AccessCode home={home} />;
  if (home.state.blnChangeEnv) return <Confirmation home={home} />;
  return null;
}

function AccessCode({ home }: { home: Home }) {
  const { strChangeServer } = home.state;
  const insert = () => {
    if (settings.debugAccessCode && strChangeServer === settings.debugAccessCode)
      home.setState({ blnPasswordEnv: false, strChangeServer: '', blnChangeEnv: true });
  };
  return (
    <ModalCard label="Debug mode" onClose={() => home.setState({ blnPasswordEnv: false })}>
      <Field
        label="Enter Password"
        secureTextEntry
        autoCapitalize="none"
        autoCorrect={false}
        value={strChangeServer}
        onChangeText={(text) => home.setState({ strChangeServer: text })}
        onEnter={insert}
      />
      <Button title="Insert" onPress={insert} />
    </ModalCard>
  );
}

function Confirmation({ home }: { home: Home }) {
  const close = () => home.setState({ blnChangeEnv: false });
  const state = (on: boolean) => (
    <AppText bold colour={colours.danger}>
      {on ? 'ON' : 'OFF'}
    </AppText>
  );
  return (
    <ModalCard label="Debug mode" onClose={close}>
      <AppText bold centred>
        Debug mode {state(Global.BLN_DEBUG)}
      </AppText>
      <AppText bold centred>
        Did you want to turn Debug mode {state(!Global.BLN_DEBUG)} ?
      </AppText>
      <ButtonRow>
        <Button
          title="Yes"
          onPress={() => {
            close();
            toggleDebugMode(home);
          }}
        />
        <Button title="Cancel" kind="secondary" onPress={close} />
      </ButtonRow>
    </ModalCard>
  );
}

/** Debug mode lasts until the app is closed. The log ends with it. */
function toggleDebugMode(home: Home): void {
  if (Global.BLN_DEBUG) void clearDatabase();
  Global.BLN_DEBUG = !Global.BLN_DEBUG;
  eventEmitter.emit('toggleDebugModal');
  home.open('SplashScreen');
}

const styles = StyleSheet.create({
  hold: { position: 'absolute', left: 12, width: 70, height: 44, zIndex: 5 },
});
