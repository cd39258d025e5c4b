import { keyValueStore } from '@/platform/keyValueStore';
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

export function storeData(key: string, text: string): void {
  keyValueStore.set(key, text);
}

/** The value that `storeData_Encrypt` would write, for writers of several entries at once. */
export function encryptData(key: string, text: string): string {
  return encipher(text, reverseString(key));
}

export function storeData_Encrypt(key: string, text: string): void {
  storeData(key, encryptData(key, text));
}

export function storeData_Multiple(entries: [key: string, value: string][]): void {
  for (const [key, value] of entries) keyValueStore.set(key, value);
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
  const value = keyValueStore.get(key);
  return enciphered ? getData_Decrypt(key, value) : (value ?? '');
}

/** An enciphered record or list; nothing when the entry is missing or damaged. */
export function readRecord<T>(key: string): T | undefined {
  const text = readData(key, true);
  if (!text) return undefined;
  try {
    return JSON.parse(text) as T;
  } catch {
    return undefined;
  }
}

/** Keeps a record or list as enciphered JSON. */
export function storeRecord(key: string, record: unknown): void {
  storeData_Encrypt(key, JSON.stringify(record));
}

export function removeData(key: string): void {
  keyValueStore.remove(key);
}

export function clearMultipleData(keys: string[]): void {
  for (const key of keys) keyValueStore.remove(key);
}

export function clearStore(): void {
  keyValueStore.clear();
}
