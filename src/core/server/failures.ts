import { appState } from '@/platform/appLife';
import { getLanguage } from '../getLanguage';
import { appDialogs, type Dialogs } from '../dialogs';
import { Global } from '../Global';
import { now } from '../helpers/dates';
import { emergencies, isOpen, openRoute } from '../navigation/openRoute';
import { storeData_Encrypt } from '../storage/store';
import { saveLatestVersion } from '../appUpdates';
import { expiredText, expiryIn, tellExpired } from '../session/expiry';
import { requestLogout } from '../session/logout';
import { sessionMark } from '../session/sessionMark';
import { given } from '../withoutNulls';
import type { Outcome, Refused, Reply, ServerCall } from './call';
import type { Policy } from './policies';
import { measureConnectionSpeed } from './connectivity';
import { allFields, tellServer } from './request';
import { timeoutPromise } from './timeout';

/** What a reply means, and what the user and the server are told when a call fails. The screen that made it tells it, or the app itself. */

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
  if (!emergencies.some(isOpen)) openRoute('MaintenanceScreen');
}

/** Reports a failed call to the server. */
export function requestErrorLog(path: string, request: string, response: string, entity: string): void {
  if (!Global.INTERNET) return;
  tellServer(Global.ERROR_LOG, { path, method: 'POST', request, response, entity: entity || 'ERROR 505', os: Global.OS });
}

/** The code of a call that failed, or 0. */
export function failureCode({ status_code }: Reply<unknown>, { code503 }: Policy): number {
  const code = Number(status_code ?? 0);
  return code === 503 && code503 === 'absent' ? 0 : code;
}

/** Messages are texts, but a list of complaints comes now and then. */
const textOf = (message: unknown): string =>
  typeof message === 'string' ? message : message == null ? '' : JSON.stringify(message);

export function judge<T>(reply: Reply<T>, call: ServerCall, policy: Policy, session: number): Outcome<T> {
  const teller = call.screen ?? appDialogs;
  const refuse = (why: Refused<T>['why'], message: string, code?: number): Outcome<T> => ({
    ok: false,
    why,
    message,
    code,
    reply,
  });

  const code = failureCode(reply, policy);
  if (code) {
    const message = textOf(reply.message);
    if (expiryIn(code, message, policy)) {
      endSession(call, session);
      return refuse('expired', message, code);
    }
    const title = `${getLanguage('ERROR')} ${code}`;
    if (policy.statusCode.includes('alert')) teller.alertDialog(title, message);
    if (policy.statusCode.includes('log')) reportFailure(call, message, title);
    return refuse('failed', message, code);
  }

  const appData = reply.AppData ?? {};
  const message = textOf(appData.message);
  if (Number(appData.error_code) === 503 && policy.maintenance) {
    maintenanceMode();
    return refuse('maintenance', message);
  }
  if (call.gate?.(appData)) return refuse('stopped', message);
  const success = appData.status === 'success';
  if (policy.versions === 'always' || (policy.versions === 'success' && success)) saveLatestVersion(appData);

  // Some servers write an empty text where they have nothing more to say than that it worked.
  const data = reply.Data || undefined;
  const asRefusal = policy.empty === 'as refusal';
  const needsData = policy.empty === 'alert' || policy.empty === 'ERROR!';
  const holds = asRefusal ? given(data as object | undefined) : !needsData || reply.Data !== undefined;
  if (success && holds) return { ok: true, data, appData, reply };
  const expiry = success ? undefined : expiryIn(0, message, policy);
  if (expiry) {
    const expired = expiredText(call.expired);
    if (expiry === 'logout') endSession({ ...call, expired }, session);
    else tellExpired(teller, expired);
    return refuse('expired', message);
  }
  const text = success && !asRefusal ? '' : (call.refusalText?.(message) ?? message);
  if (text && policy.refusal.includes('alert')) teller.alertDialog('Alert', text);
  if ((success && !asRefusal) || !(text || message)) tellEmpty(teller, policy);
  if (message && policy.refusal.includes('log')) reportFailure(call, message, '');
  return refuse('refused', message);
}

/** What the user reads of a refusal: the server's words, if it has any. */
export const whyRefused = (message: string): string => message || 'The server has refused this without giving a reason.';

export const tellRefusal = (teller: Teller, message: string): void => teller.alertDialog('Alert', whyRefused(message));

/** A refusal that says nothing, or a success without what was asked for. */
function tellEmpty(teller: Teller, { empty, refusal }: Policy): void {
  if (empty === 'ERROR!') teller.alertDialog('Alert', 'ERROR!');
  if (empty?.includes('refusal') && refusal !== 'silent') tellRefusal(teller, '');
  if (empty === 'alert') serverError(teller);
}

/**
 * Ends the session that a request belonged to; one that began since goes on. A guest has none: what loads by itself says
 * nothing then, and whoever has pressed something stays on the page.
 */
function endSession({ token, endsSession, expired, overlay, screen }: ServerCall, session: number) {
  const isPressed = overlay === 'show' || screen?.askedBy === 'press';
  if (session !== sessionMark()) return;
  if (!Global.TOKEN) return isPressed ? tellExpired(screen ?? appDialogs, expired) : undefined;
  if (token !== false || endsSession) requestLogout();
  // The screens of the session take their dialogs with them: this one is told by the app.
  tellExpired(appDialogs, expired);
}

/** The overlay stays up while an alert is being prepared, so that nobody sends the same once more. */
export async function tellNetworkFailure(
  call: ServerCall,
  { network }: Policy,
  message: string,
  endOverlay: () => void,
  superseded: () => boolean,
) {
  const alerts = network === 'speed' || network === 'speed, no log';
  if (!alerts || superseded()) endOverlay();
  if (superseded() || network === 'silent') return;
  if (network === 'plain' || network === 'time') {
    return serverError(call.screen ?? appDialogs, network === 'plain' ? 'Alert' : undefined);
  }
  if (network === 'log, no speed') return reportFailure(call, message, '');
  const { speedNote } = call;
  const told = speedLabel(typeof speedNote === 'function' ? speedNote(message) : speedNote).then((bandwidth) => {
    endOverlay();
    if (superseded()) return;
    if (alerts) serverError(call.screen ?? appDialogs, undefined, bandwidth);
    if (network !== 'speed, no log') reportFailure(call, message, '', { bandwidth });
  });
  if (alerts) await told;
}

function reportFailure(call: ServerCall, response: string, entity: string, more?: object) {
  const request = call.report === 'fields' ? allFields(call) : (call.report ?? { os: Global.OS });
  requestErrorLog(Global.LINK + call.path, JSON.stringify({ ...request, ...more }), response, entity);
}
