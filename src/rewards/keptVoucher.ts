import type { Id } from '@/core/records';
import { readList, storeRecord } from '@/core/storage/store';

/** The voucher that ends a challenge, as the phone keeps it. */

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
