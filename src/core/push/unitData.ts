import type { ServerCall } from '../server/call';
import { policies } from '../server/policies';
import type { PushPayload } from '../records';
import { storeRecord } from '../storage/store';
import { fetchData, type DataKind } from '../unit/data';
import type { subjects } from './handling';

type Subject = (typeof subjects)[string];

const kinds: Record<Subject, DataKind> = { issues: 'issues', appointment: 'dashboard', 'clearance letter': 'info' };

/**
 * kept: the unit's data and the message are stored; nothing: the server gave nothing new; session over:
 * it no longer knows this session; stop: another screen or an alert has taken over.
 */
type Result = 'kept' | 'nothing' | 'session over' | 'stop';

/**
 * Fetches what a message is about into the data of its unit, and keeps the message: from it the home
 * screen selects the project and the unit. Failures are not shown.
 */
export async function fetchSubject(subject: Subject, payload: PushPayload, call?: Partial<ServerCall>): Promise<Result> {
  const outcome = await fetchData(kinds[subject], payload.plan_id ?? '', {
    policy: policies.background,
    rules: { maintenance: true, versions: 'never' },
    report: undefined,
    ...call,
  });
  if (!outcome.ok) {
    if (outcome.message === 'user_not_found' || outcome.message === 'Token has expired') return 'session over';
    return ['maintenance', 'stopped', 'superseded'].includes(outcome.why) ? 'stop' : 'nothing';
  }
  const { data } = outcome;
  if (!data || (Array.isArray(data) && !data.length)) return 'nothing';
  storeRecord('PUSH_NOTIFICATION', payload);
  return 'kept';
}
