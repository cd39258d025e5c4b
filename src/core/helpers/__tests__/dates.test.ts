import { convertAccessItemDate, convertDate_Format, formatDate, getCurrentDate_Interval, readDate } from '../dates';

const morning = new Date(2024, 2, 3, 0, 5, 9);
const afternoon = new Date(2024, 10, 22, 14, 5, 9);

test.each([
  ['DD MMM YYYY', '03 Mar 2024', '22 Nov 2024'],
  ['YYYYMMDDhhmmss', '20240303120509', '20241122020509'],
  ['DD-MM-YYYY h:mm:ss a', '03-03-2024 12:05:09 am', '22-11-2024 2:05:09 pm'],
  ['Do MMMM YYYY, hh:mm A', '3rd March 2024, 12:05 AM', '22nd November 2024, 02:05 PM'],
  ['ddd D/MM HH:mm', 'Sun 3/03 00:05', 'Fri 22/11 14:05'],
])('%s', (form, first, second) => {
  expect([formatDate(morning, form), formatDate(afternoon, form)]).toEqual([first, second]);
});

test('ordinals follow English', () => {
  const days = [1, 2, 3, 4, 11, 12, 13, 21, 23, 30, 31];
  const written = days.map((day) => formatDate(new Date(2024, 0, day), 'Do')).join(' ');
  expect(written).toBe('1st 2nd 3rd 4th 11th 12th 13th 21st 23rd 30th 31st');
});

test.each([
  ['2024-03-05', undefined, new Date(2024, 2, 5)],
  ['2024-03-05 14:30:00', undefined, new Date(2024, 2, 5, 14, 30)],
  ['05/03/2024', undefined, new Date(2024, 2, 5)],
  ['29/02/2024', undefined, new Date(2024, 1, 29)],
  ['12:05 am', 'hh:mm a', new Date(1970, 0, 1, 0, 5)],
  ['22 November 2024, 2:05 PM', 'D MMMM YYYY, h:mm A', new Date(2024, 10, 22, 14, 5)],
  ['2024-03-05T14:30:00.123456Z', undefined, new Date(Date.UTC(2024, 2, 5, 14, 30, 0, 123))],
  ['2024-03-05T22:30:00+08:00', undefined, new Date(Date.UTC(2024, 2, 5, 14, 30))],
  ['31/02/2024', undefined, undefined],
  ['2024-13-01', undefined, undefined],
  ['2024-03-05 24:00:00', undefined, undefined],
  ['2024-03-05 and more', undefined, undefined],
  ['05/03/2024', 'YYYY-MM-DD', undefined],
  ['', undefined, undefined],
  [1709596800 as unknown as string, undefined, undefined],
])('reads "%s" by %s', (text, form, date) => {
  expect(readDate(text, form)).toEqual(date);
});

test.each([
  ['2024-03-05 14:30:00', '05 Mar 2024', '05 Mar 2024 02:30 PM'],
  ['2024-03-05 00:15:00', '05 Mar 2024', '05 Mar 2024 00:15 AM'],
  ['2024-12-05 12:00:00', '05 Dec 2024', '05 Dec 2024 12:00 PM'],
  ['2024-03-05 09:05', '05 Mar 2024', '05 Mar 2024'],
  ['2024-3-05', '05 Mar 2024', '2024-3-05'],
  ['05/03/2024', '05 Mar 2024', '05/03/2024'],
  ['12 Jan 2027', '12 Jan 2027', '12 Jan 2027'],
  ['2027-01-12T00:00:00', '12 Jan 2027', '2027-01-12T00:00:00'],
  ['2027-01-12 09:00:00.000000', '12 Jan 2027', '12 Jan 2027 09:00 AM'],
  ['next spring', 'next spring', 'next spring'],
])('shows the server date %s', (text, day, dayAndTime) => {
  expect([convertDate_Format(text), convertAccessItemDate(text)]).toEqual([day, dayAndTime]);
});

test('an interval of days crosses the end of the month', () => {
  jest.useFakeTimers({ now: new Date(2024, 1, 27, 23) });
  expect([getCurrentDate_Interval(3), getCurrentDate_Interval('-27')]).toEqual(['03/01/2024', '01/31/2024']);
  jest.useRealTimers();
});
