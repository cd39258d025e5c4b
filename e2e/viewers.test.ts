import { type App, brands, expect, test } from './app';
import { reads } from './hand';

const plan = ({ server }: App, name: string) => `${server.origin}/media/plans/${name}.png`;

test('a single picture follows two fingers, and closes when it can’t be loaded', async ({ app, page }) => {
  await app.startAtHome();
  await app.open('ImageDisplay', { link: plan(app, 'type-a') });
  const picture = page.getByRole('img', { name: 'Picture' });
  await expect(picture).toBeInViewport({ ratio: 0.99 });
  await app.shot('picture');
  const width = async () => (await picture.boundingBox())?.width;
  await app.fingers({ from: [180, 420], to: [100, 420] }, { from: [210, 420], to: [290, 420] });
  await expect.poll(width).toBeGreaterThan(700);
  await app.fingers({ from: [60, 420], to: [180, 420] }, { from: [330, 420], to: [210, 420] });
  await expect.poll(width).toBeLessThan(391);
  await page.getByRole('button', { name: 'Close' }).click();

  await app.open('ImageDisplay', { link: plan(app, 'missing') });
  await expect(page.getByText('Failed to load image.')).toBeVisible();
  await app.answer('OK');
  await expect(page.getByRole('button', { name: 'Close' })).toBeHidden();
});

test('a photo without a file keeps nobody waiting, and a receipt whose number comes as one is saved', async ({ app, page }) => {
  await app.startAtHome();
  await app.open('ImageGallery', { albums: [{ caption: 'Lost' }, { cover_url: plan(app, 'site') }], titleName: 'Photos' });
  await expect(page.getByText('1/2')).toBeVisible();
  await expect(page.getByRole('progressbar')).toBeHidden();
  await app.open('ViewInvoiceScreen', { pdfLink: `${app.server.origin}/media/documents/sample.pdf`, reference_num: 1180 });
  const saving = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download' }).click();
  expect((await saving).suggestedFilename()).toBe('1180.pdf');
});

test('photos turn with a drag, but not while one is enlarged', async ({ app, page }) => {
  const drag = async (by: number) => {
    await page.mouse.move(195, 420);
    await page.mouse.down();
    await page.mouse.move(195 + by, 420, { steps: 8 });
    await page.mouse.up();
  };
  const photo = (number: number) => page.getByRole('img', { name: `Picture ${number} of 3` });
  await app.startAtHome();
  await app.open('ZoomView', { images: ['type-a', 'type-b', 'lobby'].map((name) => ({ url: plan(app, name) })), index: 1 });
  await expect(photo(2)).toBeInViewport({ ratio: 0.99 });
  // A screen that still slides in takes no drag.
  await expect(async () => {
    await drag(-220);
    await expect(photo(3)).toBeInViewport({ timeout: 1000 });
  }).toPass();
  await expect(photo(2)).toBeHidden();
  await drag(-220);
  await expect(photo(3)).toBeInViewport();

  await page.mouse.dblclick(195, 420);
  await app.shot('enlarged');
  await drag(150);
  await expect(photo(3)).toBeInViewport();
  await page.mouse.dblclick(195, 420);
  await expect(async () => {
    await drag(220);
    await expect(photo(2)).toBeInViewport({ timeout: 1000 });
  }).toPass();
});

test('banners turn by themselves, by a drag and by the arrow keys, and go round', async ({ app, page }) => {
  const banner = (number: number) => page.getByRole('button', { name: `Banner ${number} of 3` });
  const drag = () => app.fingers({ from: [300, 110], to: [60, 110] });
  // Not for those who want little motion.
  await app.startAtHome();
  await expect(banner(1)).toBeInViewport();
  await page.waitForTimeout(4000);
  await expect(banner(1)).toBeInViewport({ ratio: 0.9 });
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await app.startAtHome();
  await expect(banner(1)).toBeInViewport();
  await expect(banner(2)).toBeInViewport({ ratio: 0.9 });
  await drag();
  await expect(banner(3)).toBeInViewport({ ratio: 0.9 });
  await drag();
  await expect(banner(1)).toBeInViewport({ ratio: 0.9 });
  await page.getByRole('slider', { name: 'Banner' }).press('ArrowLeft');
  await expect(banner(3)).toBeInViewport({ ratio: 0.9 });
});

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('the gallery follows swipes and thumbnails', async ({ app, page }) => {
      await app.startAtHome();
      const albums = ['site', 'type-a', 'type-b', 'lobby', 'facilities', 'gymnasium'].map((name) => ({
        cover_url: plan(app, name),
        caption: `Drawing of ${name}`,
        description: name === 'site' ? '' : 'With everything that a home needs. '.repeat(80),
      }));
      await app.open('ImageGallery', { albums, titleName: 'Cendana Residences' });
      await expect(page.getByText('1/6')).toBeVisible();
      await expect(page.getByText('See More')).toBeHidden();

      await page.getByRole('button', { name: 'Picture 4' }).click();
      await expect(page.getByText('4/6')).toBeVisible();
      await expect(page.getByText('Drawing of lobby')).toBeVisible();
      await expect(page.getByRole('img', { name: 'Picture 4 of 6' })).toBeInViewport({ ratio: 0.9 });
      await app.shot('gallery');

      await expect(page.getByText('See More')).toBeVisible({ visible: brand === 'lumo' });
      if (brand === 'lumo') {
        await page.getByText('See More').click();
        await expect(page.getByText('With everything that a home needs.')).toBeVisible();
        await app.shot('gallery-more');
        await page.mouse.click(10, 10);
        await expect(page.getByText('With everything that a home needs.')).toBeHidden();
      }

      // Of a long album only what is in sight is fetched.
      const fetched = new Set<string>();
      page.on('request', (request) => request.url().includes('?of=60') && fetched.add(request.url()));
      const long = Array.from({ length: 60 }, (_, at) => ({ cover_url: `${plan(app, 'site')}?of=60&at=${at}` }));
      await page.goBack();
      await app.open('ImageGallery', { albums: long, titleName: 'Progress' });
      await expect(page.getByText('1/60')).toBeVisible();
      await page.getByRole('button', { name: 'Picture 5' }).click();
      await expect(page.getByRole('button', { name: 'Picture 7' })).toBeInViewport();
      await page.waitForLoadState('networkidle');
      expect(fetched.size).toBeLessThan(20);
    });
  });
}

test('a document is read and downloaded under its title', async ({ app, page, server }) => {
  await app.startAtHome();
  const url = `${server.origin}/media/documents/sample.pdf`;
  await app.open('PDF_Reader', { name: 'A-12-05 / Handover', url });
  const sheet = page.getByRole('img', { name: 'Page 1' });
  await expect(sheet).toBeVisible();
  // The heading is drawn in the brand's blue.
  const colours = () =>
    sheet.evaluate((canvas: HTMLCanvasElement) => {
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height / 4);
      return new Set(Array.from({ length: data.length / 4 }, (_, at) => data[at * 4])).size;
    });
  await expect.poll(colours).toBeGreaterThan(5);
  await app.shot('document');

  const saving = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download' }).click();
  expect((await saving).suggestedFilename()).toBe('A-12-05 - Handover.pdf');
  await expect(page.getByText('File Downloaded Successfully.')).toBeVisible();
  await app.answer('OK');

  await server.close();
  await page.getByRole('button', { name: 'Download' }).click();
  await reads(app, 'The document could not be downloaded.');
  // Only addresses that end as a PDF do can be saved.
  await app.open('PDF_Reader', { name: 'Letter', url: `${url}?page=1` });
  await page.getByTestId('page Letter').getByRole('button', { name: 'Download' }).click();
  await reads(app, "This document can't be downloaded. You can read it here.");
});

test('pictures and documents that the line has lost come with it', async ({ app, page, server }) => {
  const lost = /\/media\/.*(pdf|jpg|png|svg)/;
  await page.route(lost, (route) => route.abort());
  await app.startAtHome();
  const pictures = page.getByTestId('chosen-unit').locator('img');
  const isDrawn = () => pictures.evaluateAll((all) => all.some((img) => (img as HTMLImageElement).naturalWidth > 0));
  await page.waitForTimeout(1000);
  expect(await isDrawn()).toBe(false);
  await app.open('PDF_Reader', { name: 'Handover', url: `${server.origin}/media/documents/sample.pdf` });
  await expect(page.getByText('The document could not be shown.')).toBeVisible();
  await app.cutConnection();
  await page.unroute(lost);
  await app.cutConnection(false);
  await expect(page.getByRole('img', { name: 'Page 1' })).toBeVisible();
  await page.goBack();
  await expect.poll(isDrawn).toBe(true);
});

test('a picture that was kept shows without a connection, any other fails', async ({ app, page, server }) => {
  const unit = { type: 'internal', unit_id: 1001, unit_name: 'A-12-05', backPage: 'Home' };
  const kept = new URL(server.world.plan(1001).image, server.origin).href;
  await app.startAtHome();
  const fetched = page.waitForResponse(kept);
  await app.open('PlanScreen', unit);
  await fetched;
  await page.waitForLoadState('networkidle');

  await page.route('**/media/**', (route) => route.abort());
  await app.startAtHome();
  await page.waitForLoadState('networkidle');
  await app.cutConnection();
  await expect.poll(() => app.phone(({ phone }) => phone.Global.INTERNET)).toBe(false);
  await app.open('ImageDisplay', { link: kept });
  await expect(page.getByRole('img', { name: 'Picture' })).not.toHaveJSProperty('naturalWidth', 0);
  await page.getByRole('button', { name: 'Close' }).click();
  await app.open('ImageDisplay', { link: plan(app, 'gymnasium') });
  await expect(page.getByText('Failed to load image.')).toBeVisible();
});
