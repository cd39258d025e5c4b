import { callServer, type Outcome, type ServerCall } from '../server/call';
import { policies } from '../server/policies';
import { Global } from '../Global';
import { asList, type Id, type ProjectEntry } from '../records';
import { storeRecord } from '../storage/store';
import { fetchData, forgetData, keptData } from './data';
import { cachePicture } from '@/platform/pictureCache';

/** Server calls that several subsystems make in the background. Their failures change and show nothing. */

const named = (id: Id | null | undefined): boolean => id != null && String(id) !== '' && String(id) !== '0';

const quietly = { policy: policies.background };

/** Asks for the user's projects, and keeps the list. Owners and household users have lists of their own. */
export async function fetchProjectList(call: Partial<ServerCall>): Promise<Outcome<ProjectEntry[]>> {
  const [path, name] =
    Global.ROLE_USER === 'Owner'
      ? [Global.PROJECT_LIST, 'requestProjectList']
      : [Global.EUSERLISTPROJECT, 'requestProjectListEuser'];
  const shown = { policy: policies.sessionData, rules: { offline: 'silent', refusal: 'silent', network: 'log' } } as const;
  const outcome = await callServer<ProjectEntry[]>({
    lists: 'Data',
    path,
    os: 'IMEI',
    information: false,
    speedNote: ` at ${name}`,
    ...(call.policy ? {} : shown),
    ...call,
  });
  // That there are none is kept too: what still waits for a unit that is gone has to be removed.
  if (outcome.ok) storeRecord('PROJECT_LIST', asList(outcome.data));
  return outcome;
}

/** Keeps a project's settings tree on the phone, and then its common-area plans, so that defects can be lodged offline. */
export async function requestGeneralSettings(projectId: Id): Promise<void> {
  if (!Global.TOKEN || !named(projectId)) return;
  const outcome = await fetchData('settings', projectId, quietly);
  if (outcome.ok) await requestGetCommonArea(projectId);
}

/** Keeps a project's common-area plans, once a project is chosen. */
export async function requestGetCommonArea(projectId: Id): Promise<void> {
  if (Global.TOKEN && named(Global.PROJECT_ID)) await fetchData('commonAreas', projectId, quietly);
}

/**
 * Keeps the plan of a unit with its picture, so that its owner can lodge defects there without having
 * opened the plan at home. The plan's own screen keeps it up to date.
 */
export async function requestGetUnitPlan(unitId: Id): Promise<void> {
  if (!Global.TOKEN || !named(unitId) || keptData('plan', unitId)) return;
  const outcome = await fetchData('plan', unitId, quietly);
  const picture = outcome.ok && outcome.data?.image;
  if (picture) await cachePicture(picture).catch(() => forgetData('plan', unitId));
}
