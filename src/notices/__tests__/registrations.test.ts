import { clearStore, readRecord, storeRecord } from '@/core/storage/store';
import { forgetOver, keepCheckIn, keepRegistration, eventState } from '../registrations';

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
  keepRegistration(5, { uuid: 'a' });
  expect(['2024-04-30', '2024-05-01', '2024-05-02', '2024-05-03'].map((day) => offer(market, day))).toEqual([
    'Check In',
    'Check In now',
    'Check In now',
    'Check In',
  ]);
  keepCheckIn(5, undefined);
  expect(['2024-04-30', '2024-05-02'].map((day) => offer(market, day))).toEqual(['Check In', 'Claim Reward now']);
  // Another event, and a page that knows no dates, take nothing away.
  expect([offer(workshop, '2024-06-01'), offer({ id: 5 }, '2024-06-01')]).toEqual(['Register Here', 'Check In']);
  expect(offer(market, '2024-05-02')).toBe('Claim Reward now');
  expect([offer(market, '2024-05-03'), offer(market, '2024-05-02')]).toEqual(['Register Here', 'Register Here now']);
});

test('a registration without an event counts for all until the server names its event', () => {
  storeRecord('REGISTEREVENT', { data: [{ uuid: 'old' }] });
  expect([offer(market, '2024-05-02'), offer(workshop, '2024-05-02')]).toEqual(['Check In now', 'Check In now']);
  storeRecord('CHECKINEVENT', { ok: 1 });
  // The end of an event that may be another one deletes nothing.
  expect([offer(market, '2024-05-03'), offer(workshop, '2024-05-03')]).toEqual(['Register Here', 'Claim Reward now']);
  keepRegistration(6, { uuid: 'old', name: 'Mei Lin' });
  expect([offer(market, '2024-05-02'), offer(workshop, '2024-05-02')]).toEqual(['Register Here now', 'Claim Reward now']);
  expect(readRecord('REGISTEREVENT')).toBeUndefined();
});

test('a new registration for the same event has to check in again', () => {
  keepRegistration(5, { uuid: 'a' });
  keepCheckIn(5, {});
  keepRegistration(5, { uuid: 'a', claimed_at: '2024-05-01 10:00:00' });
  expect(offer(market, '2024-05-01')).toBe('Claim Reward now');
  keepRegistration(5, { uuid: 'b' });
  expect(offer(market, '2024-05-01')).toBe('Check In now');
});
