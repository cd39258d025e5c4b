import { callServer, type CallingScreen, type Outcome, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import { getLocationSettings, saveLocationSettings } from '@/core/storage/locationTrees';
import type { DefectMatrix, Id } from '@/core/records';
import { getDeviceInfo } from '@/core/server/request';
import { fetchData, keptData, orKept } from '@/core/unit/data';
import type { IssueFormParams } from './lodging';

/** The settings trees: which categories, types and issues a location offers. The phone keeps those that it has seen. */

function fetchSettings(locationId: Id, screen: CallingScreen, more: Pick<ServerCall, 'rules'>): Promise<Outcome<DefectMatrix>> {
  const ids = { project_id: String(Global.PROJECT_ID), location_id: String(locationId) };
  return callServer({ path: Global.LOCATION_SETTINGS, fields: ids, report: { os: Global.OS, ...ids }, screen, ...more });
}

const keepSettings = (planId: Id, locationId: Id, tree: DefectMatrix) =>
  saveLocationSettings(Global.PROJECT_ID, planId, [{ location_id: locationId, data: JSON.stringify(tree) }]);

type Prepared = IssueFormParams['defect_matrix'] | undefined;

/**
 * Makes sure that the form finds the newest settings tree of a location, unless the line is too slow for it.
 * The answer tells the form what became of it; there is none when the owner has to stay on the plan.
 */
export async function requestSettings_ByLocation(planId: Id, locationId: Id, screen: CallingScreen): Promise<Prepared> {
  const endOverlay = screen.showOverlay();
  // The project's own tree will do where the location's would take long.
  const kept = Global.OFFLINE_MODE ? await storedSettings(locationId) : await readSettings(locationId);
  const answer = await orKept(renewSettings(planId, locationId, screen), kept && 'NO');
  endOverlay();
  return answer;
}

async function renewSettings(planId: Id, locationId: Id, screen: CallingScreen): Promise<Prepared> {
  const outcome = await fetchSettings(locationId, screen, {
    rules: { offline: 'silent', versions: 'always', refusal: 'silent', network: 'log, no speed' },
  });
  if (outcome.ok) return outcome.data && (await keepSettings(planId, locationId, outcome.data)) === 'OK' ? 'YES' : 'NO';
  if (outcome.why === 'offline') return 'READ';
  if (outcome.why === 'network') return 'NO';
  if (outcome.why !== 'refused') return undefined;
  if (/defect matrix not found|location not found/i.test(outcome.message)) return 'NO';
  if (outcome.message) screen.alertDialog('Alert', outcome.message);
  return undefined;
}

/** Fetches the tree again for the open form: the location's own or, where it has none, the project's. */
export async function refreshSettings(
  planId: Id,
  locationId: Id,
  screen: CallingScreen,
): Promise<{ tree: DefectMatrix; ofLocation: boolean } | undefined> {
  const outcome = await fetchSettings(locationId, screen, { rules: { network: 'log, no speed' } });
  if (!outcome.ok) return undefined;
  if (outcome.data) {
    await keepSettings(planId, locationId, outcome.data);
    return { tree: outcome.data, ofLocation: true };
  }
  const tree = await requestGeneralSettings(Global.PROJECT_ID, screen);
  return tree && { tree, ofLocation: false };
}

async function requestGeneralSettings(project_id: Id, screen: CallingScreen): Promise<DefectMatrix | undefined> {
  if (!Global.TOKEN || !Number(project_id)) return undefined;
  const outcome = await fetchData('settings', project_id, {
    policy: policies.sessionData,
    rules: { statusCode: 'silent', refusal: 'silent', network: 'log, no speed' },
    screen,
  });
  return outcome.ok ? outcome.data : undefined;
}

/** What the phone has kept of a location. */
async function readSettings(locationId: Id): Promise<DefectMatrix | undefined> {
  const rows = await getLocationSettings(locationId);
  try {
    const tree = typeof rows === 'string' ? undefined : (JSON.parse(rows[0]?.data ?? '') as DefectMatrix | null);
    return Array.isArray(tree?.category) ? tree : undefined;
  } catch {
    return undefined;
  }
}

/** The tree that the phone has for a location: its own, else its project's. */
export const storedSettings = async (locationId: Id): Promise<DefectMatrix | undefined> =>
  (await readSettings(locationId)) ?? keptData('settings', Global.PROJECT_ID);

/** Reports to the makers what the server gave for a location, what the phone kept of it, and how long its lists took. */
export async function requestLogDefectMatrix(
  locationId: Id,
  fresh: DefectMatrix,
  timestampData: string | undefined,
  screen: CallingScreen,
): Promise<void> {
  const kept = await readSettings(locationId);
  if (!kept?.category) return;
  const outcome = await callServer({
    path: Global.LOG_DEFECT_MATRIX,
    os: false,
    information: false,
    fields: {
      user_id: Global.CLIENT_ID,
      user_name: Global.SIDEMENU_NAME,
      user_email: Global.SIDEMENU_EMAIL,
      parameter: getDeviceInfo(),
      from_api: fresh,
      from_store: fresh,
      from_retrieve: { ...kept, category: [...kept.category, { timestampData }] },
    },
    rules: { statusCode: 'alert', versions: 'never', userNotFound: 'alert', network: 'speed, no log' },
    screen,
  });
  if (outcome.ok) screen.alertDialog('Alert', 'Thank you to submit your report!');
}
