import { installedVersion } from '@/platform/device';
import { getLanguage } from './getLanguage';
import { appDialogs } from './dialogs';
import { Global } from './Global';
import { now } from './helpers/dates';
import { emergencyInFront } from './navigation/openRoute';
import type { AppUpdateInfo } from './records';
import { readData, readRecord, storeData_Encrypt, storeRecord } from './storage/store';
import { clickToUpdate } from './appStorePage';

const members = [
  'last_app_update_version_owner',
  'last_app_update_description_owner',
  'last_critical_app_update_version_owner',
  'last_critical_app_update_description_owner',
] as const;

/** Keeps the update versions of a reply, when it carries all four members. */
export function saveLatestVersion(appData: Partial<AppUpdateInfo> | undefined): void {
  if (!appData || members.some((member) => appData[member] == null)) return;
  storeRecord('APP_UPDATE', Object.fromEntries(members.map((member) => [member, appData[member]])));
}

/** "FORCEUPDATE" when the installed app is older than the given version. */
export function checkUpdate(version: string | number | undefined): 'FORCEUPDATE' | 'NOUPDATE' {
  const installed = installedVersion().split('.');
  const given = String(version ?? '').split('.');
  if (Number(version) === 0 || given.length < 2) return 'NOUPDATE';
  for (let part = 0; part < Math.min(installed.length, given.length); part++) {
    const [mine, theirs] = [Number(installed[part]), Number(given[part])];
    if (mine < theirs) return 'FORCEUPDATE';
    if (mine > theirs) return 'NOUPDATE';
  }
  return given.length > installed.length ? 'FORCEUPDATE' : 'NOUPDATE';
}

type Versions = Partial<AppUpdateInfo>;

/** The alert that runs until its answer has been carried out. Whoever finds the same meanwhile adds no second one. */
let demand: Promise<void> | undefined;

/**
 * Shows the forced-update alert when the installed app is too old to go on, and keeps the versions.
 * The caller then stops; as the `gate` of a server call it does so by itself.
 */
export function mustUpdate(info: Versions): boolean {
  if (checkUpdate(info.last_critical_app_update_version_owner) !== 'FORCEUPDATE') return false;
  saveLatestVersion(info);
  demand ??= appDialogs
    .tell(getLanguage('ALERT'), withDescription('FORCE_UPDATE_LABEL', info.last_app_update_description_owner))
    .then(clickToUpdate)
    .finally(() => (demand = undefined));
  return true;
}

/** The app came to the front: one that is too old says so again, whatever screen it left open. */
export function remindOfForcedUpdate(): void {
  const versions = readRecord<AppUpdateInfo>('APP_UPDATE');
  if (versions) mustUpdate(versions);
}

let offer: Promise<boolean> | undefined;

/** Somebody calls for help, or is called: that is no moment for versions. The next list of units offers the update again. */
const isUrgent = () => Global.BLN_SHORTCUT || Global.INTERCOM_DETAILS.length > 0 || emergencyInFront();

/** Asks, once a day, whether to update now. False when the user does so; everybody else goes on. */
export async function offerUpdate(info: Versions): Promise<boolean> {
  if (checkUpdate(info.last_app_update_version_owner) !== 'FORCEUPDATE') return true;
  if (isUrgent() || readData('APP_CURRENT', true) === now('YYYY-MM-DD')) return true;
  offer ??= ask(withDescription('OPTIONAL_UPDATE_LABEL', info.last_critical_app_update_description_owner)).finally(
    () => (offer = undefined),
  );
  return offer;
}

async function ask(message: string): Promise<boolean> {
  if (await appDialogs.askYesNo({ message })) {
    await clickToUpdate();
    return false;
  }
  storeData_Encrypt('APP_CURRENT', now('YYYY-MM-DD'));
  return true;
}

function withDescription(key: 'FORCE_UPDATE_LABEL' | 'OPTIONAL_UPDATE_LABEL', description?: string): string {
  return getLanguage(key) + (description ? `\n\n${description}` : '');
}
