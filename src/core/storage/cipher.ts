import { cbc } from '@noble/ciphers/aes.js';
import { concatBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { md5 } from '@noble/hashes/legacy.js';
import { getRandomBytes } from 'expo-crypto';
import { fromBase64, toBase64 } from '../helpers/base64';

const magic = utf8ToBytes('Salted__');
/** Refuses what is no text: the padding of one in 256 wrong values looks right. */
const utf8 = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true });

/** OpenSSL's key derivation: MD5, one round, 32 bytes of key and 16 of initialisation vector. */
function deriveKey(passphrase: string, salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(passphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  return { key: concatBytes(first, second), iv: md5(concatBytes(second, secret)) };
}

/** AES-256-CBC under a passphrase, in the form of `openssl enc -aes-256-cbc -md md5 -base64 -A`. */
export function encipher(text: string, passphrase: string): string {
  const salt = getRandomBytes(8);
  const { key, iv } = deriveKey(passphrase, salt);
  return toBase64(concatBytes(magic, salt, cbc(key, iv).encrypt(utf8ToBytes(text))));
}

/** Throws when the value is damaged or was written under another passphrase. */
export function decipher(value: string, passphrase: string): string {
  const bytes = fromBase64(value);
  if (!magic.every((byte, index) => bytes[index] === byte)) throw new Error('Not an enciphered value');
  const { key, iv } = deriveKey(passphrase, bytes.subarray(8, 16));
  return utf8.decode(cbc(key, iv).decrypt(bytes.subarray(16)));
}
