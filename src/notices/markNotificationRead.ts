import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import { callServer } from '@/core/server/call';
import { policies } from '@/core/server/policies';

/** Marks the notification of an issue as read. */
export const viewNotification = (issue_id: Id): void => markRead(Global.VIEW_NOTIFICATION, { issue_id });

/** Marks any other notification as read. */
export const viewNotificationID = (notification_id: Id): void => markRead(Global.VIEW_NOTIFICATION_OTHER, { notification_id });

function markRead(path: string, fields: Record<string, Id>): void {
  if (Global.TOKEN) void callServer({ path, fields, policy: policies.background });
}
