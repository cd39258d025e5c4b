import { createCipheriv, randomBytes } from 'node:crypto';
import { rewardCodeKey, rewards as samples } from './data/rewards';
import { Refusal, type Call, type Endpoints } from './frame';

/** Challenges, and who took part in them. */

export interface Participant {
  reward_id: number;
  /** The e-mail address: guests take part too. */
  email: string;
  /** "0000-00-00 00:00:00" until the voucher is redeemed. */
  claimed_at: string;
}

/** As the app deciphers it: under AES-256-CBC, in PHP's serialized form. */
function encipherCode(code: string): string {
  const iv = randomBytes(16);
  const cipher = createCipheriv('aes-256-cbc', Buffer.from(rewardCodeKey, 'base64'), iv);
  const value = Buffer.concat([cipher.update(`s:${Buffer.byteLength(code)}:"${code}";`), cipher.final()]);
  const record = { iv: iv.toString('base64'), value: value.toString('base64'), mac: '', tag: '' };
  return Buffer.from(JSON.stringify(record)).toString('base64');
}

/** Everybody gets one voucher of each reward, and the same again when asking again. */
function participate({ world, user, fields }: Call) {
  const reward = samples.find(({ id }) => String(id) === String(fields.reward_id));
  const email = String(fields.email ?? user?.email ?? '');
  if (!reward) throw new Refusal('This reward is over');
  if (!email) throw new Refusal('Please tell us who you are');
  let participant = world.participants.find((each) => each.reward_id === reward.id && each.email === email);
  if (!participant) {
    participant = { reward_id: reward.id, email, claimed_at: '0000-00-00 00:00:00' };
    world.participants.push(participant);
  }
  const { id, reward_item, code } = reward;
  return { reward: { id, reward_item }, code: encipherCode(code), claimed_at: participant.claimed_at };
}

export const rewards: Endpoints = {
  open: {
    '/rewards': ({ brand }) => ({
      rewards: brand === 'lumo' ? samples.map((reward) => ({ ...reward, code: undefined })) : [],
      project_rewards: [],
    }),
    '/owner/rewards/registerRewardParticipantV2': (call) => ({ message: '', reward_participant: [participate(call)] }),
    '/owner/rewards/registerRewardParticipant': (call) => ({ message: 'Here is your voucher:', data: [participate(call)] }),
  },
};
