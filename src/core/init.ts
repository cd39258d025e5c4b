import { applicationName, installedVersion, model, systemCode, systemVersion, uniqueId } from '@/platform/device';
import { readReachability } from '@/platform/reachability';
import { Global, isLumo } from './Global';
import { portraitMode } from './phone/phone';
import { forgetOldForms } from './keptForms';
import { OpenDatabase } from './storage/database';
import type { UserProfile } from './records';
import { chooseServer } from './server/serverBase';
import { restoreSession } from './session/session';
import { readData, readRecord } from './storage/store';

/** What the first drawing needs to know. It is there at once. */
export function readPhone(): void {
  Global.APPNAME = applicationName();
  Global.OS = systemCode();
  Global.MODEL = model();
  Global.OS_VERSION = systemVersion();
  Global.APP_VERSION = installedVersion();
  Global.TOKEN = readRecord<UserProfile>('PROFILE')?.token ?? '';
  Global.CURRENT_COMPANY_CODE = readData('COMPANY_CODE', true);
  Global.DEFECT_MATRIX_ENABLE = readData('DEFECT_MATRIX_STATUS') !== 'NO';
  const choice = readData('GLOBALLINK');
  chooseServer(choice ? choice !== 'DEV' : Global.STATUS);
  // Users of the default brand have their company's own server, from the first moment: a call for help may go on from before,
  // while the app was swiped away.
  const link = readData('LINK');
  if (!isLumo() && link) Global.LINK = link;
}

async function attempt(what: string, step: () => Promise<unknown>): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.warn(`error ${what}`, error);
  }
}

async function askPhone(): Promise<void> {
  void attempt('get portraitMode', portraitMode);
  void attempt('open db', OpenDatabase);
  void attempt('forget old forms', async () => forgetOldForms());
  await attempt('setup devices', async () => {
    Global.IMEI = `${Global.OS}:${await uniqueId()}`;
  });
}

let asked: Promise<void> | undefined;

const readConnection = () =>
  attempt('Netinfo', async () => {
    Global.INTERNET = await readReachability();
  });

/**
 * What the phone tells a moment later. Done when requests can go out; the database opens by itself. A message may have
 * started the app long before somebody opens it: the connection is another one by then.
 */
export async function init(): Promise<void> {
  asked ??= askPhone();
  await Promise.all([asked, readConnection()]);
}

/** What a message or a call needs that the system may hand over before any screen: the phone and the session. */
export async function initWithoutScreen(): Promise<void> {
  if (!Global.OS) readPhone();
  await init();
  restoreSession();
}
