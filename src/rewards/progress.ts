import type { Id } from '@/core/records';
import { readPlain, readRecord, storeData, storeRecord } from '@/core/storage/store';

/**
 * What the phone keeps of each challenge: whether it was accepted, the step that is due, what a survey asked
 * the user, and the voucher. All of it goes at logout.
 */

/** Who answered a survey: the voucher is claimed in that name. */
export interface RewardSurveyCapture {
  survey_id?: string;
  /** Empty for a guest. */
  user_id: Id;
  reward_id: Id;
  name?: string;
  email?: string;
  country_code?: string;
  phone?: string;
}

/** The server's record of a user who takes part. */
export interface RewardParticipant {
  reward?: { id: Id; reward_item?: string };
  /** The enciphered voucher code. */
  code?: string | null;
  /** "0000-00-00 00:00:00" until the voucher is redeemed. */
  claimed_at?: string | null;
}

export const isAccepted = (reward: Id): boolean => readPlain(`REWARDS_ACCEPTS${reward}`) === true;
export const acceptChallenge = (reward: Id): boolean => storeData(`REWARDS_ACCEPTS${reward}`, 'true');

/** The number of the step that is due. Servers and older entries have it as a text too. */
export const stepOf = (reward: Id): number => Number(readPlain(`REWARD_STEP${reward}`)) || 1;
/** False when the phone can't keep it. */
export const storeStep = (reward: Id, step: number): boolean => storeData(`REWARD_STEP${reward}`, JSON.stringify(step));
/** A step is done: the next one is due. */
export const passStep = (reward: Id, step: Id): boolean => storeStep(reward, Number(step) + 1);

export const captureOf = (reward: Id) => readPlain<RewardSurveyCapture>(`REWARD_DATA${reward}`);
export const keepCapture = (capture: RewardSurveyCapture): boolean =>
  storeData(`REWARD_DATA${capture.reward_id}`, JSON.stringify(capture));

type Registration = [{ Data: RewardParticipant[] }];

/** Who took part in the challenge; nothing when that isn't known. */
export const participantOf = (reward: Id): RewardParticipant | undefined =>
  readRecord<Registration>(`REGISTER_REWARD${reward}`)?.[0]?.Data?.[0];
export const keepParticipants = (reward: Id, participants: RewardParticipant[]): void =>
  storeRecord(`REGISTER_REWARD${reward}`, [{ Data: participants }] satisfies Registration);
