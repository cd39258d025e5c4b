import { forgetLeftovers } from '@/platform/leftovers';
import { clearReminder } from '@/platform/localNotifications';
import { forgetAllPictures } from '@/platform/pictureCache';
import { setShortcuts } from '@/platform/shortcuts';
import { dropDialogs } from '../dialogs';
import { forgetForms } from '../keptForms';
import { Global, isLumo } from '../Global';
import { closeSession, closeSideMenu, openRoute } from '../navigation/openRoute';
import { getDeviceInfo, tellServer } from '../server/request';
import { deleteLogoutData } from '../storage/locationTrees';
import { clearStore, encryptData, readData, storeData_Multiple } from '../storage/store';
import { openGate } from './fingerprint';
import { nextSession, sessionMark } from './sessionMark';

/** The end of a session: who is told, what the phone forgets, and what stays. */

const endings = new Set<() => void>();

/**
 * For what has to end with a session while its token still counts, such as a call that rings, and for what lies over all
 * screens. Returns what takes it back.
 */
export function beforeLogout(end: () => void): () => void {
  endings.add(end);
  return () => endings.delete(end);
}

let ended = -1;

/** Once for each session. A guest has none. */
function endWhatRuns(): void {
  if (!Global.TOKEN || ended === sessionMark()) return;
  ended = sessionMark();
  endings.forEach((end) => end());
}

/** Tells the server that the session of this phone ends. False when it can't be told. */
function tellLogout(more: Record<string, string>): boolean {
  const push_token = readData('PUSH_TOKEN', true);
  const language = readData('CURRENT_LANGUAGE', true);
  if (language) Global.LANGUAGE = language === 'BM' ? 'BM' : 'EN';
  if (!Global.INTERNET || !push_token) return false;
  endWhatRuns();
  tellServer(Global.LOGOUT, { push_token, os: Global.OS, ...more });
  return true;
}

/**
 * Ends the session, at the user's wish or because the server ended it, and leaves for the sign-in. Under the second
 * brand it leads to the home, which is open to guests, unless the user is to sign in again.
 */
export function requestLogout(then?: 'sign in'): void {
  tellLogout({ app_version: Global.APP_VERSION, information: getDeviceInfo() });
  leaveSession(then);
}

/** For an account whose end the server knows of: nobody has to tell it. */
export function leaveSession(then?: 'sign in'): void {
  clearLogin();
  // While the menu still lies in front: once another screen does, it would stay open behind it.
  if (Global.DRAWER) closeSideMenu();
  closeSession();
  if (isLumo()) openRoute('HomeScreen', { refreshing: true });
  if (!isLumo() || then) openRoute('LoginScreen');
  Global.DRAWER = false;
}

/**
 * The end of a session that the start finds, or a start without one: the server no longer sends this phone
 * messages. The caller goes on from there. All stays as it is while the server can't be told.
 */
export function requestLogoutSplash(): void {
  Global.DRAWER = false;
  if (!tellLogout({})) return;
  if (Global.TOKEN) closeSession();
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
  endWhatRuns();
  nextSession();
  dropDialogs();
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
  clearReminder().catch((error: unknown) => console.warn('The reminder could not be cleared', error));
  void deleteLogoutData();
}

function clearSessionStore(): void {
  for (const forget of [forgetAllPictures, forgetLeftovers, forgetForms])
    forget().catch((error: unknown) => console.warn('Something of the session stays on the phone', error));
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
