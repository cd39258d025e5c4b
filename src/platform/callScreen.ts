import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { Platform } from 'react-native';
import RNCallKeep from 'react-native-callkeep';
import { systemGaveSound } from './callSound';

/** The phone's own screen for incoming calls. */

export interface CallEvent {
  /** The screen shows the call, the user took it, nobody did within a minute, or it is over, whoever ended it. */
  kind: 'displayed' | 'answered' | 'rang out' | 'ended';
  uuid: string;
}

const kinds: Record<string, CallEvent['kind']> = {
  RNCallKeepDidDisplayIncomingCall: 'displayed',
  RNCallKeepShowIncomingCallUi: 'displayed',
  RNCallKeepPerformAnswerCallAction: 'answered',
  RNCallKeepPerformEndCallAction: 'ended',
};

/** Whether iOS gives the phone's sound to the call, or takes it back. */
const sounds: Record<string, boolean> = {
  RNCallKeepDidActivateAudioSession: true,
  RNCallKeepDidDeactivateAudioSession: false,
};

/**
 * Android lets the app ring by itself (see modules/calls) when it manages its own calls. They stay
 * its own for good: Android throws at a setup that says otherwise.
 */
const options = {
  ios: { appName: 'lumo', imageName: 'lumo' },
  android: {
    selfManaged: true,
    alertTitle: 'Permissions required',
    alertDescription: 'This application needs to access your phone accounts',
    cancelButton: 'Cancel',
    okButton: 'ok',
    additionalPermissions: [],
    foregroundService: {
      channelId: 'com.lumo.owner',
      channelName: 'Foreground service for my app',
      notificationTitle: 'My app is running on background',
      // Android ends an app whose service shows none.
      notificationIcon: 'notification_icon',
    },
  },
};

/** Registers the app as one that takes calls: without that the system shows none and tells of none. Asks the user nothing. */
export async function prepareCallScreen(): Promise<void> {
  await RNCallKeep.setup(options);
  if (Platform.OS === 'android') RNCallKeep.setAvailable(true);
}

const isUuid = (id: string) => /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(id);

const madeFrom = (id: string) => bytesToHex(md5(utf8ToBytes(id))).replace(/(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');

/**
 * The id under which the phone's call screen knows a call. iOS knows UUIDs alone, and ends the app at any other
 * id: such a call gets a UUID that is made from its id. The call screen of a VoIP push does the same, see
 * plugins/withCalls.js.
 */
export function callId(id: string): string {
  if (Platform.OS !== 'ios') return id;
  return isUuid(id) ? id.toLowerCase() : madeFrom(id);
}

/** Android lets one call ring at a time. Those that it refused ring when that one is answered or over. */
const refused = new Map<string, string>();

function showRefused(): void {
  const calls = [...refused];
  refused.clear();
  for (const [uuid, caller] of calls) showIncomingCall(uuid, caller);
}

/** Follows the calls, those before the app's own code ran included. Android tells of them once the call screen is prepared. */
export function onCallEvent(listener: (event: CallEvent) => void): void {
  // What nobody takes for a minute is ended natively: in modules/calls on Android, in our patch of the package on iPhones.
  const tell = (kind: CallEvent['kind'], { callUUID, rangOut }: { callUUID: string; rangOut?: boolean }) => {
    listener({ kind: rangOut ? 'rang out' : kind, uuid: callUUID });
    if (kind !== 'displayed') showRefused();
  };
  RNCallKeep.addEventListener('didLoadWithEvents', (events) => {
    for (const { name, data } of events) {
      if (name in sounds) systemGaveSound(!!sounds[name]);
      const kind = kinds[name];
      if (kind && data && 'callUUID' in data && data.callUUID) tell(kind, { ...data, callUUID: data.callUUID });
    }
  });
  RNCallKeep.addEventListener('didDisplayIncomingCall', (data) => tell('displayed', data));
  if (Platform.OS === 'android') {
    // It asks the app to ring, and says no more.
    RNCallKeep.addEventListener('showIncomingCallUi', (data) => tell('displayed', data));
    RNCallKeep.addEventListener('createIncomingConnectionFailed', ({ callUUID, name }) => refused.set(callUUID, name));
  }
  RNCallKeep.addEventListener('answerCall', (data) => tell('answered', data));
  RNCallKeep.addEventListener('endCall', (data) => tell('ended', data));
  RNCallKeep.addEventListener('didActivateAudioSession', () => systemGaveSound(true));
  RNCallKeep.addEventListener('didDeactivateAudioSession', () => systemGaveSound(false));
}

export function showIncomingCall(uuid: string, caller: string): void {
  // Nothing in the app could take it back from hold.
  RNCallKeep.displayIncomingCall(callId(uuid), caller, caller, 'generic', false, { ios: { supportsHolding: false } });
}

export function endCall(uuid: string): void {
  refused.delete(callId(uuid));
  RNCallKeep.endCall(callId(uuid));
}

/** Brings the app in front of the call screen. */
export const bringToFront = (): void => RNCallKeep.backToForeground();
