import { askForNotifications, readPushToken } from '@/platform/push';
import { Global } from '../Global';
import { getDeviceInfo, tellServer } from '../server/request';
import { storeData_Encrypt } from '../storage/store';

/** Asks for the permission to notify and, once it is given, registers this phone with the server. Never fails. */
export async function checkNotificationPermission(): Promise<void> {
  try {
    if ((await askForNotifications()) || (await askForNotifications())) await getPushToken();
  } catch (error) {
    console.warn('No push messages', error);
  }
}

async function getPushToken(): Promise<void> {
  const token = await readPushToken();
  if (!token) return;
  Global.PUSH_TOKEN = token;
  storeData_Encrypt('PUSH_TOKEN', token);
  if (!Global.INTERNET) return;
  const { OS_VERSION: os_version, APP_VERSION: app_version } = Global;
  tellServer(Global.PT, { push_token: token, os_version, app_version, information: getDeviceInfo() });
}
