import { callServer, type Outcome, type ServerCall } from './call';
import { policies } from './policies';
import { Global } from '../Global';
import {
  asList,
  sameId,
  type CommonAreaPlans,
  type DefectMatrix,
  type Id,
  type ProjectEntry,
  type UnitEntry,
  type UnitPlan,
} from '../records';
import { readRecord, removeData, storeRecord } from '../storage/store';
import { cachePicture } from '@/platform/pictureCache';

/** Server calls that several subsystems make in the background. Their failures change and show nothing. */

const named = (id: Id | null | undefined): boolean => id != null && String(id) !== '' && String(id) !== '0';

async function fetchQuietly<T>(path: string, fields: Record<string, Id>): Promise<T | undefined> {
  if (!Global.TOKEN) return undefined;
  const outcome = await callServer<T>({ path, fields, policy: policies.background });
  return outcome.ok ? outcome.data : undefined;
}

/** Asks for the user's projects, and keeps a list that names any. Owners and household users have lists of their own. */
export async function fetchProjectList(call: Pick<ServerCall, 'screen' | 'overlay'>): Promise<Outcome<ProjectEntry[]>> {
  const [path, name] =
    Global.ROLE_USER === 'Owner'
      ? [Global.PROJECT_LIST, 'requestProjectList']
      : [Global.EUSERLISTPROJECT, 'requestProjectListEuser'];
  const outcome = await callServer<ProjectEntry[]>({
    ...call,
    path,
    os: 'IMEI',
    information: false,
    policy: policies.sessionData,
    rules: { offline: 'silent', refusal: 'silent', network: 'log' },
    speedNote: ` at ${name}`,
  });
  if (outcome.ok && asList(outcome.data).length) storeRecord('PROJECT_LIST', outcome.data);
  return outcome;
}

/** Keeps a project's settings tree on the phone, and then its common-area plans, so that defects can be lodged offline. */
export async function requestGeneralSettings(projectId: Id): Promise<void> {
  if (!named(projectId)) return;
  const tree = await fetchQuietly<DefectMatrix>(Global.GENERAL_SETTINGS, { project_id: projectId });
  if (!tree) return;
  storeRecord(`SETTINGS_${projectId}`, tree);
  await requestGetCommonArea(projectId);
}

/** Keeps a project's common-area plans, once a project is chosen. */
export async function requestGetCommonArea(projectId: Id): Promise<void> {
  if (!named(Global.PROJECT_ID)) return;
  const plans = await fetchQuietly<CommonAreaPlans>(Global.GET_COMMONAREA, { project_id: projectId });
  if (plans) storeRecord(`COMMONAREA_${projectId}`, plans);
}

/**
 * Keeps the plan of a unit with its picture, so that its owner can lodge defects there without having
 * opened the plan at home. The plan's own screen keeps it up to date.
 */
export async function requestGetUnitPlan(unitId: Id): Promise<void> {
  const kept = `PLAN_UNIT_${unitId}`;
  if (!named(unitId) || readRecord(kept)) return;
  const [plan] = asList(await fetchQuietly<UnitPlan[]>(Global.GET_LOCATION_BY_UNIT, { drawing_plan_id: unitId }));
  if (!plan) return;
  storeRecord(kept, plan);
  if (plan.image) await cachePicture(plan.image).catch(() => removeData(kept));
}

/** Marks the notification of an issue as read. */
export const viewNotification = (issue_id: Id): void => markRead(Global.VIEW_NOTIFICATION, { issue_id });

/** Marks any other notification as read. */
export const viewNotificationID = (notification_id: Id): void => markRead(Global.VIEW_NOTIFICATION_OTHER, { notification_id });

function markRead(path: string, fields: Record<string, Id>): void {
  if (Global.TOKEN) void callServer({ path, fields, policy: policies.background });
}

/** Notes what the user is to a unit; a unit that doesn't name the user leaves the relation as it was. */
export function checkUserRole(unit?: UnitEntry): void {
  const lists = { representative: unit?.representative, joint_owner: unit?.joint_unit_owner, owner: unit?.unit_owner };
  const role = Object.entries(lists).find(([, people]) => people?.some(({ id }) => sameId(id, Global.USER_ID)));
  if (role) Global.USER_ROLE = role[0];
}
