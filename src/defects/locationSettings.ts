import { alertDialog } from '@/core/alerts';
import { callServer, type CallingScreen } from '@/core/call';
import { Global } from '@/core/Global';
import { saveLocationSettings } from '@/core/queue';
import type { DefectMatrix, Id } from '@/core/records';
import type { IssueFormParams } from './lodging';

/**
 * Fetches the settings tree of a location and keeps it for the form. The answer tells the form what
 * became of it; there is none when the owner has to stay on the plan.
 */
export async function requestSettings_ByLocation(
  planId: Id,
  locationId: Id,
  screen: CallingScreen,
): Promise<IssueFormParams['defect_matrix'] | undefined> {
  const ids = { project_id: String(Global.PROJECT_ID), location_id: String(locationId) };
  const outcome = await callServer<DefectMatrix>({
    path: Global.LOCATION_SETTINGS,
    fields: ids,
    report: { os: Global.OS, ...ids },
    overlay: 'show',
    screen,
    rules: { offline: 'silent', versions: 'always', refusal: 'silent', network: 'log, no speed' },
  });
  if (outcome.ok) {
    if (!outcome.data) return 'NO';
    const kept = await saveLocationSettings(Global.PROJECT_ID, planId, locationId, JSON.stringify(outcome.data));
    return kept === 'OK' ? 'YES' : 'NO';
  }
  if (outcome.why === 'offline') return 'READ';
  if (outcome.why === 'network') return 'NO';
  if (outcome.why !== 'refused') return undefined;
  if (/defect matrix not found|location not found/i.test(outcome.message)) return 'NO';
  if (outcome.message) alertDialog('Alert', outcome.message);
  return undefined;
}
