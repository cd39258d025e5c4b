import { Global } from '@/core/Global';
import type { ClientAnnouncementData, Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { callServer, type Outcome, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { withProject } from './notices';
import type { RegistrationRecord } from './registrations';

/**
 * Asks for the developer's announcements and events, and for those of a project where one is named. They are
 * open to everybody.
 */
export async function requestAnnoucement(
  screen: Pick<Screen, 'call'>,
  project_id?: Id,
): Promise<Outcome<ClientAnnouncementData>> {
  const outcome = await screen.call<ClientAnnouncementData>({
    path: Global.CLIENT_ANNOUNCEMENT,
    lists: ['client_announcement', 'project_announcement'],
    token: false,
    os: 'IMEI',
    fields: { client_id: Global.CLIENT_ID, ...(project_id !== undefined && { project_id }) },
    rules: { offline: 'silent', userNotFound: 'alert' },
    report: { os: Global.IMEI },
  });
  if (!outcome.ok) return outcome;
  // Some servers spell the member so.
  const data = outcome.data ?? (outcome.reply as { data?: ClientAnnouncementData }).data ?? {};
  return { ...outcome, data: project_id ? withProject(data, project_id) : data };
}

/** What the server says to whoever registers for an event once more. */
export const registeredBefore = 'You have previously registered for this event!';

/**
 * Asks for the signed-in user's registration for an event, on whichever phone it was made: 'none' when there is none,
 * nothing when the server doesn't tell.
 */
export async function requestRegistration(
  screen: Pick<Screen, 'call'>,
  event_id: Id,
  how: Pick<ServerCall, 'overlay' | 'rules'> = {},
): Promise<RegistrationRecord | 'none' | undefined> {
  const outcome = await screen.call<{ message?: string; data?: RegistrationRecord }>({
    path: Global.CHECK_EVENT,
    fields: { event_id },
    os: false,
    information: false,
    // The server spells it so. It only means that there is no registration.
    refusalText: (message) => (message === 'Partcipant is not found.' ? '' : message),
    report: { os: Global.IMEI },
    ...how,
    rules: { userNotFound: 'alert', ...how.rules },
  });
  if (!outcome.ok) return outcome.why === 'refused' ? 'none' : undefined;
  const { message, data } = outcome.data ?? {};
  return (message === registeredBefore && data) || 'none';
}

/** Asks for the construction progress of a project. */
export const requestProgress = <T>(
  screen: Pick<Screen, 'call'>,
  path: string,
  fields: { project_id: Id; album_id?: Id },
  list: string,
) =>
  screen.call<T>({
    path,
    fields,
    lists: [list],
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
