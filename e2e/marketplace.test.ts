import { readFileSync, writeFileSync } from 'node:fs';
import { retailOutlets, type Service } from '../server/data/marketplace';
import { expect, test, type App } from './app';
import { press, reads, says } from './hand';
import { addPicture, slowFiles } from './pictures';

test.use({ brand: 'lumo' });

const brochure = 'server/media/documents/sample.pdf';

/** Where a press leads to outside the app. */
async function leadsTo(app: App, press: () => Promise<void>): Promise<string | undefined> {
  const opened = await app.addressesOpened();
  await press();
  await expect.poll(opened).toHaveLength(1);
  return (await opened())[0];
}

async function choosePicture({ page }: App, slot: string, file: string) {
  const photos = page.getByRole('button', { name: /^Photo \d/ });
  const box = page.getByRole('button', { name: slot });
  await expect(box).toBeVisible();
  const before = await photos.count();
  await box.click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose From Library' }).click();
  await (await chooser).setFiles(`server/media/${file}`);
  await expect(photos).toHaveCount(before + 1);
}

async function chooseBrochure({ page }: App, file = brochure) {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Upload Document' }).click();
  await (await chooser).setFiles(file);
}

test('a home is found by text and by place, and its sellers are reached', async ({ app, page }) => {
  await app.start();
  await page.getByRole('tab', { name: 'Property Listing' }).click();
  await expect(page.getByText('Willow Terraces')).toBeVisible();
  await app.shot('properties');
  const search = page.getByPlaceholder('Search project or location...');
  await search.fill('CENDANA');
  await expect(page.getByText('Lakeside Verde')).toBeVisible();
  await expect(page.getByText('Willow Terraces')).toBeHidden();

  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('checkbox', { name: 'All Location' }).click();
  await page.getByRole('checkbox', { name: 'Taman Sungai Tenang' }).click();
  await expect(page.getByRole('checkbox', { name: 'All Location' })).not.toBeChecked();
  await app.shot('property-filter');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByText('Willow Terraces')).toBeVisible();
  await expect(page.getByText('Orchard Row')).toBeHidden();
  await app.pull(page.getByText('Willow Terraces'));
  await expect(page.getByText('Orchard Row')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Filter, on' })).toBeVisible();
  await app.shot('property-filtered');
  await page.getByRole('tab', { name: 'Completed' }).click();
  await expect(search).toHaveValue('');
  await expect(page.getByText('Cendana Heights')).toBeVisible();
  await page.getByRole('tab', { name: 'Upcoming' }).click();

  await page.getByText('Lakeside Verde').click();
  await app.shot('property');
  await expect(page.getByText('Melissa Chong')).toBeHidden();
  await page.getByRole('button', { name: 'Show Contacts' }).click();
  await app.shot('property-contacts');
  expect(await leadsTo(app, () => page.getByRole('button', { name: 'Call' }).nth(1).click())).toBe('tel:+6010-5553100');
  expect(await leadsTo(app, () => page.getByRole('button', { name: 'WhatApp' }).first().click())).toBe(
    'https://wa.me/6010555100?text=Hello%20from%20the%20app',
  );
  await page.getByRole('button', { name: 'Locate' }).click();
  expect(await leadsTo(app, () => page.getByRole('button', { name: 'Google Map' }).click())).toBe(
    'google.navigation:q=3.05,101.5',
  );

  await page.getByRole('button', { name: 'Description' }).click();
  await page.getByRole('button', { name: 'Picture 3' }).click();
  await app.sees('ImageGallery');
  await expect(page.getByText('1/6')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'View Brochure' }).click();
  await expect(page.getByRole('img', { name: 'Page 1' })).toBeVisible();
});

test('a shop is found by its name, and a promotion from its shop, without a connection too', async ({ app, page }) => {
  await app.start();
  await page.getByRole('tab', { name: 'Marketora' }).click();
  await expect(page.getByText('The Arcade').first()).toBeVisible();
  await app.shot('shops');
  await page.getByPlaceholder('Search for tenant name..').fill('daun &');
  await expect(page.getByText('Kopi Pagi')).toBeHidden();
  await page.getByText('Daun & Co. Florist').click();
  await app.shot('shop');
  expect(await leadsTo(app, () => page.getByRole('button', { name: 'Call' }).click())).toBe('tel:6035550111');
  await page.getByRole('button', { name: 'View Map' }).click();
  await app.sees('ImageDisplay');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: '15% off house plants for new homes' }).click();
  await expect(page.getByText('by Daun & Co. Florist')).toBeVisible();
  await app.shot('promotion');

  await app.cutConnection();
  await app.open('RetailsScreen', { title: 'Promotion' });
  await expect(page.getByRole('button', { name: 'Free colour consultation for your living room' })).toBeVisible();
  await app.shot('promotions');
  await page.getByRole('button', { name: 'Buy 1 free 1 on all iced coffee' }).click();
  await expect(page.getByText('by Kopi Pagi')).toBeVisible();
});

test('promotions of two shops may have one number: each shows once, and goes with its end', async ({ app, page }) => {
  const shop = (retail_id: number, promo_title: string, id = 1) => ({
    id: retail_id,
    promotion_details: [{ id, retail_id, promo_title, created_at: `2026-01-0${retail_id}` }],
  });
  const [tea, cake, soap, rice] = [shop(1, 'Tea'), shop(2, 'Cake'), shop(3, 'Soap'), shop(4, 'Rice', 2)];
  let shops = [tea, cake, soap];
  await page.route('**/api/retail', (route) => route.fulfill({ json: { AppData: { status: 'success' }, Data: shops } }));
  const shown = page.getByRole('button', { name: /^(Tea|Cake|Soap|Rice)/ });
  const look = async (...titles: RegExp[]) => {
    await app.open('HomeScreen', { refreshing: true });
    await expect(shown).toHaveText(titles);
    await app.open('RetailsScreen', { title: 'Promotion' });
    await expect(shown).toHaveText(titles);
  };
  await app.start();
  await look(/Soap/, /Cake/, /Tea/);
  shops = [rice, cake, tea];
  await look(/Rice/, /Cake/, /Tea/);
});

test('a plumber is found by a keyword and in the category, and called', async ({ app, page }) => {
  await app.start();
  await page.getByRole('tab', { name: 'Servigo' }).click();
  await app.shot('services');
  await page.getByPlaceholder('Search for service..').fill('leak');
  await expect(page.getByText('Sparkle Home Cleaning')).toBeVisible();
  await expect(page.getByText('Paip Pantas Plumbing')).toBeVisible();
  await app.shot('services-found');
  await page.getByRole('button', { name: 'Clear' }).click();
  await page.getByRole('button', { name: 'Plumbing' }).click();
  await page.getByText('Paip Pantas Plumbing').click();
  await app.shot('service');
  expect(await leadsTo(app, () => page.getByRole('button', { name: 'Call' }).click())).toBe('tel:010-5554020');
  expect(await leadsTo(app, () => page.getByRole('button', { name: 'WhatApp' }).click())).toBe('https://wa.me/+60105554020');
  await page.getByRole('button', { name: 'View Brochure' }).click();
  await expect(page.getByRole('img', { name: 'Page 1' })).toBeVisible();
  const saving = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download' }).click();
  expect((await saving).suggestedFilename()).toBe('sample.pdf.pdf');
});

test('a service of one’s own is listed, changed, switched off and deleted', async ({ app, page, server }) => {
  const { services, files } = server.world;
  const own = (name: string): Service => services.find((each) => each.name === name)!;
  await app.startAtHome();
  await app.open('ProfileScreen', { page: 1 });
  await page.getByRole('button', { name: 'Add Service' }).click();
  await app.shot('service-new');
  await page.getByPlaceholder('Enter Title').fill('Piano lessons');
  await page.getByPlaceholder('Enter Mobile No.').fill('010-555 7788');
  await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();
  await page.getByRole('button', { name: /^Category/ }).click();
  await page.getByRole('button', { name: 'Others', exact: true }).click();
  await page.getByPlaceholder('Specify if Other').fill('Music');
  await page.getByPlaceholder('Enter service description...').fill('At your home.\nFrom age 5 < 99');
  await page.getByPlaceholder('Enter Keyword').fill('Piano, Music');
  await choosePicture(app, 'Upload Cover Image', 'banners/living.jpg');
  await choosePicture(app, 'Upload Service Images', 'promotions/interior.jpg');
  const film = test.info().outputPath('film.pdf');
  writeFileSync(film, Buffer.alloc(15 * 1024 * 1024 + 1));
  await chooseBrochure(app, film);
  await reads(app, 'File size exceeds 15 MB.');
  await chooseBrochure(app);
  await expect(page.getByText('sample.pdf')).toBeVisible();
  await app.shot('service-filled');
  // The phone closes the app: the form comes back with its files.
  await app.start();
  await app.open('ProfileScreen', { page: 1 });
  await page.getByRole('button', { name: 'Add Service' }).click();
  await page.getByText('sample.pdf').click();
  await page.getByRole('button', { name: 'View Document' }).click();
  await expect(page.getByRole('img', { name: 'Page 1' })).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Submit' }).click();
  await app.answer('Yes');
  await says(app, 'Pending Review');
  await app.shot('service-sent');
  await app.answer('OK');
  await page.getByText('Piano lessons').click();
  const lessons = own('Piano lessons');
  expect(lessons).toMatchObject({ category: 'Music', tag: [{ name: 'Piano' }, { name: 'Music' }], service_images: [{}] });
  expect(files.get(lessons.document)?.content.equals(readFileSync(brochure))).toBe(true);
  expect(files.get(lessons.cover)).toMatchObject({ name: 'services.jpg', type: 'image/jpeg' });

  // One picture goes, another one comes.
  await page.getByRole('button', { name: 'Photo 1' }).last().click();
  await page.getByRole('button', { name: 'Remove Image' }).click();
  await choosePicture(app, 'Upload Service Images', 'banners/pool.jpg');
  await page.getByRole('button', { name: '.pdf' }).click();
  await page.getByRole('button', { name: 'Remove Document' }).click();
  await page.getByPlaceholder('Enter Title').fill('Piano and guitar lessons');
  const [before] = lessons.service_images;
  await page.getByRole('button', { name: 'Update' }).click();
  await reads(app, 'Your present document will stay until a new one takes its place.', 'Yes');
  await app.answer('OK');
  await expect(page.getByText('Piano and guitar lessons')).toBeVisible();
  expect(lessons.service_images).toHaveLength(1);
  expect(lessons.service_images[0]?.id).not.toBe(before?.id);
  expect(lessons.description).toMatch(/^At your home\.\r?\nFrom age 5 < 99$/);

  // Switched off with a picture that nobody has sent yet: it goes along, once.
  const painting = own('Warna Rumah Painting');
  await page.getByText('Warna Rumah Painting').click();
  await app.shot('service-own');
  await choosePicture(app, 'Upload Service Images', 'promotions/plants.jpg');
  await page.getByPlaceholder('Enter Title').fill('');
  const isListed = page.getByRole('switch');
  server.faults.push({ path: '/service/serviceEdit', kind: 'refuse', message: 'Not now.' });
  await isListed.click();
  await app.answer('Yes');
  await app.answer('OK');
  await expect(isListed).toBeChecked();
  await isListed.click();
  await app.answer('Yes');
  await expect(page.getByText('Service has been deactivated')).toBeVisible();
  await page.getByTestId('layer-ground').click({ position: { x: 10, y: 10 } });
  await expect(page.getByPlaceholder('Enter Title')).toHaveValue('Warna Rumah Painting');
  expect(painting).toMatchObject({ is_active: 'Inactive', description: '<p>Rooms in a day. <i>Free colour advice.</i></p>' });
  expect(painting.service_images).toHaveLength(3);

  await page.getByRole('button', { name: 'Delete service' }).click();
  await app.answer('Yes');
  await reads(app, 'Services has been deleted');
  await expect(page.getByText('Curtains made to measure')).toBeVisible();
  await expect(page.getByText('Warna Rumah Painting')).toBeHidden();
  await page.getByText('Curtains made to measure').click();
  await page.getByRole('button', { name: 'Reason' }).click();
  await expect(page.getByText('Please add a picture of your work.')).toBeVisible();
  await app.shot('service-rejected');
});

test('a brochure that comes slowly still goes out with its service', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('ThirdServicesAddScreen');
  await page.getByRole('button', { name: /^Category/ }).click();
  await press(app, 'Plumbing');
  await page.getByPlaceholder('Enter Title').fill('Paip Cepat');
  await page.getByPlaceholder('Enter Mobile No.').fill('010-555 4321');
  // Older browsers don't tell that their file dialog was closed.
  for (const buttons of [['Upload Document'], ['Upload Service Images', 'Choose From Library']]) {
    const dialog = page.waitForEvent('filechooser');
    for (const button of buttons) await press(app, button);
    await dialog;
  }
  await choosePicture(app, 'Upload Service Images', 'promotions/plants.jpg');
  await slowFiles(app);
  await chooseBrochure(app);
  await press(app, 'Submit');
  await reads(app, 'Go on without it?', 'YES');
  await app.answer('Yes');
  await says(app, 'Pending Review');
  expect(server.world.services.find(({ name }) => name === 'Paip Cepat')?.document).toMatch(/uploads/);
});

test('a switch that is slow locks nothing else, and its answer takes nothing away', async ({ app, page, server }) => {
  const painting = server.world.services.find(({ name }) => name === 'Warna Rumah Painting')!;
  const pictures = painting.service_images.length;
  await app.startAtHome();
  await app.open('ProfileScreen', { page: 1 });
  await app.open('EditServiesScreen', { id: painting.id });
  const isListed = page.getByRole('switch');
  await isListed.waitFor();
  await choosePicture(app, 'Upload Service Images', 'promotions/plants.jpg');
  server.faults.push({ path: '/service/serviceEdit', kind: 'slow', milliseconds: 3000 });
  await isListed.click();
  await app.answer('Yes');
  await page.getByPlaceholder('Enter Title').fill('Painting and plaster');
  await choosePicture(app, 'Upload Service Images', 'banners/pool.jpg');
  // It goes out after the switch, without the picture that went along with that.
  await page.getByRole('button', { name: 'Update' }).click();
  await app.answer('Yes');
  await reads(app, 'Service has been deactivated');
  await reads(app, 'Pending Review');
  expect(painting).toMatchObject({ name: 'Painting and plaster', is_active: 'Inactive' });
  expect(painting.service_images).toHaveLength(pictures + 2);
  await app.sees('ProfileScreen');

  // Without an answer the switch stays where it was put, and the next change doesn't turn it back.
  Object.assign(painting, { status: 'Approved', is_active: 'Active' });
  await app.open('EditServiesScreen', { id: painting.id });
  server.faults.push({ path: '/service/serviceEdit', kind: 'drop reply' });
  await isListed.click();
  await app.answer('Yes');
  await reads(app, 'Server cannot be reached.');
  await expect(isListed).not.toBeChecked();
  await page.getByRole('button', { name: 'Update' }).click();
  await app.answer('Yes');
  await reads(app, 'Pending Review');
  expect(painting.is_active).toBe('Inactive');

  // Its success leads out of the form: a picture that comes slowly goes along.
  painting.status = 'Approved';
  await app.open('EditServiesScreen', { id: painting.id });
  await isListed.waitFor();
  await slowFiles(app);
  await addPicture(app, 'Upload Service Images', 'Choose From Library');
  await isListed.click();
  await reads(app, 'Service has been activated');
  expect(painting.service_images).toHaveLength(pictures + 3);
});

test('a picture that is still on its way when the app is closed joins its service once', async ({ app, page, server }) => {
  const service = server.world.services.find(({ username }) => username === 'owner')!;
  const pictures = service.service_images.length;
  await app.startAtHome();
  await app.open('EditServiesScreen', { id: service.id });
  await choosePicture(app, 'Upload Service Images', 'promotions/plants.jpg');
  server.faults.push({ path: '/service/serviceEdit', kind: 'slow', milliseconds: 4000 });
  await press(app, 'Update');
  await app.answer('Yes');
  await expect.poll(() => server.received.some(({ path }) => path === '/service/serviceEdit')).toBe(true);
  await app.start();
  await app.open('EditServiesScreen', { id: service.id });
  await expect(page.getByRole('button', { name: /^Photo \d/ })).toHaveCount(pictures + 2);
  await expect.poll(() => service.service_images).toHaveLength(pictures + 1);
  await press(app, 'Update');
  await app.answer('Yes');
  await reads(app, 'Your last try has arrived.');
  await says(app, 'Pending Review');
  expect(service.service_images).toHaveLength(pictures + 1);
});

test('a service that somebody else has deleted closes its page', async ({ app, page, server }) => {
  const { services } = server.world;
  await app.startAtHome();
  await app.open('EditServiesScreen', { id: services.find(({ username }) => username === 'owner')!.id });
  await page.getByPlaceholder('Enter Title').fill('Painting');
  services.length = 0;
  await page.getByRole('button', { name: 'Update' }).click();
  await app.answer('Yes');
  await reads(app, 'Service not found.');
  await app.sees('ProfileScreen');
});

test('a deleted service leaves the list at once, and the others stay while it loads', async ({ app, page, server }) => {
  const [gone, other] = server.world.services.filter(({ username }) => username === 'owner');
  await app.startAtHome();
  await app.open('ProfileScreen', { page: 1 });
  await page.getByText(gone!.name).click();
  await press(app, 'Delete service');
  await app.answer('Yes');
  server.faults.push({ path: '/service/listing', kind: 'slow', milliseconds: 3000 });
  await reads(app, 'Services has been deleted');
  await expect(page.getByText(other!.name)).toBeVisible({ timeout: 2000 });
  await expect(page.getByText(gone!.name)).toHaveCount(0);
});

test('a refused list takes the phone’s shops off the page and leaves them on the phone', async ({ app, page, server }) => {
  await app.start();
  await page.getByRole('tab', { name: 'Marketora' }).click();
  await page.getByText('Kopi Pagi').waitFor();
  await page.goBack();
  server.faults.push({ path: '/retail', kind: 'refuse', message: 'The arcade is closed.' });
  await page.getByRole('tab', { name: 'Marketora' }).click();
  await reads(app, 'The arcade is closed.');
  await expect(page.getByText('There is no tenant')).toBeVisible();
  expect(await app.phone(({ phone }) => phone.store.readData('RETAIL'))).not.toBe('');
});

test('a promotion shows as it was tapped until the server has answered', async ({ app, page, server }) => {
  await app.start();
  await page.getByRole('tab', { name: 'Marketora' }).click();
  await page.getByText('Kopi Pagi').waitFor();
  const [outlet] = retailOutlets.filter(({ promotion_details }) => promotion_details?.length);
  const data = { ...outlet!.promotion_details![0]!, promo_title: 'Newer text', promo_desc: undefined };
  server.faults.push({ path: '/retail', kind: 'slow', milliseconds: 2000 });
  await app.open('PromotionsScreen', { data });
  await expect(page.getByText('Newer text')).toBeVisible();
  await expect(page.getByText(`by ${outlet!.name}`)).toBeVisible();
  await expect(page.getByText('Newer text')).toBeHidden({ timeout: 5000 });
});

test('categories that are slow to come can be given up, and asked for again', async ({ app, page, server }) => {
  await app.startAtHome();
  const path = '/serviceCategory';
  server.faults.push({ path, kind: 'drop request' }, { path, kind: 'slow', milliseconds: 9000 });
  await app.open('ThirdServicesAddScreen');
  await reads(app, 'Server cannot be reached.');
  const category = page.getByRole('button', { name: /^Category/ });
  await category.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByPlaceholder('Enter Title').fill('Piano');
  await category.click();
  await page.getByRole('button', { name: 'Plumbing' }).click();
  await expect(category).toContainText('Plumbing');
  await expect(page.getByPlaceholder('Enter Title')).toHaveValue('Piano');
});
