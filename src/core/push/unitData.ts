import type { Id } from '../records';
import type { ServerCall } from '../server/call';
import { policies } from '../server/policies';
import { fetchData, type DataKind } from '../unit/data';
import type { subjects } from './handling';

type Subject = (typeof subjects)[string];

const kinds: Record<Subject, DataKind> = { issues: 'issues', appointment: 'dashboard', 'clearance letter': 'info' };

/** kept: the phone has the unit's data now; nothing: the server gave none; session over: it no longer knows this session. */
type Result = 'kept' | 'nothing' | 'session over';

/** Fetches what a message is about into the data of its unit. Failures are not shown. */
export async function fetchSubject(subject: Subject, unit_id: Id, call?: Partial<ServerCall>): Promise<Result> {
  const outcome = await fetchData(kinds[subject], unit_id, {
    policy: policies.background,
    rules: { maintenance: true, versions: 'never' },
    report: undefined,
    ...call,
  });
  if (!outcome.ok) return ['user_not_found', 'Token has expired'].includes(outcome.message) ? 'session over' : 'nothing';
  const { data } = outcome;
  return !data || (Array.isArray(data) && !data.length) ? 'nothing' : 'kept';
}
