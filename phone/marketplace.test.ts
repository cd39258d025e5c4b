import { readFileSync } from 'node:fs';
import type { Upload } from '../server/frame';
import { expect, test } from './app';

test.use({ brand: 'lumo' });

test('a service goes out with its pictures and its brochure, though the phone closes the app for its camera', async ({
  phone,
  server,
}) => {
  await phone.startAtHome();
  phone.open('ThirdServicesAddScreen');
  await phone.closeForCamera(/^Category/, 'Plumbing', 'Upload Cover Image', 'Take Photo');
  await phone.startAtHome();
  phone.open('ThirdServicesAddScreen');
  await phone.shows('Photo 1');
  await phone.press('Upload Document');
  await phone.shows('sample.pdf');
  await phone.fill('Service Name', 'Paip Cepat');
  await phone.fill('Contact No. - Mobile', '0105554321');
  await phone.press('Submit', 'Yes');
  await phone.shows('Pending Review');
  const { fields } = server.received.find(({ path }) => path === '/service/createService')!;
  const [document] = fields.service_document as Upload[];
  expect(document?.content.equals(readFileSync('server/media/documents/sample.pdf'))).toBe(true);
  expect(fields.service_cover).toMatchObject([{ name: 'services.jpg', type: 'image/jpeg' }]);
});
