import { Platform } from 'react-native';
import VoipPush, { type EventsPayload } from 'react-native-voip-push-notification';

/** A call as iOS delivers it, on a push channel of its own. */
export interface VoipCall {
  uuid?: string;
  callerName?: string;
  session_id?: string;
  /** The unit and the project of the call. */
  id?: string;
  property_id?: string;
  /** "intercom" for intercom calls. */
  protocol?: string;
}

interface Listener {
  token: (token: string) => void;
  call: (call: VoipCall) => void;
}

/** Follows the channel, what it delivered before the app's own code ran included. Other systems have none. */
export function onVoip({ token, call }: Listener): void {
  if (Platform.OS !== 'ios') return;
  VoipPush.addEventListener('didLoadWithEvents', (events: EventsPayload['didLoadWithEvents']) => {
    for (const { name, data } of events ?? []) {
      if (name === VoipPush.RNVoipPushRemoteNotificationsRegisteredEvent) token(data as string);
      else if (name === VoipPush.RNVoipPushRemoteNotificationReceivedEvent) call(data as VoipCall);
    }
  });
  VoipPush.addEventListener('register', token);
  VoipPush.addEventListener('notification', call);
}

/** Asks the channel for its token. */
export function registerVoip(): void {
  if (Platform.OS === 'ios') VoipPush.registerVoipToken();
}

/** Tells the system that the call was taken note of. */
export function completeVoipCall(uuid: string): void {
  VoipPush.onVoipNotificationCompleted(uuid);
}
