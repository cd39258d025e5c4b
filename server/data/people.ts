import type { Brand } from '../frame';
import type { Purchaser, User } from '../world';

/** The people who can sign in, by username; `purpose` is what the start of the server prints. */

type Person = Partial<User> & Pick<User, 'username' | 'name' | 'purpose'>;

const people: Person[] = [
  { username: 'owner', name: 'Nur Aisyah binti Rahman', purpose: 'owner of six units in two projects: every state of a unit' },
  { username: 'single', name: 'Lim Wei Jian', purpose: 'owner of one unit, codes by SMS', submitType: 'otp' },
  { username: 'joint', name: 'Faizal bin Osman', purpose: "joint owner of the owner's first unit" },
  { username: 'agent', name: 'Priya a/p Subramaniam', purpose: "representative of the owner's first unit" },
  { username: 'resident', name: 'Hafiz bin Rahman', role: 'Resident', purpose: "resident in the owner's first unit" },
  { username: 'tenant', name: 'Chloe Tan Hui Min', role: 'Tenant', purpose: "tenant in the owner's first unit", contact: '' },
  { username: 'many', name: 'Dato’ Kamal bin Idris', purpose: 'owner of units in eight projects' },
  { username: 'first', name: 'Siti Mariam binti Zainal', purpose: 'owner who signs in for the first time', firstTime: true },
  { username: 'empty', name: 'Gopal a/l Nathan', purpose: 'owner without any unit yet' },
  { username: 'blocked', name: 'Jason Wong Kah Seng', purpose: 'blocked account', blocked: true },
  {
    username: 'public',
    name: 'Tan Mei Ling',
    role: 'Public',
    purpose: 'signed up as a member of the public; may claim a purchase',
  },
];

/** Buyers whom the developer has recorded, but who have no account yet. */
export const samplePurchasers = (brand: Brand): Purchaser[] => [
  {
    id: 701,
    ic_passport: '920318105533',
    name: 'Tan Mei Ling',
    email: `meiling.${brand}@example.com`,
    contact: '105552207',
    dial_code: '+60',
    units: [1008],
  },
  { id: 702, ic_passport: 'K1234567X', name: 'Arjun Menon', email: '', contact: '105552244', dial_code: '+60', units: [1009] },
];

const birthDays = ['880214', '910730', '851102', '900419', '961225', '990308', '640917', '930611', '790523', '870105'];

export function samplePeople(brand: Brand): User[] {
  return people.map((person, index) => ({
    id: 501 + index,
    email: `${person.username}.${brand}@example.com`,
    contact: `6010555${String(1201 + index * 37)}`,
    ic_passport: index in birthDays ? `${birthDays[index]}10${5120 + index * 3}` : '',
    role: 'Owner',
    membership_no: `${brand === 'lumo' ? 'LM' : 'TV'}${String(20418 + index * 7).padStart(8, '0')}`,
    avatar: ['owner', 'resident', 'many'].includes(person.username) ? `/media/people/${person.username}.png` : '',
    submitType: 'email',
    ...person,
  }));
}
