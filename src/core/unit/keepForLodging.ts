import { cachePicture } from '@/platform/pictureCache';
import { Global } from '../Global';
import type { Id } from '../records';
import { policies } from '../server/policies';
import { fetchData, forgetData, keptData } from './data';

/** What the phone keeps ahead, above all so that defects can be lodged without a connection. Failures change and show nothing. */

const named = (id: Id | null | undefined): boolean => id != null && String(id) !== '' && String(id) !== '0';

const quietly = { policy: policies.background };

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

/** Keeps what a unit's information page shows, so that nobody waits for the first look at it. The page keeps it up to date. */
export async function requestUnitInfo(unitId: Id): Promise<void> {
  if (Global.TOKEN && named(unitId) && !keptData('info', unitId)) await fetchData('info', unitId, quietly);
}
