import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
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
  RNCallKeep.setAvailable(true);
}

const isUuid = (id: string) => /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(id);

const madeFrom = (id: string) => bytesToHex(md5(utf8ToBytes(id))).replace(/(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');

/** The app's ids of calls, by those that the system has for them. */
const ids = new Map<string, string>();

/**
 * iOS knows calls by UUIDs alone, and ends the app at any other id: such a call gets a UUID that is made from
 * its id. The call screen of a VoIP push does the same, see plugins/withCalls.js.
 */
function systemId(id: string): string {
  if (Platform.OS !== 'ios') return id;
  const uuid = isUuid(id) ? id : madeFrom(id);
  ids.set(uuid.toLowerCase(), id);
  return uuid;
}

/** Follows the calls, those before the app's own code ran included. */
export function onCallEvent(listener: (event: CallEvent) => void): void {
  const tell = (kind: CallEvent['kind'], { callUUID }: { callUUID: string }) =>
    listener({ kind, uuid: ids.get(callUUID.toLowerCase()) ?? callUUID });
  RNCallKeep.addEventListener('didLoadWithEvents', (events) => {
    for (const { name, data } of events) {
      const kind = kinds[name];
      if (kind && data && 'callUUID' in data && data.callUUID) tell(kind, { callUUID: data.callUUID });
    }
  });
  RNCallKeep.addEventListener('didDisplayIncomingCall', (data) => tell('displayed', data));
  RNCallKeep.addEventListener('answerCall', (data) => tell('answered', data));
  RNCallKeep.addEventListener('endCall', (data) => tell('ended', data));
  // Android keeps the events to itself until it is asked for them.
  RNCallKeep.registerAndroidEvents();
}

export function showIncomingCall(uuid: string, caller: string): void {
  RNCallKeep.displayIncomingCall(systemId(uuid), caller, caller, 'generic', false);
}

export function endCall(uuid: string): void {
  RNCallKeep.endCall(systemId(uuid));
}

/** Brings the app in front of the call screen. */
export const bringToFront = (): void => RNCallKeep.backToForeground();
