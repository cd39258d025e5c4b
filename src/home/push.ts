import { setLogEvent } from '@/core/phone/analytics';
import { Global } from '@/core/Global';
import { openRoute } from '@/core/navigation/openRoute';
import { sameId, type AppUpdateInfo, type ProjectEntry, type PushPayload, type UnitEntry } from '@/core/records';
import { readRecord, storeRecord } from '@/core/storage/store';
import { mustUpdate, offerUpdate } from '@/core/session/updates';
import { initialLink } from '@/platform/links';

/** What reaches the home from outside: a tapped push message, update versions and links. */

const unitMessages = [
  'new_issue',
  'new_info',
  'accept_issue',
  'reject_issue',
  'start_fix',
  'redo',
  'completed',
  'close_internal',
  'close_external',
  'appointment_reminder',
  'clearance_letter',
  'pending_owner_acceptance',
];

/**
 * The unit of the last tapped push message, once: the message stays stored for the screens that read
 * it, with a mark. A user with a single project gets nothing selected.
 */
export function checkNotification(projects: ProjectEntry[]): { project: ProjectEntry; unit: UnitEntry } | undefined {
  const message = readRecord<PushPayload>('PUSH_NOTIFICATION');
  if (!message || message.used || !unitMessages.includes(message.type ?? '') || projects.length < 2) return undefined;
  const project = projects.find(({ id }) => sameId(id, message.project_id));
  const unit = project?.unit?.find(({ id }) => sameId(id, message.plan_id));
  if (!project || !unit) return undefined;
  Global.INAPP_NOTIFICATION = false;
  storeRecord('PUSH_NOTIFICATION', { ...message, used: 'YES' } satisfies PushPayload);
  return { project, unit };
}

/** The forced or else the optional update prompt, when the reply's versions ask for one. The caller goes on behind it. */
export function runChecking(versions: Partial<AppUpdateInfo>): void {
  if (!mustUpdate(versions)) offerUpdate(versions);
}

/** The parameters behind the question mark of a link; nothing when there are none or they can't be read. */
export function getQueryParams(link: string): Record<string, string> | undefined {
  const query = link.split('?')[1];
  if (!query) return undefined;
  try {
    const pairs = query.split('&').map((part) => part.split('=').map(decodeURIComponent));
    return Object.fromEntries(pairs.filter(([name]) => name).map(([name = '', value = '']) => [name, value]));
  } catch {
    return undefined;
  }
}

/** A link to the user's own services; others are not for this screen. */
export function handleDeepLink(link: string): void {
  if (getQueryParams(link)?.page !== 'myservices') return;
  setLogEvent('My Services from deeplink');
  if (Global.LOGINDETECTED) openRoute('ProfileScreen', { page: 1 });
  else openRoute('LoginScreen');
}

let startLinkFollowed = false;

/** The link that started the app counts once, however often the home is opened. */
export async function followStartLink(): Promise<void> {
  if (startLinkFollowed) return;
  startLinkFollowed = true;
  const link = await initialLink();
  if (link) handleDeepLink(link);
}
