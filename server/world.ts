import { randomUUID } from 'node:crypto';
import type { Brand } from './frame';

/** All that one brand's stand-in server knows, in memory: it begins anew with each start. */

export interface User {
  id: number;
  username: string;
  name: string;
  email: string;
  contact: string;
  ic_passport: string;
  role: 'Owner' | 'Resident' | 'Tenant';
  membership_no: string;
  avatar: string;
  blocked?: boolean;
  firstTime?: boolean;
  /** How the one-time code is sent. */
  submitType: 'email' | 'otp';
}

export interface World {
  brand: Brand;
  users: User[];
  /** Session tokens and whom they belong to. */
  sessions: Map<string, User>;
  /** The one-time codes that were sent last. */
  codes: Map<string, string>;
  maintenance: boolean;
  userOf(token: string | null): User | undefined;
  signIn(user: User): string;
  print(line: string): void;
}

export function createWorld(brand: Brand, print: (line: string) => void): World {
  const sessions = new Map<string, User>();
  return {
    brand,
    users: [],
    sessions,
    codes: new Map(),
    maintenance: false,
    userOf: (token) => (token ? sessions.get(token) : undefined),
    signIn(user) {
      const token = randomUUID();
      sessions.set(token, user);
      return token;
    },
    print,
  };
}

/** The record that a signed-in user's app keeps. */
export function profileOf(user: User, token: string) {
  const { id, name, email, avatar, contact, ic_passport, membership_no, role, firstTime } = user;
  const roles = [{ id: ['Owner', 'Resident', 'Tenant'].indexOf(role) + 1, display_name: role }];
  return { token, id, name, email, avatar, contact, ic_passport, membership_no, roles, client_id: 3, ftl: firstTime ? 1 : 0 };
}
