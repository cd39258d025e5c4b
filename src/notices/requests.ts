import { Global } from '@/core/Global';
import type { ClientAnnouncementData, Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { callServer } from '@/core/server/call';
import { policies } from '@/core/server/policies';

/**
 * Asks for the developer's announcements and events, and for those of a project where one is named. They are
 * open to everybody. Nothing comes back when there is no connection or the request failed; the user has been
 * told of a failure.
 */
export async function requestAnnoucement(
  screen: Pick<Screen, 'call'>,
  project_id?: Id,
): Promise<ClientAnnouncementData | undefined> {
  const outcome = await screen.call<ClientAnnouncementData>({
    path: Global.CLIENT_ANNOUNCEMENT,
    token: false,
    os: 'IMEI',
    fields: { client_id: Global.CLIENT_ID, ...(project_id !== undefined && { project_id }) },
    rules: { offline: 'silent', userNotFound: 'alert' },
    report: { os: Global.IMEI },
  });
  if (!outcome.ok) return undefined;
  // Some servers spell the member so.
  return outcome.data ?? (outcome.reply as { data?: ClientAnnouncementData }).data ?? {};
}

/** Asks for the construction progress of the chosen project. */
export const requestProgress = <T>(screen: Pick<Screen, 'call'>, path: string, fields?: { album_id: Id }) =>
  screen.call<T>({
    path,
    fields: { project_id: Global.PROJECT_ID, ...fields },
    os: false,
    information: false,
    rules: { userNotFound: 'alert', versions: 'never' },
    report: { os: Global.IMEI },
  });

/** Marks the notification of an issue as read. */
export const viewNotification = (issue_id: Id): void => markRead(Global.VIEW_NOTIFICATION, { issue_id });

/** Marks any other notification as read. */
export const viewNotificationID = (notification_id: Id): void => markRead(Global.VIEW_NOTIFICATION_OTHER, { notification_id });

function markRead(path: string, fields: Record<string, Id>): void {
  if (Global.TOKEN) void callServer({ path, fields, policy: policies.background });
}
