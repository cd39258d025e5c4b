import { keyValueStore } from '@/platform/keyValueStore';
import { withoutNulls } from '../withoutNulls';
import { decipher, encipher } from './cipher';

/**
 * The app's persistent entries: plain texts, or texts enciphered under a passphrase made from the
 * entry's own key. A damaged entry reads as a missing one.
 */

export function reverseString(text?: string | null): string {
  return Array.from(text ?? '')
    .reverse()
    .join('');
}

/**
 * Phones run this code without a compiler, so their ciphers are slow. The texts that were read or written
 * last stay at hand, and one that hasn't changed isn't written again.
 */
const atHand = new Map<string, string>();

function keepAtHand(key: string, text: string): void {
  atHand.set(key, text);
  const [oldest = ''] = atHand.keys();
  if (atHand.size > 20) atHand.delete(oldest);
}

/** False when the entry could not be stored. */
export function storeData(key: string, text: string): boolean {
  atHand.delete(key);
  return keyValueStore.set(key, text);
}

/** The value that `storeData_Encrypt` would write, for writers of several entries at once. */
export function encryptData(key: string, text: string): string {
  return encipher(text, reverseString(key));
}

/** False when there is no room. */
export function storeData_Encrypt(key: string, text: string): boolean {
  distrusted.delete(key);
  if (atHand.get(key) === text) return true;
  const stored = storeData(key, encryptData(key, text));
  if (stored) keepAtHand(key, text);
  return stored;
}

export function storeData_Multiple(entries: [key: string, value: string][]): void {
  for (const [key, value] of entries) storeData(key, value);
}

/** Deciphers a value read under that key; empty when it can't be. */
export function getData_Decrypt(key: string, value: string | null | undefined): string {
  if (!value) return '';
  try {
    return decipher(value, reverseString(key));
  } catch {
    return '';
  }
}

/** The entry's text, deciphered when asked to; empty when there is none. */
export async function getData(key: string, enciphered = false): Promise<string> {
  return readData(key, enciphered);
}

/** As `getData`, at once. */
export function readData(key: string, enciphered = false): string {
  const known = enciphered && atHand.get(key);
  if (known) return known;
  const value = keyValueStore.get(key);
  if (!enciphered) return value ?? '';
  const text = getData_Decrypt(key, value);
  keepAtHand(key, text);
  return text;
}

/** What was read since a page was opened. */
const readLately = new Set<string>();
/** What a page couldn't be drawn from: it counts as missing until it is written anew. */
const distrusted = new Set<string>();
/** What only this phone has, by how its keys begin. */
const ownEntries = [
  'PROFILE',
  'ISSUE_DRAFTS',
  'FORMS',
  'SYNC_SELECTEDUNITS',
  'CALLS_OVER',
  'PUSH_NOTIFICATION',
  'REGISTEREVENT',
  'CHECKINEVENT',
];

export const noteNewPage = (): void => readLately.clear();

/** A page that can't be drawn is loaded anew, and not from what it has read. */
export function distrustKept(): void {
  readLately.forEach((key) => ownEntries.some((own) => key.startsWith(own)) || distrusted.add(key));
}

function readKept(key: string): unknown {
  readLately.add(key);
  return distrusted.has(key) ? undefined : parse(readData(key, true));
}

/** An enciphered record; nothing when the entry is missing or damaged, or holds something else. */
export function readRecord<T extends object>(key: string): T | undefined {
  const record = readKept(key);
  return typeof record === 'object' && !Array.isArray(record) ? (record as T) : undefined;
}

/** An enciphered list; nothing when the entry is missing or damaged, or holds something else. */
export function readList<T>(key: string): T[] | undefined {
  const list = readKept(key);
  return Array.isArray(list) ? (list as T[]) : undefined;
}

/** What an entry holds that is kept as plain JSON. */
export const readPlain = <T>(key: string): T | undefined => parse(readData(key)) as T | undefined;

function parse(text: string): unknown {
  if (!text) return undefined;
  try {
    return withoutNulls(JSON.parse(text) as unknown) ?? undefined;
  } catch {
    return undefined;
  }
}

/** Keeps a record or list as enciphered JSON. */
export function storeRecord(key: string, record: unknown): void {
  storeData_Encrypt(key, JSON.stringify(record));
}

const waiting = new Map<string, ReturnType<typeof setTimeout>>();

/**
 * Keeps a record half a second later, wherever the user is by then: enciphering takes phones a while, and a long list is
 * drawn first.
 */
export function storeSoon(key: string, record: unknown): void {
  clearTimeout(waiting.get(key));
  waiting.set(
    key,
    setTimeout(() => storeRecord(key, record), 500),
  );
}

export function removeData(key: string): void {
  clearTimeout(waiting.get(key));
  atHand.delete(key);
  keyValueStore.remove(key);
}

export function clearMultipleData(keys: string[]): void {
  for (const key of keys) removeData(key);
}

export function clearStore(): void {
  distrusted.clear();
  waiting.forEach((timer) => clearTimeout(timer));
  atHand.clear();
  keyValueStore.clear();
}
