import { callServer, type CallingScreen, type Outcome, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import { getLocationSettings, saveLocationSettings } from '@/core/storage/locationTrees';
import type { DefectMatrix, Id } from '@/core/records';
import { getDeviceInfo } from '@/core/server/request';
import { fetchData, keptData } from '@/core/unit/data';

/** The settings trees: which categories, types and issues a location offers. The phone keeps those that it has seen. */

/** A location with the plan and the project in which it lies. */
export interface Place {
  project_id: Id;
  plan_id: Id;
  location_id: Id;
}

function fetchSettings(
  { project_id, location_id }: Place,
  screen: CallingScreen | undefined,
  more: Pick<ServerCall, 'rules' | 'policy' | 'refusalText'>,
): Promise<Outcome<DefectMatrix>> {
  const ids = { project_id: String(project_id), location_id: String(location_id) };
  return callServer({ path: Global.LOCATION_SETTINGS, fields: ids, report: { os: Global.OS, ...ids }, screen, ...more });
}

const keepSettings = ({ project_id, plan_id, location_id }: Place, tree: DefectMatrix) =>
  saveLocationSettings(project_id, plan_id, [{ location_id, data: JSON.stringify(tree) }]);

/**
 * Asks for the settings tree of a location while the owner still looks at the pin: true when it is here. What goes wrong
 * is left to "Next", which asks again and tells it.
 */
export async function askAhead(place: Place): Promise<boolean> {
  const outcome = await fetchSettings(place, undefined, { policy: policies.background });
  return outcome.ok && !!outcome.data && (await keepSettings(place, outcome.data)) === 'OK';
}

/**
 * Makes sure that the form finds the newest settings tree of a location, unless the line is too slow for it.
 * False when the owner has to stay on the plan, and was told why.
 */
export async function requestSettings_ByLocation(
  place: Place,
  screen: CallingScreen,
  ahead?: Promise<boolean>,
): Promise<boolean> {
  const renew = () => renewSettings(place, screen);
  // It begins before anything is waited for: `byItself` holds no longer.
  const renewed = Global.INTERNET && ahead ? ahead.then((isHere) => isHere || renew()) : renew();
  if (!(await storedSettings(place))) return renewed;
  // Even the project's tree will do where the location's takes long: in a new home every room is the first. The request
  // goes on, and its answer is there for the next time.
  const patience = Global.OFFLINE_MODE ? 0 : 3000;
  return Promise.race([renewed, new Promise<true>((resolve) => setTimeout(() => resolve(true), patience))]);
}

/** The server has nothing of its own for the location: the project's tree will do. */
const hasNone = (message: string): boolean => /defect matrix not found|location not found/i.test(message);

async function renewSettings(place: Place, screen: CallingScreen): Promise<boolean> {
  const outcome = await fetchSettings(place, screen, {
    rules: { offline: 'silent', versions: 'always', network: 'log, no speed' },
    refusalText: (message) => (hasNone(message) ? '' : message),
  });
  if (outcome.ok) {
    if (outcome.data) await keepSettings(place, outcome.data);
    return true;
  }
  const { why, message } = outcome;
  return why === 'offline' || why === 'network' || (why === 'refused' && hasNone(message));
}

/** Fetches the tree again for the open form: the location's own or, where it has none, the project's. */
export async function refreshSettings(
  place: Place,
  screen: CallingScreen,
): Promise<{ tree: DefectMatrix; ofLocation: boolean } | undefined> {
  const outcome = await fetchSettings(place, screen, { rules: { empty: 'refusal', network: 'log, no speed' } });
  if (!outcome.ok) return undefined;
  if (outcome.data) {
    await keepSettings(place, outcome.data);
    return { tree: outcome.data, ofLocation: true };
  }
  if (!Global.TOKEN || !Number(place.project_id)) return undefined;
  const ofProject = await fetchData('settings', place.project_id, {
    policy: policies.sessionData,
    rules: { statusCode: 'silent', empty: 'refusal', network: 'log, no speed' },
    screen,
  });
  return ofProject.ok && ofProject.data ? { tree: ofProject.data, ofLocation: false } : undefined;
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
export const storedSettings = async ({ project_id, location_id }: Place): Promise<DefectMatrix | undefined> =>
  (await readSettings(location_id)) ?? keptData('settings', project_id);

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
