import { appState } from '@/platform/appLife';
import { displayName, installedVersion, model, systemCode, systemVersion, uniqueId } from '@/platform/device';
import { readReachability } from '@/platform/reachability';
import { Global, isLumo } from './Global';
import { portraitMode } from './phone/phone';
import { OpenDatabase } from './storage/queue';
import type { UserProfile } from './records';
import { settings } from './settings';
import { readData, readRecord } from './storage/store';

/** What the first drawing needs to know. It is there at once. */
export function readPhone(): void {
  Global.APPNAME = displayName();
  Global.OS = systemCode();
  Global.STATE = appState();
  Global.MODEL = model();
  Global.OS_VERSION = systemVersion();
  Global.APP_VERSION = installedVersion();
  Global.TOKEN = readRecord<UserProfile>('PROFILE')?.token ?? '';
  Global.CURRENT_COMPANY_CODE = readData('COMPANY_CODE', true);
  Global.DEFECT_MATRIX_ENABLE = readData('DEFECT_MATRIX_STATUS') !== 'NO';
  chooseServer();
}

/** The live server, unless the hidden switch of the sign-in screen chose the one for development. */
function chooseServer(): void {
  const choice = readData('GLOBALLINK');
  if (choice) Global.STATUS = choice !== 'DEV';
  const { live, development } = settings.servers[isLumo() ? 'lumo' : 'tenvara'];
  // Users of the default brand have their company's own server, which the start-up road restores.
  Global.LINK = isLumo() && !Global.STATUS ? development : live;
  Global.LIVE_LINK = Global.TEST_LINK = Global.LINK;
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
  await Promise.all([
    attempt('setup devices', async () => {
      Global.IMEI = `${Global.OS}:${await uniqueId()}`;
    }),
    attempt('Netinfo', async () => {
      Global.INTERNET = await readReachability();
    }),
  ]);
}

let asked: Promise<void> | undefined;

/** What the phone tells a moment later. Done when requests can go out; the database opens by itself. */
export const init = (): Promise<void> => (asked ??= askPhone());
