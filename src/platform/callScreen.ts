import { Platform } from 'react-native';
import RNCallKeep from 'react-native-callkeep';

/** The phone's own screen for incoming calls. */

export interface CallEvent {
  /** The screen shows the call, the user took it, or it is over, whoever ended it. */
  kind: 'displayed' | 'answered' | 'ended';
  uuid: string;
}

const kinds: Record<string, CallEvent['kind']> = {
  RNCallKeepDidDisplayIncomingCall: 'displayed',
  RNCallKeepPerformAnswerCallAction: 'answered',
  RNCallKeepPerformEndCallAction: 'ended',
};

/** Registers the app as one that takes calls: without that the system shows none. Asks the user nothing. */
export async function prepareCallScreen(appName: string): Promise<void> {
  const options = {
    ios: { appName },
    android: { alertTitle: '', alertDescription: '', cancelButton: '', okButton: '', additionalPermissions: [] },
  };
  if (Platform.OS === 'ios') {
    await RNCallKeep.setup(options);
    return;
  }
  RNCallKeep.registerPhoneAccount(options);
  RNCallKeep.registerAndroidEvents();
  RNCallKeep.setAvailable(true);
}

/** Follows the calls, those before the app's own code ran included. */
export function onCallEvent(listener: (event: CallEvent) => void): void {
  const tell = (kind: CallEvent['kind']) => (data: { callUUID: string }) => listener({ kind, uuid: data.callUUID });
  RNCallKeep.addEventListener('didLoadWithEvents', (events) => {
    for (const { name, data } of events) {
      const kind = kinds[name];
      if (kind && data && 'callUUID' in data && data.callUUID) listener({ kind, uuid: data.callUUID });
    }
  });
  RNCallKeep.addEventListener('didDisplayIncomingCall', tell('displayed'));
  RNCallKeep.addEventListener('answerCall', tell('answered'));
  RNCallKeep.addEventListener('endCall', tell('ended'));
}

export function showIncomingCall(uuid: string, caller: string): void {
  RNCallKeep.displayIncomingCall(uuid, caller, caller, 'generic', false);
}

export function endCall(uuid: string): void {
  RNCallKeep.endCall(uuid);
}

/** Brings the app in front of the call screen. */
export const bringToFront = (): void => RNCallKeep.backToForeground();
