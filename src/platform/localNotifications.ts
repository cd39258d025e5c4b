import * as Notifications from 'expo-notifications';
import { Platform } from 'react-native';

/** The one notification that the phone itself gives: a daily reminder. Push messages come another way. */
export interface Reminder {
  title: string;
  message: string;
  /** The full hour of the phone's day at which it shows. */
  hour: number;
}

const identifier = 'reminder';

/** Shows the reminder every day from now on. It takes the place of one that was set before. */
export async function setReminder({ title, message, hour }: Reminder): Promise<void> {
  if (Platform.OS === 'android') {
    const importance = Notifications.AndroidImportance.DEFAULT;
    await Notifications.setNotificationChannelAsync(identifier, { name: title, importance, vibrationPattern: [0, 300] });
  }
  await Notifications.scheduleNotificationAsync({
    identifier,
    content: { title, body: message },
    trigger: { type: Notifications.SchedulableTriggerInputTypes.DAILY, hour, minute: 0, channelId: identifier },
  });
}

/** Takes the reminder away, also where it is showing, and the badge of the app's icon on iOS. */
export async function clearReminder(): Promise<void> {
  await Notifications.cancelScheduledNotificationAsync(identifier);
  await Notifications.dismissNotificationAsync(identifier);
  if (Platform.OS === 'ios') await Notifications.setBadgeCountAsync(0);
}

/** Tells when the user taps the reminder; a tap that started the app is told at once. */
export function onReminderTap(listener: () => void): () => void {
  const take = (tap: Notifications.NotificationResponse | null) => {
    if (tap?.notification.request.identifier !== identifier) return;
    Notifications.clearLastNotificationResponse();
    listener();
  };
  const subscription = Notifications.addNotificationResponseReceivedListener(take);
  take(Notifications.getLastNotificationResponse());
  return () => subscription.remove();
}
