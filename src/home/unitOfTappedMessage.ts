import { Global } from '@/core/Global';
import { emergencies, isOpen } from '@/core/navigation/openRoute';
import { subjects } from '@/core/pushTypes';
import { asList, sameId, type ProjectEntry, type PushPayload, type UnitEntry } from '@/core/records';
import { readRecord, storeRecord } from '@/core/storage/store';

/**
 * The unit of the last tapped push message, once: the message stays stored for the screens that read
 * it, with a mark. A user with a single project gets nothing selected, and nobody's unit changes during an alarm, which
 * names it.
 */
export function checkNotification(projects: ProjectEntry[]): { project: ProjectEntry; unit: UnitEntry } | undefined {
  const message = readRecord<PushPayload>('PUSH_NOTIFICATION');
  if (!message || emergencies.some(isOpen) || message.used || !subjects[message.type ?? ''] || projects.length < 2)
    return undefined;
  const project = projects.find(({ id }) => sameId(id, message.project_id));
  const unit = asList(project?.unit).find(({ id }) => sameId(id, message.plan_id));
  if (!project || !unit) return undefined;
  Global.INAPP_NOTIFICATION = false;
  storeRecord('PUSH_NOTIFICATION', { ...message, used: 'YES' } satisfies PushPayload);
  return { project, unit };
}
