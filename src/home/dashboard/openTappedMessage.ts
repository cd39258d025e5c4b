import { subjects } from '@/core/pushTypes';
import { asList, sameId, type Id, type PushPayload } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { readRecord, removeData } from '@/core/storage/store';
import { keptData } from '@/core/unit/data';

/** Opens what the last tapped message is about, or tells it; it counts once. The answer is its subject. */
export async function openTappedMessage(screen: Screen, unit_id: Id): Promise<(typeof subjects)[string] | undefined> {
  const message = readRecord<PushPayload>('PUSH_NOTIFICATION');
  const subject = subjects[message?.type ?? ''];
  // A letter is only news for the unit that it names.
  if (!message || (subject === 'clearance letter' && !sameId(message.plan_id, unit_id))) return undefined;
  removeData('PUSH_NOTIFICATION');
  if (subject === 'clearance letter') {
    const text = 'Your clearance letter has been issued.\nYou may proceed to make an appointment for handover.';
    await screen.tell('Clearance Letter Issued', text);
  } else if (subject === 'appointment') {
    const appointments = asList(keptData('dashboard', unit_id)?.appointment);
    const data = appointments.find(({ id }) => sameId(id, message.appointment_id));
    if (data) screen.open('AppointmentDetailsScreen', { data, unit_id, isNews: true });
  } else if (subject === 'issues') {
    const data = keptData('issues', unit_id)?.find(({ id }) => sameId(id, message.issue_id));
    if (data) screen.open('IssueDetailsScreen', { data, unit_id, isNews: true });
  }
  return subject;
}
