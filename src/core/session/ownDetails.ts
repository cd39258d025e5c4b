import type { UserProfile } from '../records';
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
