import {
  AuthorizationStatus,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  requestPermission,
  setBackgroundMessageHandler,
  type RemoteMessage,
} from '@react-native-firebase/messaging';

/** A push message: its data, and what the system shows of it. */
export interface PushMessage {
  /** Every value is a text. */
  data: Record<string, string | undefined>;
  title: string;
  body: string;
}

const read = ({ data, notification }: RemoteMessage): PushMessage => ({
  data: (data ?? {}) as PushMessage['data'],
  title: notification?.title ?? '',
  body: notification?.body ?? '',
});

/** Asks whether notifications may be shown; the system asks the user the first time. */
export async function askForNotifications(): Promise<boolean> {
  const answer = await requestPermission(getMessaging());
  return answer === AuthorizationStatus.AUTHORIZED || answer === AuthorizationStatus.PROVISIONAL;
}

/** The token under which the push service reaches this phone. */
export const readPushToken = (): Promise<string> => getToken(getMessaging());

/** Messages that arrive while the app is in front. */
export const onForegroundMessage = (listener: (message: PushMessage) => void): (() => void) =>
  onMessage(getMessaging(), (message) => listener(read(message)));

/** The notification that was told as tapped last. The package keeps it all the same, and gives it out as the initial one. */
let lastTap: string | undefined;

/** Notifications that the user taps while the app runs in the background. */
export const onOpenedMessage = (listener: (message: PushMessage) => void): (() => void) =>
  onNotificationOpenedApp(getMessaging(), (message) => {
    lastTap = message.messageId;
    listener(read(message));
  });

/** The notification whose tap started the app, or came before anybody listened for taps; given once. */
export async function initialMessage(): Promise<PushMessage | undefined> {
  const message = await getInitialNotification(getMessaging());
  return message && (!message.messageId || message.messageId !== lastTap) ? read(message) : undefined;
}

/**
 * Takes the messages that arrive while the app isn't in front, even while none of it runs. There is
 * one such handler; a later one takes its place. The system lets the app run until it is done.
 */
export function handleBackgroundMessages(handler: (message: PushMessage) => Promise<void>): void {
  setBackgroundMessageHandler(getMessaging(), (message) => handler(read(message)));
}
