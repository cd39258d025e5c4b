import { clearStore, storeRecord } from '@/core/storage/store';
import {
  eventState,
  forgetOver,
  invitedRegistration,
  keepCheckIn,
  keepInvitation,
  keepRegistration,
} from '../eventRegistrations';

beforeEach(clearStore);

const market = { id: 5, event_date: '2024-05-01', event_end_date: '2024-05-02' };
const workshop = { id: 6, event_date: '2024-05-02', event_end_date: '2024-05-09' };
const on = (day: string) => new Date(`${day}T12:00:00`);
const offer = (event: object, day: string) => {
  forgetOver(event, on(day));
  const { strButtonTitle, bln_CheckIn } = eventState(event, on(day));
  return `${strButtonTitle}${bln_CheckIn ? ' now' : ''}`;
};

test('an event goes from its registration over the check-in to the reward, and is forgotten after its end', () => {
  expect(offer(market, '2024-05-01')).toBe('Register Here now');
  keepRegistration(market, { uuid: 'a' });
  expect(['2024-04-30', '2024-05-01', '2024-05-02', '2024-05-03'].map((day) => offer(market, day))).toEqual([
    'Check In',
    'Check In now',
    'Check In now',
    'Check In',
  ]);
  keepCheckIn(market, undefined);
  expect(['2024-04-30', '2024-05-02'].map((day) => offer(market, day))).toEqual(['Check In', 'Claim Reward now']);
  // Another event, and a page that knows no dates, take nothing away.
  expect([offer(workshop, '2024-06-01'), offer({ id: 5 }, '2024-06-01')]).toEqual(['Register Here', 'Check In']);
  expect(offer(market, '2024-05-02')).toBe('Claim Reward now');
  expect([offer(market, '2024-05-03'), offer(market, '2024-05-02')]).toEqual(['Register Here', 'Register Here now']);
});

test('the registration of an invitation belongs to the event that its user or the server names', () => {
  // What an older version of the app has left, with its check-in.
  storeRecord('REGISTEREVENT', { data: [{ uuid: 'old' }] });
  storeRecord('CHECKINEVENT', { ok: 1 });
  expect([offer(market, '2024-05-02'), invitedRegistration()?.uuid]).toEqual(['Register Here now', 'old']);
  keepRegistration(workshop, { uuid: 'old', name: 'Mei Lin' });
  expect([offer(workshop, '2024-05-02'), invitedRegistration()]).toEqual(['Claim Reward now', undefined]);

  keepInvitation({ uuid: 'guest' });
  keepRegistration(market, { uuid: 'guest' });
  expect([offer(market, '2024-05-02'), invitedRegistration()]).toEqual(['Check In now', undefined]);
});

test('an event lasts through its last day, whatever time stands behind it', () => {
  const evening = { ...market, event_end_date: '2024-05-02 09:00:00' };
  keepRegistration(evening, { uuid: 'a' });
  keepCheckIn(evening, {});
  expect([offer(evening, '2024-05-02'), offer(evening, '2024-05-03')]).toEqual(['Claim Reward now', 'Register Here']);
});

test('what a guest has registered counts for a member only where phone or e-mail are theirs', () => {
  keepRegistration(market, { uuid: 'a', phone: '+60123456789', email: 'Guest@example.com' });
  const seenBy = (profile: object) => {
    storeRecord('PROFILE', { id: 7, ...profile });
    return eventState(market).registration?.uuid;
  };
  expect(seenBy({ contact: '0199999999', email: 'owner@example.com' })).toBeUndefined();
  expect([seenBy({ contact: '012-345 6789' }), seenBy({ email: 'guest@example.com ' })]).toEqual(['a', 'a']);
  // Members may register with any number.
  keepRegistration(market, { uuid: 'b', phone: '+6581234567' });
  expect(seenBy({ contact: '0199999999' })).toBe('b');
});

test('an event of a project and one of the developer with the same id have nothing to do with each other', () => {
  const ofProject = { ...market, of_project: 101 };
  keepRegistration(ofProject, { uuid: 'a' });
  expect([offer(market, '2024-05-02'), offer(ofProject, '2024-05-02')]).toEqual(['Register Here now', 'Check In now']);
});

test('a new registration for the same event has to check in again', () => {
  keepRegistration(market, { uuid: 'a' });
  keepCheckIn(market, {});
  keepRegistration(market, { uuid: 'a', claimed_at: '2024-05-01 10:00:00' });
  expect(offer(market, '2024-05-01')).toBe('Claim Reward now');
  keepRegistration(market, { uuid: 'b' });
  expect(offer(market, '2024-05-01')).toBe('Check In now');
});
