import { installedVersion } from '@/platform/device';
import { getLanguage } from '@/strings/getLanguage';
import { showAlert } from './alerts';
import type { AppUpdateInfo } from './records';
import { storeRecord } from './store';
import { openStorePage } from './storePage';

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
export function checkUpdate(version: string | undefined): 'FORCEUPDATE' | 'NOUPDATE' {
  if (!version || Number(version) === 0 || !version.includes('.')) return 'NOUPDATE';
  const installed = installedVersion().split('.');
  const given = version.split('.');
  for (let part = 0; part < Math.min(installed.length, given.length); part++) {
    const [mine, theirs] = [Number(installed[part]), Number(given[part])];
    if (mine < theirs) return 'FORCEUPDATE';
    if (mine > theirs) return 'NOUPDATE';
  }
  return given.length > installed.length ? 'FORCEUPDATE' : 'NOUPDATE';
}

/** Shows the forced-update alert when the installed app is too old to go on; its button opens the store page. */
export function mustUpdate(info: Partial<AppUpdateInfo>): boolean {
  if (checkUpdate(info.last_critical_app_update_version_owner) !== 'FORCEUPDATE') return false;
  showAlert(getLanguage('ALERT'), withDescription('FORCE_UPDATE_LABEL', info.last_app_update_description_owner), [
    { text: 'OK', onPress: openStorePage },
  ]);
  return true;
}

export function withDescription(key: 'FORCE_UPDATE_LABEL' | 'OPTIONAL_UPDATE_LABEL', description?: string): string {
  return getLanguage(key) + (description ? `\n\n${description}` : '');
}
