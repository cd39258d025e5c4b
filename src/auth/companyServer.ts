import { callServer, type CallingScreen, type Outcome } from '@/core/server/call';
import type { Policy } from '@/core/server/policies';
import { Global, isLumo } from '@/core/Global';
import { storeData, storeData_Encrypt } from '@/core/storage/store';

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
  rules?: Partial<Policy>;
}

export type CompanyServer = Outcome<{ url_path?: string; type?: string }>;

/** Asks where the server of the company is. Nothing changes by the answer alone. */
export function lookUpCompany({ screen, code, use, rules }: Lookup): Promise<CompanyServer> {
  const { OS, OS_VERSION: os_version, APP_VERSION: app_version } = Global;
  return callServer({
    screen,
    path: Global.COMPANY_CODE,
    base: Global.LIVE_LINK,
    token: false,
    os: use === 'links' ? 'OS' : 'IMEI',
    fields: { company_code: use === 'links' ? code : code.toLowerCase(), os_version, app_version },
    // What goes out beside the repeated question tells of a broken line.
    rules: { ...lookupRules, ...(use === 'repeat' && { network: 'log' }), ...rules },
    refusalText: (message) => message || 'ERROR!',
    report: { company_code: code, os_version, app_version, os: OS },
  });
}

/** Finds the server of the company, unless it was asked for ahead. Under the default brand every later call goes there. */
export async function findCompanyServer(lookup: Lookup, ahead?: CompanyServer): Promise<boolean> {
  const { screen, code, use } = lookup;
  const outcome = ahead ?? (await lookUpCompany(lookup));
  if (screen.gone) return false;
  if (!outcome.ok) return use === 'repeat' && outcome.why === 'network';
  if (!outcome.data) return false;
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
