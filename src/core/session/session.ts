import { beginAnew, Global, isLumo } from '../Global';
import { sameId, type UserProfile } from '../records';
import { deletionUnanswered } from './expiry';
import { openGate } from './fingerprint';
import { clearLogin } from './logout';
import { nextSession } from './sessionMark';
import {
  encryptData,
  readData,
  readRecord,
  removeData,
  storeData,
  storeData_Encrypt,
  storeData_Multiple,
  storeRecord,
} from '../storage/store';

/** The signed-in session: written at sign-in, rebuilt at each start, cleared at its end. */

const present = <T>(value: T | null | undefined): value is T => value !== null && value !== undefined;

/** What of a profile the running app reads. What was emptied is empty here, too. */
export function adoptProfile({ id, name, email, avatar, roles, membership_no }: UserProfile): void {
  if (present(id)) Global.USER_ID = id;
  Object.assign(Global, { SIDEMENU_NAME: name ?? '', SIDEMENU_EMAIL: email ?? '', SIDEMENU_IMAGE: avatar ?? '' });
  if (membership_no) Global.ENCRYPTED_USER = membership_no;
  const role = roles?.[0];
  if (role) {
    Global.ROLE_USER = role.display_name;
    Global.ROLEUSER_ID = role.id;
  }
}

/** Takes a newer copy of the signed-in user's profile in place of the old one. Only what makes the session stays where it is missing. */
export function keepProfile(profile: UserProfile): void {
  const { token, id, roles, membership_no } = readRecord<UserProfile>('PROFILE') ?? {};
  if (profile.token) Global.TOKEN = profile.token;
  // Whose account has ended gets none: the request for that has never arrived.
  removeData(deletionUnanswered);
  // The next start takes the session from these entries.
  storeData_Encrypt('TOKEN', Global.TOKEN);
  storeRecord('PROFILE', {
    id,
    membership_no,
    ...profile,
    roles: profile.roles?.length ? profile.roles : roles,
    token: profile.token || token || Global.TOKEN,
  });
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
  beginAnew();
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
  Global.FTL = readData('FTL_MODE', true) === 'YES' ? 'YES' : '';
  const profile = readRecord<UserProfile>('PROFILE');
  if (!profile) return false;
  adoptProfile(profile);
  // A later refresh of the profile may have come without the token.
  const token = profile.token || readData('TOKEN', true);
  if (token) Global.TOKEN = token;
  return !!token;
}
