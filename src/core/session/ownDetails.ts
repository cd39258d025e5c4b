import { samePhone } from '../helpers/phoneNumbers';
import { sameEmail } from '../helpers/text';
import { sameId, type Id, type UserProfile } from '../records';
import { readRecord } from '../storage/store';

/**
 * What the signed-in user's profile has for the fields of a form: texts, empty where it has none. It is
 * there at once. A form that takes it into its first state never writes over what somebody has typed:
 *
 *     state = { strName: this.own.name, … }
 */
export function ownDetails() {
  const { id, name, email, contact, ic_passport, avatar } = readRecord<UserProfile>('PROFILE') ?? {};
  // A number may come as one.
  const text = (value?: string) => String(value ?? '');
  return {
    id: id ?? '',
    name: text(name),
    email: text(email),
    contact: text(contact),
    ic_passport: text(ic_passport),
    avatar: text(avatar),
  };
}

interface Entered {
  /** Who was signed in then; nobody for a guest. */
  user_id?: Id;
  phone?: string;
  email?: string;
}

/**
 * Whether what somebody entered on this phone counts for its present user. What a guest has left, such as a registration,
 * is that of whoever signs in next only where phone or e-mail are theirs.
 */
export function isOwnEntry({ user_id, phone, email }: Entered): boolean {
  const own = ownDetails();
  return !own.id || sameId(user_id, own.id) || samePhone(phone, own.contact) || sameEmail(email, own.email);
}
