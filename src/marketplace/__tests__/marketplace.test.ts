import { formatPhoneNumber } from '../mailAndChat';
import { isFound, locationsOf } from '../propertyFilter';
import { newestPromotions, promotionDays } from '../retailOutlets';
import { formOf } from '../serviceFields';
import { asHtml, withoutTags } from '../serviceDescription';
import { changesOf } from '../updateService';
import { offers } from '../serviceSearch';
import { picturesOf } from '../servicePictures';

test.each([
  ['012-345 6789', '+60123456789'],
  ['(+60) 12 345 6789', '+60123456789'],
  ['0060 12', '+6006012'],
  ['65 9123', '659123'],
  [undefined, ''],
])('a chat with %s is one with %s', (number, chat) => expect(formatPhoneNumber(number)).toBe(chat));

test('properties are found by literal text or by chosen places', () => {
  const properties = [
    { id: 1, property_name: 'Verde (Phase 2)', property_location: 'seri' },
    { id: 2, property_location: 'Seri' },
    { id: 3, property_name: undefined, property_location: 'Seri' },
  ];
  const shown = (...how: Parameters<typeof isFound>) => properties.filter(isFound(...how)).map(({ id }) => id);
  expect(locationsOf(properties)).toEqual(['Seri', 'seri']);
  expect(shown('(PHASE', undefined)).toEqual([1]);
  expect(shown('.', undefined)).toEqual([]);
  expect(shown('verde', ['Seri'])).toEqual([2, 3]);
  expect(shown('', [])).toEqual([]);
});

test('promotions come newest first, of one moment the last one first; a day that cannot be read is left out', () => {
  const promotion = (id: number, created_at: string) => ({ id, created_at, promo_start: '2024-01-05', promo_end: 'soon' });
  const outlets = [
    { id: 1, promotion_details: [promotion(1, '2024-01-01 10:00:00'), promotion(2, '2024-01-03 10:00:00')] },
    { id: 2, promotion_details: undefined },
    { id: 3, promotion_details: [promotion(3, '2024-01-01 10:00:00')] },
  ];
  const newest = newestPromotions(outlets);
  expect(newest.map(({ id }) => id)).toEqual([2, 3, 1]);
  expect(promotionDays(newest[0]!)).toBe('05 Jan 2024');
});

test('a service shows each picture once, its cover first, and is found by its keywords', () => {
  const pictures = (...covers: (string | undefined)[]) => covers.map((cover, id) => ({ id, cover }));
  const shown = (cover: string | undefined, ...covers: (string | undefined)[]) =>
    picturesOf({ cover, service_images: pictures(...covers) }).map(({ cover_url }) => cover_url);
  expect(shown('C', '1', undefined, '2', '3')).toEqual(['C', '3', '2', '1']);
  expect(shown('2', '1', '2', '3')).toEqual(['3', '2', '1']);
  expect(shown(undefined)).toEqual([]);
  expect(offers('AIR')({ id: 1, name: undefined, tag: [{ name: undefined }, { name: 'Aircon' }] })).toBe(true);
});

test('markup is told from signs that somebody typed', () => {
  const typed = 'open < 5 pm, > 9 am\nprice <best';
  expect(withoutTags(typed)).toBe(typed);
  expect(asHtml(typed)).toBe('open &lt; 5 pm, > 9 am<br>price &lt;best');
  expect(withoutTags('<p class="a">Tom &amp; <b>Co</b></p>')).toBe('Tom &amp; Co');
});

test('a change sends new files under their places, names removed pictures, and keeps the markup that nobody touched', () => {
  const service = {
    id: 7,
    category_id: 2,
    cover: 'https://server/cover.jpg',
    description: '<p>Fast</p>',
    service_images: [
      { id: 11, cover: 'https://server/1.jpg' },
      { id: 12, cover: 'https://server/2.jpg' },
      // One that has no address never showed: nobody has removed it.
      { id: 13 },
    ],
  };
  const form = formOf(service);
  const photo = { uri: 'file:///new.png', type: 'image/jpeg', name: 'new.jpg' };
  const changes = changesOf({ ...form, images: [form.images[1]!, photo] }, service, 7, true);
  expect(changes).toMatchObject({
    description: '<p>Fast</p>',
    deleted_service_image_id: [11],
    service_cover: {},
    service_image: { 1: { uri: 'file:///new.png', name: 'services.jpg' } },
  });
  expect(changesOf({ ...form, strDescription: 'Faster' }, service, 7, true).description).toBe('Faster');
});
