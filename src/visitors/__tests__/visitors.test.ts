import { storeData } from '@/core/storage/store';
import { mapLink, validTill } from '../visitorPassTexts';
import { storedVisitors } from '../registerVisit';
import { knownTransport, viaTransport } from '../transport';
import { processHistory, processUpcoming } from '../visitGroups';

test('visits to come begin with the next day, past ones with the last and with what was named last', () => {
  const visits = ['2024-03-05', '2024-03-03', '2024-03-05'].map((expected_arrival_date, id) => ({ id, expected_arrival_date }));
  const ids = (groups: ReturnType<typeof processUpcoming>) => groups.map(({ data }) => data.map(({ id }) => id));
  expect(ids(processUpcoming(visits))).toEqual([[1], [0, 2]]);
  expect(ids(processHistory(visits))).toEqual([[2, 0], [1]]);
});

test.each([
  [{ transport: 'Vehicle', plate_number: 'VKA 4821' }, 'via Vehicle, VKA 4821', 'Vehicle'],
  [{ transport: 'Vehicle', plate_number: 'Null' }, 'via Vehicle', 'Vehicle'],
  [{ transport: 'Walk-in', plate_number: 'VKA 4821' }, 'via Walk-in', 'Walk-in'],
  [{ transport: 'Imempty', plate_number: 'VKA 4821' }, 'via No Transport', 'Vehicle'],
  [{ transport: undefined }, 'via No Transport', 'Vehicle'],
])('%o', (visitor, via, known) => {
  expect([viaTransport(visitor), knownTransport(visitor.transport)]).toEqual([via, known]);
});

test('a pass holds until the day after, over the ends of months and years', () => {
  const days = ['31 Dec 2024', '28 Feb 2024', 'soon', undefined];
  expect(days.map(validTill)).toEqual(['1 Jan 2025', '29 Feb 2024', '', '']);
});

test('a coordinate can neither cut nor lengthen the link to the map', () => {
  const destinations = ['3.0738,101.5183', '3.07, 101.51&dirflg=w#x', ''].map((text) => mapLink(text).split('daddr=')[1]);
  expect(destinations).toEqual(['3.0738,101.5183', '3.07,%20101.51%26dirflg%3Dw%23x', '']);
});

test('visitors that were kept for a unit are read, and unreadable ones ignored', () => {
  storeData('ADD_NEW_VISITOR7', '[{"name":"Ana"}]');
  storeData('ADD_NEW_VISITOR8', '{"name":');
  storeData('ADD_NEW_VISITOR9', 'null');
  expect([7, 8, 9, 10].map(storedVisitors)).toEqual([[{ name: 'Ana' }], [], [], []]);
});
