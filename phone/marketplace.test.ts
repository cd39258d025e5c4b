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

test('a change of a service outlives an app that the phone closes for its camera', async ({ phone, server }) => {
  const { id } = server.world.services.find(({ username }) => username === 'owner')!;
  await phone.startAtHome();
  phone.open('EditServiesScreen', { id });
  await phone.fill('Title', 'Paip Cepat');
  await phone.closeForCamera('Upload Service Images', 'Take Photo');
  await phone.startAtHome();
  phone.open('EditServiesScreen', { id });
  await phone.press('Update', 'Yes');
  await phone.shows('Pending Review');
  const { fields } = server.received.find(({ path }) => path === '/service/serviceEdit')!;
  expect(fields.title).toBe('Paip Cepat');
  expect(Object.values(fields.service_image as object)).toMatchObject([{ name: 'services.jpg' }]);
});

test('a form that the phone has closed takes nothing away that was changed since', async ({ phone, server }) => {
  const service = server.world.services.find(({ username }) => username === 'owner')!;
  await phone.startAtHome();
  phone.open('EditServiesScreen', { id: service.id });
  await phone.fill('Title', 'Paip Cepat');
  await phone.closeForCamera('Upload Service Images', 'Take Photo');
  // On another phone.
  service.service_images.push({ id: 9999, cover: '/media/new.jpg' });
  await phone.startAtHome();
  phone.open('EditServiesScreen', { id: service.id });
  await phone.press('Update', 'Yes');
  await phone.shows('Pending Review');
  expect(service.service_images.map(({ id }) => id)).toContain(9999);
});

test('a photo for which the phone closed the app goes out with its form, however slowly it comes back', async ({
  phone,
  server,
}) => {
  test.skip(phone.system === 'ios', 'iOS keeps the app while its camera is open');
  await phone.startAtHome();
  phone.open('ThirdServicesAddScreen');
  await phone.press(/^Category/, 'Plumbing');
  await phone.fill('Service Name', 'Paip Cepat');
  await phone.fill('Contact No. - Mobile', '0105554321');
  await phone.closeForCamera('Upload Cover Image', 'Take Photo');
  phone.shrinkTime = 1000;
  await phone.startAtHome();
  phone.open('ThirdServicesAddScreen');
  await phone.press('Submit', 'Yes');
  await phone.shows('Pending Review');
  const { fields } = server.received.find(({ path }) => path === '/service/createService')!;
  expect(fields.service_cover).toMatchObject([{ name: 'services.jpg' }]);
});
