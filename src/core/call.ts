import { getLanguage } from '@/strings/getLanguage';
import { alertDialog, showAlert } from './alerts';
import { measureConnectionSpeed } from './connectivity';
import { now } from './dates';
import { Global } from './Global';
import { openRoute } from './navigation/openRoute';
import type { AppUpdateInfo } from './records';
import { fetchTimeout, getDeviceInfo, jsonRequest, multipartRequest, timeoutPromise, type Fields } from './request';
import { requestLogout } from './session';
import { sessionMark } from './sessionMark';
import { storeData_Encrypt } from './store';
import { saveLatestVersion } from './updates';

/**
 * One server call: it builds the request, ends the screen's overlay in every outcome and tests the
 * reply in the one order that holds for all endpoints. What differs between screens is the policy.
 */

export interface AppData extends Partial<AppUpdateInfo> {
  status?: string;
  message?: string;
  error_code?: number;
}

export interface Reply<T> {
  status_code?: number;
  message?: string;
  AppData?: AppData;
  Data?: T;
}

export interface Policy {
  /** Without a connection nothing is sent: with the no-internet alert, or silently. */
  offline: 'alert' | 'silent';
  /** A `status_code`: an alert and an entry in the server's error log, the alert alone, or nothing. */
  statusCode: 'alert and log' | 'alert' | 'silent';
  /** Whether a `status_code` of 503 counts as absent, so that the rest of the reply decides. */
  code503: 'absent' | 'failure';
  /** A 500 with "Token has expired" ends the session in the calls that carry its core data. */
  tokenExpired: 'session' | 'failure';
  /** An `error_code` of 503 opens the maintenance screen. */
  maintenance: boolean;
  /** When the update versions in `AppData` are saved: before the status is looked at, on success, or never. */
  versions: 'always' | 'success' | 'never';
  /** "user_not_found": alert and logout, the alert alone, or a message like any other. */
  userNotFound: 'logout' | 'alert' | 'message';
  refusal: 'alert' | 'silent';
  /**
   * A network failure, a time-out or an unreadable reply. 'speed': an alert titled with the time,
   * with the measured speed, and the error log; 'time': the same alert without speed and log;
   * 'plain': titled "Alert"; 'log': no alert, but speed and log.
   */
  network: 'speed' | 'time' | 'plain' | 'log' | 'silent';
}

const standard: Policy = {
  offline: 'alert',
  statusCode: 'alert and log',
  code503: 'absent',
  tokenExpired: 'failure',
  maintenance: true,
  versions: 'success',
  userNotFound: 'logout',
  refusal: 'alert',
  network: 'speed',
};

/** The policies that cover most screens. A call names one and may change single rules of it. */
export const policies = {
  standard,
  /** Project lists, client configuration, settings, unit information, household users. */
  sessionData: { ...standard, tokenExpired: 'session' },
  /** Refreshes that nobody waits for: nothing is shown and nothing is switched. */
  background: {
    ...standard,
    offline: 'silent',
    statusCode: 'silent',
    maintenance: false,
    userNotFound: 'message',
    refusal: 'silent',
    network: 'silent',
  },
  /** The steps of signing in and of account recovery. */
  signIn: {
    ...standard,
    statusCode: 'alert',
    code503: 'failure',
    maintenance: false,
    versions: 'never',
    userNotFound: 'message',
    network: 'time',
  },
} satisfies Record<string, Policy>;

/** What a call needs to know of the screen that makes it. */
export interface CallingScreen {
  /** The screen was left: its late failures show nothing. */
  readonly gone: boolean;
  setLoading(loading: boolean): void;
}

export interface ServerCall {
  /** The endpoint, as in `Global.GET_ISSUES`. */
  path: string;
  base?: string;
  /** false: no token is sent; a text: that token instead of the session's. */
  token?: false | string;
  /** The members of `data` besides the device fields. A list is sent as `data` itself. */
  fields?: Fields | unknown[];
  /** What `os` holds: the system's code, the device's id, or no such member. */
  os?: 'OS' | 'IMEI' | false;
  /** Whether the device description goes with the fields. */
  information?: boolean;
  form?: 'json' | 'multipart' | 'bare' | 'none';
  policy?: Policy;
  /** Single rules that differ from the policy. */
  rules?: Partial<Policy>;
  /** 'show' puts the screen's overlay up; otherwise the call only ends one that is up. */
  overlay?: 'show' | 'end' | 'leave';
  screen?: CallingScreen;
  /** The request fields that the error log gets; `os` when not given. */
  report?: Record<string, unknown>;
  /** Follows the speed in the alert and in the log, as " at requestIssues". */
  speedNote?: string;
  /** Looks at a reply before its status is tested; true ends the call there (a forced update). */
  gate?: (appData: AppData) => boolean;
}

export type Outcome<T> =
  | { ok: true; data: T | undefined; appData: AppData }
  | {
      ok: false;
      /**
       * offline: nothing was sent; failed: a `status_code`; expired: the session is over; refused:
       * the server said no; network: no readable reply; stopped: the gate ended the call;
       * superseded: the reply belongs to a session that has ended since, and was not looked at.
       */
      why: 'offline' | 'failed' | 'maintenance' | 'expired' | 'refused' | 'network' | 'stopped' | 'superseded';
      message: string;
      code?: number;
      /** The reply, where there was one. */
      reply?: Reply<T>;
    };

export async function callServer<T = unknown>(call: ServerCall): Promise<Outcome<T>> {
  const policy = { ...(call.policy ?? policies.standard), ...call.rules };
  const { screen, overlay = 'end' } = call;
  const shows = () => !screen?.gone;
  const endOverlay = () => {
    if (overlay !== 'leave') screen?.setLoading(false);
  };

  if (!Global.INTERNET) {
    endOverlay();
    if (policy.offline === 'alert' && shows()) noInternet();
    return { ok: false, why: 'offline', message: '' };
  }
  if (overlay === 'show') screen?.setLoading(true);

  const session = sessionMark();
  const bound = call.token !== false;
  const address = (call.base ?? Global.LINK) + call.path;
  let reply: Reply<T>;
  try {
    const token = call.token === undefined ? Global.TOKEN : call.token;
    const response = await fetchTimeout(
      bound ? `${address}?token=${encodeURIComponent(String(token))}` : address,
      await build(call),
    );
    reply = readable<T>(await response.json());
  } catch (error) {
    endOverlay();
    const message = error instanceof Error ? error.message : String(error);
    if (bound && session !== sessionMark()) return { ok: false, why: 'superseded', message };
    void tellNetworkFailure(call, policy, address, message, shows());
    return { ok: false, why: 'network', message };
  }
  endOverlay();
  if (bound && session !== sessionMark()) return { ok: false, why: 'superseded', message: '', reply };
  return judge(reply, call, policy, address, shows());
}

async function build(call: ServerCall) {
  const { form = 'json', os = 'OS', information = true } = call;
  if (form === 'none') return { method: 'POST' };
  if (Array.isArray(call.fields)) return jsonRequest({ data: call.fields });
  const fields: Fields = {
    ...(os && { os: Global[os] }),
    ...call.fields,
    ...(information && { information: getDeviceInfo() }),
  };
  if (form === 'multipart') return multipartRequest(fields);
  return jsonRequest(form === 'bare' ? fields : { data: fields });
}

/** A reply that is no record, or has neither a code nor `AppData`, can't be read. */
function readable<T>(reply: unknown): Reply<T> {
  const record = reply as Reply<T> | null;
  if (typeof record !== 'object' || !record || (!record.status_code && !record.AppData)) throw new Error('Unreadable reply');
  return record;
}

function judge<T>(reply: Reply<T>, call: ServerCall, policy: Policy, address: string, shows: boolean): Outcome<T> {
  const code = reply.status_code;
  if (code && (code !== 503 || policy.code503 === 'failure')) {
    const message = reply.message ?? '';
    if (code === 500 && message === 'Token has expired' && policy.tokenExpired === 'session') {
      endSession();
      return { ok: false, why: 'expired', message, code, reply };
    }
    const title = `${getLanguage('ERROR')} ${code}`;
    if (policy.statusCode !== 'silent' && shows) alertDialog(title, message);
    if (policy.statusCode === 'alert and log') requestErrorLog(address, reportText(call), message, title);
    return { ok: false, why: 'failed', message, code, reply };
  }
  const appData = reply.AppData ?? {};
  const message = appData.message ?? '';
  if (Number(appData.error_code) === 503 && policy.maintenance) {
    maintenanceMode();
    return { ok: false, why: 'maintenance', message, reply };
  }
  if (call.gate?.(appData)) return { ok: false, why: 'stopped', message, reply };
  const success = appData.status === 'success';
  if (policy.versions === 'always' || (policy.versions === 'success' && success)) saveLatestVersion(appData);
  if (success) return { ok: true, data: reply.Data ?? undefined, appData };

  if (message === 'user_not_found' && policy.userNotFound !== 'message') {
    if (policy.userNotFound === 'logout') endSession();
    else if (shows) sessionExpired();
    return { ok: false, why: 'expired', message, reply };
  }
  if (message && policy.refusal === 'alert' && shows) alertDialog('Alert', message);
  return { ok: false, why: 'refused', message, reply };
}

function sessionExpired() {
  alertDialog('Alert', 'Session Expired.');
}

function endSession() {
  sessionExpired();
  requestLogout();
}

async function tellNetworkFailure(call: ServerCall, policy: Policy, address: string, message: string, shows: boolean) {
  if (policy.network === 'silent') return;
  if (policy.network === 'plain' || policy.network === 'time') {
    if (shows) serverError(policy.network === 'plain' ? 'Alert' : undefined);
    return;
  }
  const bandwidth = await speedLabel(call.speedNote);
  if (policy.network === 'speed' && shows) serverError(undefined, bandwidth);
  requestErrorLog(address, reportText(call, { bandwidth }), message, '');
}

const reportText = (call: ServerCall, more?: object) => JSON.stringify({ ...(call.report ?? { os: Global.OS }), ...more });

/** The alert that the server can't be reached, titled with the time of the failure. */
export function serverError(title = now('YYYY-MM-DD HH:mm:ss'), speed = ''): void {
  alertDialog(title, getLanguage('SERVER_ERROR') + (speed && `\n\n${speed}`), getLanguage('OK'));
}

/** Measures the speed, for ten seconds at most; empty when that gave nothing. */
export async function speedLabel(note = ''): Promise<string> {
  const result = await timeoutPromise(measureConnectionSpeed(), 10_000, new Error('Slow')).catch(() => undefined);
  return result?.speed && result.metric ? getInternetLabel(`${result.speed.toFixed(3)} ${result.metric}${note}`) : '';
}

export function getInternetLabel(speed: string): string {
  return speed && `Internet Speed: ${speed}`;
}

export function noInternet(): void {
  showAlert(getLanguage('ALERT'), getLanguage('NO_INTERNET'));
}

/** The server is in maintenance: the app stays on its screen until the server is back. */
export function maintenanceMode(): void {
  Global.MAINTENANCE_MODE = true;
  storeData_Encrypt('APP_MODE', 'MaintenanceMode');
  openRoute('MaintenanceScreen');
}

/** Reports a failed call to the server. What becomes of the report is ignored. */
export function requestErrorLog(path: string, request: string, response: string, entity: string): void {
  if (!Global.INTERNET) return;
  const data = { path, method: 'POST', request, response, entity: entity || 'ERROR 505', os: Global.OS };
  fetchTimeout(Global.LINK + Global.ERROR_LOG, jsonRequest({ data })).catch(() => undefined);
}
