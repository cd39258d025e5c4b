import { Global } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { asList, sameId, type RewardRecord } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { captureOf } from './challengeProgress';
import { keepParticipants, participantOf, type RewardParticipant } from './keptVoucher';

/** What the server answers to whoever takes part: in one of two lists, the first of which counts only with a message. */
export interface Registration {
  message?: string;
  data?: RewardParticipant[];
  reward_participant?: RewardParticipant[];
}

/** Registers the user for the reward, keeps the voucher and shows it. True when there is one. */
export async function requestRewards(screen: Screen, reward: RewardRecord): Promise<boolean> {
  const capture = captureOf(reward.id);
  if (!capture && !Global.LOGINDETECTED) {
    await screen.tell('User Information', 'Cannot find user information. Please login to claim your rewards');
    return false;
  }
  const outcome = await screen.call<Registration>({
    path: Global.REWARDSREGISTERV2,
    // A survey names its user, so that guests can claim too.
    token: Global.LOGINDETECTED ? undefined : false,
    os: 'IMEI',
    fields: {
      reward_id: reward.id,
      ...(capture && {
        survey_id: capture.survey_id,
        name: capture.name,
        email: capture.email,
        phone: (capture.country_code ?? '') + trimText(capture.phone).replace(/^0/, ''),
      }),
    },
    rules: { versions: 'always', refusal: 'alert and log' },
    overlay: 'show',
  });
  if (!outcome.ok) {
    // Where the voucher is redeemed there may be no reception.
    const shows = !!participantOf(reward.id) && ['offline', 'network'].includes(outcome.why);
    if (shows) screen.open('RewardClaimScreen', { rewards: reward });
    return shows;
  }
  const { message, data, reward_participant } = outcome.data ?? {};
  const ofReward = (list?: RewardParticipant[]) =>
    asList(list).filter((participant) => sameId(participant.reward?.id, reward.id));
  const listed = ofReward(reward_participant);
  const participants = listed.length ? listed : message ? ofReward(data) : [];
  if (!participants.length) {
    screen.alertDialog('Alert', message || outcome.appData.message || 'The server has sent no voucher.');
    return false;
  }
  keepParticipants(reward.id, participants);
  screen.open('RewardClaimScreen', { rewards: reward });
  return true;
}
