import { clearStore, storeRecord } from '@/core/storage/store';
import {
  eventState,
  forgetOver,
  isInvited,
  keepCheckIn,
  keepInvitation,
  keepRegistration,
  mayBeInvitedTo,
  settleInvitation,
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
  keepInvitation({ uuid: 'guest' }, on('2024-04-20'));
  const later = { ...workshop, id: 7, date: '2024-04-21' };
  const mayBe = (...events: object[]) => events.map((event) => mayBeInvitedTo(event, on('2024-05-02')));
  expect(mayBe(market, workshop, later, { ...market, id: 8, event_end_date: '2024-05-01' })).toEqual([true, true, false, false]);
  expect([offer(market, '2024-05-02'), offer(workshop, '2024-05-02')]).toEqual(['Register Here now', 'Register Here now']);
  settleInvitation(workshop, false);
  expect(mayBe(market, workshop, { ...workshop, of_project: 101 })).toEqual([true, false, true]);
  settleInvitation(market, true);
  expect([offer(market, '2024-05-02'), offer(workshop, '2024-05-02')]).toEqual(['Check In now', 'Register Here now']);
  expect(isInvited()).toBe(false);

  // What an older version of the app has left, with its check-in.
  storeRecord('REGISTEREVENT', { data: [{ uuid: 'old' }] });
  storeRecord('CHECKINEVENT', { ok: 1 });
  keepRegistration(workshop, { uuid: 'old', name: 'Mei Lin' });
  expect([offer(workshop, '2024-05-02'), isInvited()]).toEqual(['Claim Reward now', false]);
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
