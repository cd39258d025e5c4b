import { resetGlobal } from '@/core/Global';
import type { NoticeRecord } from '@/core/records';
import { processAnnouncement, publishedBy, truncateText, withTag } from '../shownNotices';

beforeEach(resetGlobal);

const now = new Date(2024, 7, 31, 10, 0);
const news = { category: 'news', status: 'Active' };
const event = { category: 'events' };

test.each<[string, Partial<NoticeRecord>, string]>([
  ['published until now', { ...news, end_date: '2024-08-31 10:00:00' }, 'upcoming'],
  ['over since a minute', { ...news, end_date: '2024-08-31 09:59:00' }, 'history'],
  // February has no 31st: the six months begin on 2 March.
  ['over for six months', { ...news, end_date: '2024-03-02 10:00:00' }, 'history'],
  ['over for longer', { ...news, end_date: '2024-03-02 09:59:00' }, 'neither'],
  ['withdrawn', { ...news, status: 'Inactive', end_date: '2024-12-01' }, 'neither'],
  ['without an end', news, 'neither'],
  ['an event on its last day, whatever its status', { ...event, event_end_date: '2024-08-31', status: 'Inactive' }, 'upcoming'],
  ['an event on its last day, after the time behind it', { ...event, event_end_date: '2024-08-31 09:00:00' }, 'upcoming'],
  ['an event without a day', event, 'upcoming'],
  ['an event of yesterday', { ...event, event_end_date: '2024-08-30', end_date: '2024-08-30' }, 'history'],
  ['an event of yesterday without an end of publication', { ...event, event_end_date: '2024-08-30' }, 'neither'],
  ['a reward', { category: 'rewards', end_date: '2024-12-01' }, 'neither'],
])('%s', (_name, record, expected) => {
  const { upcoming, history } = processAnnouncement([{ id: 1, ...record }], now);
  expect(upcoming.length ? 'upcoming' : history.length ? 'history' : 'neither').toBe(expected);
});

test('the newest comes first, what is of one day keeps its order, other apps’ records are left out', () => {
  const record = (id: number, date: string, type = ['LUMO', 'ALV Owner']) => ({ id, date, type, category: 'events' });
  const sent = [record(1, '2024-05-01'), record(2, '2024-06-01'), record(3, '2024-06-01'), record(4, '2024-07-01', ['LUMO'])];
  const { upcoming } = processAnnouncement(withTag(sent), now);
  expect(upcoming.map(({ id }) => id)).toEqual([2, 3, 1]);
});

test('an excerpt is cut only when it is too long, and empty without a text', () => {
  expect([truncateText('abc', 3), truncateText('abcd', 3), truncateText(undefined, 3)]).toEqual(['abc', 'abc...', '']);
});

test('a notice without a publisher names none', () => {
  expect([publishedBy({ name: 'Ana', date: '2024-03-05' }), publishedBy({ date: '2024-03-05' })]).toEqual([
    'by Ana, 5 Mar 2024',
    '5 Mar 2024',
  ]);
});
