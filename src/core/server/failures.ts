import { appState } from '@/platform/appLife';
import { getLanguage } from '../getLanguage';
import type { Dialogs } from '../dialogs';
import { Global } from '../Global';
import { now } from '../helpers/dates';
import { emergencyInFront, openRoute } from '../navigation/openRoute';
import { storeData_Encrypt } from '../storage/store';
import { measureConnectionSpeed } from './connectivity';
import { tellServer } from './request';
import { timeoutPromise } from './timeout';

/** What the user and the server are told when a call fails. The screen that made it tells it, or the app itself. */

type Teller = Pick<Dialogs, 'alertDialog'>;

/** The alert that the server can't be reached, titled with the time of the failure. */
export function serverError(teller: Teller, title = now('YYYY-MM-DD HH:mm:ss'), speed = ''): void {
  teller.alertDialog(title, getLanguage('SERVER_ERROR') + (speed && `\n\n${speed}`), getLanguage('OK'));
}

/** Measures the speed, for ten seconds at most; empty when that gave nothing. */
export async function speedLabel(note = ''): Promise<string> {
  const result = await timeoutPromise(measureConnectionSpeed(), 10_000, new Error('Slow')).catch(() => undefined);
  return result?.speed && result.metric ? getInternetLabel(`${result.speed.toFixed(3)} ${result.metric}${note}`) : '';
}

export function getInternetLabel(speed: string): string {
  return speed && `Internet Speed: ${speed}`;
}

export function noInternet(teller: Teller): void {
  // Nobody has asked for anything there, and whoever opens the app may have a connection again.
  if (appState() === 'background') return;
  teller.alertDialog(getLanguage('ALERT'), getLanguage('NO_INTERNET'), getLanguage('OK'));
}

/**
 * The server is in maintenance: the app stays on its screen until the server is back. During a call or an alarm
 * that waits; the home screen opens it afterwards, and so does whatever fails next.
 */
export function maintenanceMode(): void {
  Global.MAINTENANCE_MODE = true;
  storeData_Encrypt('APP_MODE', 'MaintenanceMode');
  if (!emergencyInFront()) openRoute('MaintenanceScreen');
}

/** Reports a failed call to the server. */
export function requestErrorLog(path: string, request: string, response: string, entity: string): void {
  if (!Global.INTERNET) return;
  tellServer(Global.ERROR_LOG, { path, method: 'POST', request, response, entity: entity || 'ERROR 505', os: Global.OS });
}
