import type { Id } from '@/core/records';
import { isOwnEntry } from '@/core/session/ownDetails';
import { clearMultipleData, readPlain, storeData } from '@/core/storage/store';

/**
 * What the phone keeps of each challenge: whether it was accepted, the step that is due, and what a survey
 * asked the user. All of it goes at logout, as the voucher does.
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

export const isAccepted = (reward?: Id): boolean => readPlain(`REWARDS_ACCEPTS${reward}`) === true;
export const acceptChallenge = (reward?: Id): boolean => storeData(`REWARDS_ACCEPTS${reward}`, 'true');

/** The number of the step that is due. Servers and older entries have it as a text too. */
export const stepOf = (reward?: Id): number => Number(readPlain(`REWARD_STEP${reward}`)) || 1;
/** False when the phone can't keep it. */
export const storeStep = (reward: Id | undefined, step: number): boolean =>
  storeData(`REWARD_STEP${reward}`, JSON.stringify(step));
/** A step is done: the next one is due. */
export const passStep = (reward: Id | undefined, step: Id): boolean => storeStep(reward, Number(step) + 1);

export const captureOf = (reward?: Id) => readPlain<RewardSurveyCapture>(`REWARD_DATA${reward}`);
export const keepCapture = (capture: RewardSurveyCapture): boolean =>
  storeData(`REWARD_DATA${capture.reward_id}`, JSON.stringify(capture));

/** A guest's challenge isn't that of somebody else who signs in after them: it begins anew. */
export function forgetOthers(reward?: Id): void {
  const capture = captureOf(reward);
  if (capture && !isOwnEntry(capture))
    clearMultipleData(['REWARDS_ACCEPTS', 'REWARD_STEP', 'REWARD_DATA', 'REGISTER_REWARD'].map((entry) => `${entry}${reward}`));
}
