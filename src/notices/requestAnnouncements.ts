import { Global } from '@/core/Global';
import type { ClientAnnouncementData, Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import { withProject } from './shownNotices';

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
  const data = outcome.data ?? (outcome.reply as { data?: ClientAnnouncementData }).data;
  return { ...outcome, data: data && project_id ? withProject(data, project_id) : data };
}
