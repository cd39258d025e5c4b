import { brands, expect, test, type App } from './app';
import { reads } from './hand';
import { draw, look } from './pictures';

/** What the canvas hands back. */
declare global {
  interface Window {
    handedBack?: [action: string, index: number, path: string];
  }
}

async function openCanvas(app: App, params: object) {
  await app.phone(
    ({ phone }, values) =>
      phone.open('ImageCanvas', { ...values, updateImage: (...all: [string, number, string]) => (window.handedBack = all) }),
    { localimage: `${app.server.origin}/media/plans/type-b.png`, ...params },
  );
  await expect(app.page.getByLabel('Drawing')).toBeVisible();
}

const handedBack = (app: App) => app.page.evaluate(() => window.handedBack);

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('a photo is drawn on, saved in its own size and found again', async ({ app, page, server }) => {
      await app.startAtHome();
      await openCanvas(app, { strAction: 'replace', intIndex: 2 });
      await draw(app, 'Drawing', [0.25, 0.5], [0.75, 0.5]);
      await page.getByRole('radio', { name: 'Blue' }).click();
      await page.getByRole('radio', { name: 'Width 12' }).click();
      await draw(app, 'Drawing', [0.2, 0.2], [0.4, 0.15], [0.5, 0.3], [0.3, 0.4], [0.2, 0.2]);
      await app.shot('drawing');
      await draw(app, 'Drawing', [0.1, 0.9], [0.9, 0.9]);
      await page.getByRole('button', { name: 'Undo' }).click();
      // What was drawn stays in its place when the phone turns.
      await page.setViewportSize({ width: 844, height: 600 });
      await app.shot('drawing-turned');
      await page.getByRole('button', { name: 'SAVE' }).click();

      await expect.poll(() => handedBack(app)).toBeTruthy();
      const [action, index, path] = (await handedBack(app))!;
      expect([action, index]).toEqual(['replace', 2]);
      await expect(page.getByLabel('Drawing')).toBeHidden();
      const photo = await look(app, `${server.origin}/media/plans/type-b.png`, [[0.5, 0.9]]);
      expect(
        await look(app, path, [
          [0.5, 0.5],
          [0.2, 0.2],
          [0.5, 0.9],
        ]),
      ).toEqual({
        size: photo.size,
        colours: ['229,37,42', '25,118,232', photo.colours[0]],
      });

      await app.start();
      await page.getByRole('button', { name: 'Menu' }).waitFor();
      await app.open('ImageDisplay', { link: path });
      await expect(page.getByRole('img', { name: 'Picture' })).toHaveJSProperty('naturalWidth', photo.size[0]);
      await app.shot('drawn');
    });
  });
}

test('a tapped message asks before it takes the photo away', async ({ app, page }) => {
  await app.startAtHome();
  await openCanvas(app, { strAction: 'new' });
  const data = { type: 'completed', project_id: '102', plan_id: '1012' };
  await app.phone(({ phone }, message) => phone.push.deliver({ data: message }, 'opened'), data);
  await app.answer('NO');
  await expect(page.getByLabel('Drawing')).toBeVisible();
});

test('going back hands nothing back, and asks first', async ({ app, page }) => {
  await app.startAtHome();
  await openCanvas(app, { strAction: 'new' });
  await draw(app, 'Drawing', [0.25, 0.5], [0.75, 0.5]);
  await page.getByRole('button', { name: 'Back' }).click();
  await reads(app, 'Leave without this photo?', 'NO');
  await expect(page.getByLabel('Drawing')).toBeVisible();
  await page.goBack();
  await reads(app, 'Leave without this photo?', 'YES');
  await expect(page.getByLabel('Drawing')).toBeHidden();
  expect(await handedBack(app)).toBeUndefined();

  // Of one that can't be loaded there is nothing to lose.
  await app.phone(({ phone }) => phone.open('ImageCanvas', { localimage: '/gone.jpg', strAction: 'new' }));
  await reads(app, 'Failed to load image.');
  await app.sees('HomeScreen');
});
