import { Global } from '@/core/Global';
import { leadTo } from '@/core/navigation/leadTo';
import { isOpen } from '@/core/navigation/openRoute';
import { clearReminder, setReminder } from '@/platform/localNotifications';
import { pendingRows } from './queue';
import { homelessRows } from './queuedInLists';
import type { UserProfile } from '@/core/records';
import { readRecord, removeData } from '@/core/storage/store';

/** The daily reminder that something still waits in the offline queue. */

const reminder = {
  title: 'Sync Reminder',
  message: 'Reminder: You have some pending items that need to be synchronized. Tap here to sync now.',
  hour: 10,
};

/** Reminds a signed-in user every day. */
export async function setReminderNotification(): Promise<void> {
  if (!readRecord<UserProfile>('PROFILE')?.token) return clearNotificationReminder();
  await setReminder(reminder).catch((error: unknown) => console.warn('No reminder could be set', error));
}

export async function clearNotificationReminder(): Promise<void> {
  removeData('LOCAL_REMINDER');
  await clearReminder().catch((error: unknown) => console.warn('The reminder could not be cleared', error));
}

/** When the app leaves the screen: reminds the user of what can be sent, or of nothing. */
export async function checkOfflineData_For_LocalNotification(): Promise<void> {
  const [rows, homeless] = await Promise.all([pendingRows().catch(() => []), homelessRows()]);
  await (rows.length > homeless.length ? setReminderNotification() : clearNotificationReminder());
}

/** The user tapped the daily reminder of what waits in the offline queue. Before the app has begun, the start leads there. */
export function openedReminder(): void {
  Global.LINK_TO_SYNC = true;
  void clearNotificationReminder();
  if (Global.TOKEN && isOpen('HomeScreen')) void leadTo('SyncScreen', undefined, 'HomeScreen');
}
