import { storeRecord } from '@/core/storage/store';
import { acceptChallenge, captureOf, forgetOthers, isAccepted, keepCapture } from '../challengeProgress';

const guest = { reward_id: 1, user_id: '', name: 'Ana', email: 'ana@example.com', country_code: '+60', phone: '012-345 6789' };

test.each([
  ['nobody signed in', undefined, guest, true],
  ['the same phone', { id: 7, contact: '+60123456789', email: 'a@b.c' }, guest, true],
  ['the same e-mail', { id: 7, contact: '0198765432', email: ' Ana@Example.com' }, guest, true],
  ['neither', { id: 7, contact: '0198765432', email: 'a@b.c' }, guest, false],
  ['no details at all', { id: 7 }, { ...guest, phone: '' }, false],
  ['neither, but entered by that member', { id: 7, email: 'a@b.c' }, { ...guest, user_id: '7' }, true],
])('a challenge that a guest has begun, and then %s', (_who, profile, capture, stays) => {
  storeRecord('PROFILE', profile ?? null);
  keepCapture(capture);
  acceptChallenge(1);
  forgetOthers(1);
  expect([isAccepted(1), !!captureOf(1)]).toEqual([stays, stays]);
});
