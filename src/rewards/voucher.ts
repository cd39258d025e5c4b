import { cbc } from '@noble/ciphers/aes.js';
import { utf8ToBytes } from '@noble/ciphers/utils.js';
import { Global } from '@/core/Global';
import { fromBase64 } from '@/core/helpers/base64';
import type { Id } from '@/core/records';
import { readList, storeRecord } from '@/core/storage/store';

/** The voucher that ends a challenge, as the phone keeps it, and its code. */

/** The server's record of a user who takes part. */
export interface RewardParticipant {
  reward?: { id: Id; reward_item?: string };
  /** The enciphered voucher code. */
  code?: string;
  /** "0000-00-00 00:00:00" until the voucher is redeemed. */
  claimed_at?: string;
}

type Registration = [{ Data: RewardParticipant[] }];

/** Who took part in the challenge; nothing when that isn't known. */
export const participantOf = (reward?: Id): RewardParticipant | undefined =>
  readList<Registration[0]>(`REGISTER_REWARD${reward}`)?.[0]?.Data?.[0];
export const keepParticipants = (reward: Id | undefined, participants: RewardParticipant[]): void =>
  storeRecord(`REGISTER_REWARD${reward}`, [{ Data: participants }] satisfies Registration);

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
