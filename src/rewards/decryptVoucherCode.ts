import { cbc } from '@noble/ciphers/aes.js';
import { utf8ToBytes } from '@noble/ciphers/utils.js';
import { Global } from '@/core/Global';
import { fromBase64 } from '@/core/helpers/base64';

const utf8 = new TextDecoder('utf-8', { fatal: true });

const text = (bytes: Uint8Array) => utf8.decode(bytes);

/**
 * The code of a voucher, which the server sends enciphered: base64 of a JSON record whose `value` holds, under
 * AES-256-CBC, a text in PHP's serialized form such as `s:6:"ABC123";`. Nothing when it can't be read.
 */
export function decypt(encrypted: string): string | undefined {
  try {
    const { iv, value } = JSON.parse(text(fromBase64(encrypted))) as { iv: string; value: string };
    const key = fromBase64(Global.ENCRYPTKEY);
    const clear = cbc(key, fromBase64(iv)).decrypt(fromBase64(value));
    const [, length, code = ''] = /^s:(\d+):"(.*)";$/s.exec(text(clear)) ?? [];
    return Number(length) === utf8ToBytes(code).length ? code : undefined;
  } catch (error) {
    console.warn('The voucher code could not be read', error);
    return undefined;
  }
}
