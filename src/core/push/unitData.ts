import { callServer, type ServerCall } from '../server/call';
import { policies } from '../server/policies';
import { Global } from '../Global';
import type { PushPayload } from '../records';
import { encryptData, removeData, storeData_Multiple } from '../storage/store';
import type { subjects } from './handling';

const sources = {
  issues: { path: Global.GET_ISSUES, entry: 'ISSUES_' },
  appointment: { path: Global.DASHBOARD_INFO, entry: 'DASHBOARD_INFO_' },
  'clearance letter': { path: Global.GET_INFO, entry: 'GENERAL_INFO_', information: false },
};

/**
 * kept: the unit's cache and the message are stored; nothing: the server gave nothing new; session
 * over: it no longer knows this session; stop: another screen or an alert has taken over.
 */
type Result = 'kept' | 'nothing' | 'session over' | 'stop';

/**
 * Fetches what a message is about into the cache of its unit, and keeps the message: from it the home
 * screen selects the project and the unit. Failures are not shown.
 */
export async function fetchSubject(
  subject: (typeof subjects)[string],
  payload: PushPayload,
  call?: Partial<ServerCall>,
): Promise<Result> {
  const { path, entry, ...fixed } = sources[subject];
  const unit = payload.plan_id ?? '';
  const outcome = await callServer<unknown>({
    path,
    fields: { drawing_plan_id: unit },
    policy: policies.background,
    rules: { maintenance: true, versions: 'never' },
    ...fixed,
    ...call,
  });
  if (!outcome.ok) {
    if (outcome.message === 'user_not_found' || outcome.message === 'Token has expired') return 'session over';
    return ['maintenance', 'stopped', 'superseded'].includes(outcome.why) ? 'stop' : 'nothing';
  }
  const key = entry + unit;
  let data = outcome.data;
  if (subject === 'issues' && Array.isArray(data)) data = data.length ? data.slice().reverse() : undefined;
  if (!data) {
    if (subject === 'issues' && outcome.data) removeData(key);
    return 'nothing';
  }
  storeData_Multiple([
    [key, encryptData(key, JSON.stringify(data))],
    ['PUSH_NOTIFICATION', encryptData('PUSH_NOTIFICATION', JSON.stringify(payload))],
  ]);
  return 'kept';
}
