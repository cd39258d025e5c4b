import { createCipheriv, createHash, randomBytes } from 'node:crypto';
import { day } from '../server/data/dates';
import { toJson, type StandIn } from '../server/frame';
import type { User } from '../server/world';

/** What the app's store on the phone holds once a sample user has signed in, as it is written there. */
export function storedSession({ world, origin }: StandIn, username: string): { user: User; entries: Record<string, string> } {
  const user = world.user(username);
  const profile = { ...world.profile(user), token: world.signIn(user) };
  const [role] = profile.roles;
  // Today's reminder to rate has been shown for every unit: it would stand in the way of most tests.
  const reminded = world.projects.flatMap(({ units }) => units.map(({ id }) => ({ unit_id: String(id), date: day(0) })));
  const enciphered = {
    COMPANY_CODE: 'A1T',
    USERNAME: user.username,
    USERROLE: role.display_name,
    USERROLEID: String(role.id),
    TOKEN: profile.token,
    PROFILE: toJson(profile, origin),
    FTL_MODE: user.firstTime ? 'YES' : 'NO',
  };
  const entries = {
    LINK: `${origin}/api`,
    CLIENT_ID: String(profile.client_id),
    LOGIN: 'YES',
    RATE_DATE: JSON.stringify(reminded),
    ...Object.fromEntries(Object.entries(enciphered).map(([key, text]) => [key, encipher(key, text)])),
  };
  return { user, entries };
}

/** As the app enciphers an entry: AES-256-CBC under the reversed key, in OpenSSL's salted form. */
export function encipher(entry: string, text: string): string {
  const salt = randomBytes(8);
  const secret = Buffer.concat([Buffer.from(entry).reverse(), salt]);
  const digest = (before: Buffer) => createHash('md5').update(before).update(secret).digest();
  const first = digest(Buffer.alloc(0));
  const second = digest(first);
  const cipher = createCipheriv('aes-256-cbc', Buffer.concat([first, second]), digest(second));
  return Buffer.concat([Buffer.from('Salted__'), salt, cipher.update(text), cipher.final()]).toString('base64');
}
