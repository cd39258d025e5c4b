import { forgetAllPictures } from '@/platform/pictureCache';
import { askForNotifications, readPushToken } from '@/platform/push';
import { setShortcuts } from '@/platform/shortcuts';
import { Global, isLumo } from '../Global';
import { closeSideMenu, openRoute } from '../navigation/openRoute';
import { deleteLogoutData } from '../storage/locationTrees';
import { sameId, type UserProfile } from '../records';
import { clearNotificationReminder } from '../phone/reminder';
import { getDeviceInfo, tellServer } from '../server/request';
import { openGate } from './gate';
import { nextSession } from './sessionMark';
import {
  clearStore,
  encryptData,
  readData,
  readRecord,
  storeData,
  storeData_Encrypt,
  storeData_Multiple,
  storeRecord,
} from '../storage/store';

/** The signed-in session: written at sign-in, rebuilt at each start, cleared at its end. */

const present = <T>(value: T | null | undefined): value is T => value !== null && value !== undefined;

/** What of a profile the running app reads, each member where the profile has it. */
export function adoptProfile({ id, name, email, avatar, roles, membership_no }: UserProfile): void {
  if (present(id)) Global.USER_ID = id;
  if (present(name)) Global.SIDEMENU_NAME = name;
  if (present(email)) Global.SIDEMENU_EMAIL = email;
  if (present(avatar)) Global.SIDEMENU_IMAGE = avatar;
  if (membership_no) Global.ENCRYPTED_USER = membership_no;
  const role = roles?.[0];
  if (role) {
    Global.ROLE_USER = role.display_name;
    Global.ROLEUSER_ID = role.id;
  }
}

/** Takes a newer copy of the signed-in user's profile. What it leaves out, such as the token, stays as it was. */
export function keepProfile(profile: UserProfile): void {
  const stored = readRecord<UserProfile>('PROFILE');
  if (profile.token) Global.TOKEN = profile.token;
  // The next start takes the session from these entries.
  storeData_Encrypt('TOKEN', Global.TOKEN);
  storeRecord('PROFILE', { ...stored, ...profile, token: profile.token || stored?.token || Global.TOKEN });
  adoptProfile(profile);
}

/**
 * Begins the session of the user in a sign-in reply, in `Global` and in the store. Without a token
 * there is no session: then nothing is written and the answer is false.
 */
export function writeSession(profile: UserProfile, username: string): boolean {
  if (!profile.token) return false;
  const before = readRecord<UserProfile>('PROFILE');
  if (before && !sameId(before.id, profile.id)) clearOthersSession();
  nextSession();
  openGate();
  if (!isLumo() && present(profile.client_id)) {
    Global.CLIENT_ID = profile.client_id;
    storeData('CLIENT_ID', String(profile.client_id));
  }
  Global.TOKEN = profile.token;
  adoptProfile(profile);
  Global.ENCRYPTED_USER = profile.membership_no ?? '';
  const firstTime = String(profile.ftl) === '1';
  Global.FTL = firstTime ? 'YES' : '';
  if (firstTime) Global.FIRSTTIME = true;

  const entries: [string, string][] = [
    ['LIANJIE', Global.LINK],
    ['USERNAME', username],
    ['USERROLE', Global.ROLE_USER],
    ['USERROLEID', String(Global.ROLEUSER_ID)],
    ['TOKEN', Global.TOKEN],
    ['PROFILE', JSON.stringify(profile)],
    ['FTL_MODE', firstTime ? 'YES' : 'NO'],
  ];
  storeData_Multiple(entries.map(([key, text]) => [key, encryptData(key, text)]));
  storeData('LOGIN', 'YES');
  Global.LOGINDETECTED = true;
  return true;
}

/**
 * After a refused fingerprint somebody else may sign in over a session that nobody has ended. What the phone
 * keeps of it is not theirs; the server that they have just found is.
 */
function clearOthersSession(): void {
  const { LINK } = Global;
  const server = ['LINK', 'COMPANY_CODE', 'GLOBALLINK'].map((key): [string, string] => [key, readData(key)]);
  clearLogin();
  Global.LINK = LINK;
  storeData_Multiple(server);
}

/** Takes the stored session up again; false when there is none. */
export function restoreSession(): boolean {
  const link = readData('LINK');
  if (!isLumo() && link) Global.LINK = link;
  Global.FTL = readData('FTL_MODE', true) === 'YES' ? 'YES' : '';
  const profile = readRecord<UserProfile>('PROFILE');
  if (!profile) return false;
  adoptProfile(profile);
  // A later refresh of the profile may have come without the token.
  const token = profile.token || readData('TOKEN', true);
  if (token) Global.TOKEN = token;
  return !!token;
}

/** Tells the server that the session of this phone ends. False when it can't be told. */
function tellLogout(more: Record<string, string>): boolean {
  const push_token = readData('PUSH_TOKEN', true);
  const language = readData('CURRENT_LANGUAGE', true);
  if (language) Global.LANGUAGE = language === 'BM' ? 'BM' : 'EN';
  if (!Global.INTERNET || !push_token) return false;
  tellServer(Global.LOGOUT, { push_token, os: Global.OS, ...more });
  return true;
}

/** Ends the session, at the user's wish or because the server ended it, and leaves for the sign-in or the guest home. */
export function requestLogout(): void {
  tellLogout({ app_version: Global.APP_VERSION, information: getDeviceInfo() });
  clearLogin();
  // While the menu still lies in front: once another screen does, it would stay open behind it.
  if (Global.DRAWER) closeSideMenu();
  if (isLumo()) openRoute('HomeScreen', { refreshing: true });
  else openRoute('LoginScreen');
  Global.DRAWER = false;
}

/**
 * The end of a session that the start finds, or a start without one: the server no longer sends this phone
 * messages. The caller goes on from there. All stays as it is while the server can't be told.
 */
export function requestLogoutSplash(): void {
  Global.DRAWER = false;
  if (!tellLogout({})) return;
  forgetSession();
  // After a start without a session the store holds only what belongs to a guest.
  if (readData('LOGIN') === 'YES') clearSessionStore();
}

/** Clears the session on this phone. The offline queue stays, and so do some entries of the store. */
export function clearLogin(): void {
  forgetSession();
  clearSessionStore();
}

/** `VOIP_PUSHTOKEN` stays: it is the phone's, iOS gives it once, and the next sign-in sends it. */
function forgetSession(): void {
  nextSession();
  openGate();
  Object.assign(Global, {
    TOKEN: '',
    LOGINDETECTED: false,
    FTL: '',
    LOGOUT_LABEL: true,
    PROJECT_ID: '',
    PROJECT_NAME: '',
    PROJECT_IMAGE: '',
    UNIT_ID: '',
    UNIT_NAME: '',
    SIDEMENU_IMAGE: '',
    SIDEMENU_NAME: '',
    SIDEMENU_EMAIL: '',
    SIDEMENU_CONTENT: true,
    CURRENT_PAGE: '',
    INTERCOM_DETAILS: [],
    BLN_SHORTCUT: false,
  } satisfies Partial<typeof Global>);
  setShortcuts([]);
  void clearNotificationReminder();
  void deleteLogoutData();
}

function clearSessionStore(): void {
  forgetAllPictures().catch((error: unknown) => console.warn('Kept pictures stay on the phone', error));
  const server = readData('SERVER_STATUS', true);
  if (!server) Global.LINK = Global.LIVE_LINK;
  const lasting: [string, string][] = [
    ['SERVER_STATUS', server || 'LIVE'],
    ['EMAIL', readData('EMAIL', true)],
    ['USERNAME', readData('USERNAME', true)],
    ['CURRENT_LANGUAGE', Global.LANGUAGE],
    // An issue form that was open when the session ended; only its own user gets it back.
    ['ISSUE_DRAFTS', readData('ISSUE_DRAFTS', true)],
  ];
  clearStore();
  storeData_Multiple(lasting.map(([key, text]) => [key, encryptData(key, text)]));
}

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
