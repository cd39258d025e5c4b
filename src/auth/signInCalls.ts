import { callServer, type CallingScreen, type Outcome } from '@/core/server/call';
import { policies, type Policy } from '@/core/server/policies';
import { Global, isLumo } from '@/core/Global';
import type { Fields } from '@/core/server/request';
import { storeData, storeData_Encrypt } from '@/core/storage/store';
import { mustUpdate } from '@/core/updates';

/** The calls that lead into a session: the company's server, the username, the one-time code. */

/** The company code is fixed by the brand and the environment; no screen asks for it. */
export function companyCode(): string {
  if (isLumo()) return 'LUMO';
  return Global.STATUS ? 'ALV1' : 'A1T';
}

const lookupRules: Partial<Policy> = {
  statusCode: 'alert',
  versions: 'never',
  userNotFound: 'message',
};

interface Lookup {
  screen: CallingScreen;
  code: string;
  /**
   * links: the screens behind the sign-in links use the company's server at once; submit: so does
   * the sign-in, which also keeps it for the next start; repeat: the one-time-code screen keeps the
   * server that is in force.
   */
  use: 'links' | 'submit' | 'repeat';
}

/** Finds the server of the company. Under the default brand every later call goes there. */
export async function findCompanyServer({ screen, code, use }: Lookup): Promise<boolean> {
  const { OS, OS_VERSION: os_version, APP_VERSION: app_version } = Global;
  const outcome = await callServer<{ url_path?: string; type?: string }>({
    screen,
    path: Global.COMPANY_CODE,
    base: Global.LIVE_LINK,
    token: false,
    os: use === 'links' ? 'OS' : 'IMEI',
    fields: { company_code: use === 'links' ? code : code.toLowerCase(), os_version, app_version },
    rules: lookupRules,
    refusalText: (message) => message || 'ERROR!',
    report: { company_code: code, os_version, app_version, os: OS },
  });
  if (screen.gone || !outcome.ok || !outcome.data) return false;
  const { url_path, type } = outcome.data;
  if (!url_path) {
    screen.alertDialog('Alert', 'NO URL PATH!');
    return false;
  }
  if (!isLumo() && use !== 'repeat') Global.LINK = `${url_path}/api`;
  if (use !== 'links') storeData('LINK', Global.LINK);
  if (!type) {
    screen.alertDialog('Alert', 'TYPE IS MISSING!');
    return false;
  }
  if (use !== 'links') {
    Global.CURRENT_COMPANY_CODE = code;
    storeData_Encrypt('COMPANY_CODE', code);
  }
  return true;
}

interface SignInCall {
  screen: CallingScreen;
  path: string;
  fields: Fields;
  information?: boolean;
  /** What "user_blocked" says to the user; without it the message shows as it comes. */
  blocked?: string;
  /** A critical version above the installed one stops the sign-in at the update alert. */
  updateGate?: boolean;
}

/** What the server wants to know of the phone that somebody signs in on. */
export const phoneFields = () => ({
  push_token: Global.PUSH_TOKEN,
  os_version: Global.OS_VERSION,
  app_version: Global.APP_VERSION,
});

/**
 * One step of the sign-in. It yields the reply's data; whatever else the server says, or doesn't,
 * is shown here. A success without data counts as a server that can't be reached.
 */
export function signInCall<T>({ screen, path, fields, information, blocked, updateGate }: SignInCall): Promise<Outcome<T>> {
  return callServer<T>({
    screen,
    path,
    token: false,
    fields: { ...fields, ...phoneFields() },
    information,
    policy: policies.signIn,
    refusalText: (message) => (message === 'user_blocked' && blocked) || message,
    gate: updateGate ? mustUpdate : undefined,
  });
}
