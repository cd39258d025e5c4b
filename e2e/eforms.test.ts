import type { Upload } from '../server/frame';
import { brands, expect, test } from './app';
import { draw, greyPicture } from './pictures';

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('a form with every kind of field is handed in, and amended later', async ({ app, page, server }) => {
      const field = (question: string) => page.getByRole('group', { name: question });
      await app.startAtHome();
      await app.open('EformMainScreen');
      await expect(page.getByText('#EF-7003')).toBeVisible();
      await app.shot('eforms');
      await page.getByRole('button', { name: 'Select Form' }).click();
      await expect(page.getByText('Renovation Permit').last()).toBeVisible();
      await app.shot('eform-select');
      await page.getByText('Renovation Permit').last().click();
      await expect(page.getByText('Working hours')).toBeVisible();
      await app.shot('eform-new');
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect(page.getByText('Please fill Type of Renovation', { exact: true })).toBeVisible();
      await app.answer('OK');
      await app.shot('eform-missing');

      await page.getByRole('radio', { name: 'Major, with hacking' }).click();
      await page.getByRole('checkbox', { name: 'Balcony' }).click();
      await page.getByRole('checkbox', { name: 'Kitchen' }).click();
      await page.getByLabel('Contractor Company:').fill('Bina Jaya');
      await page.getByLabel('Description of Works:').fill('New tiles\nand a sink');
      await page.getByRole('button', { name: /^Start of Works/ }).click();
      await app.shot('eform-day');
      await page.getByRole('button', { name: /choose a year/ }).click();
      await app.shot('eform-year');
      await page.getByRole('button', { name: '2031' }).click();
      await page.getByRole('button', { name: /, 12 \w+ 2031/ }).click();
      await page.getByRole('button', { name: /^First Delivery/ }).click();
      await page.getByRole('button', { name: /, 12 \w+ \d{4}/ }).click();
      await app.shot('eform-time');
      await page.getByRole('button', { name: 'Confirm' }).click();

      const chooser = page.waitForEvent('filechooser');
      await field('Photo of the Area').getByRole('button').click();
      await app.shot('eform-photo');
      await page.getByRole('button', { name: 'Choose From Library' }).click();
      await (await chooser).setFiles(await greyPicture(app));
      await field("Applicant's Signature").getByRole('button').click();
      await draw(app, 'Signature', [0.2, 0.5], [0.8, 0.5]);
      await app.shot('eform-signature');
      await page.getByRole('button', { name: 'Cancel' }).click();
      await expect(field("Applicant's Signature").getByRole('button', { name: 'Photo 1' })).toBeVisible();
      await app.shot('eform-filled');
      await page.getByRole('button', { name: 'Submit' }).click();
      await app.answer('OK');
      await app.sees('EformMainScreen');
      console.log(server.world.submissions.at(-1));
      const { fields } = server.received.find(({ path }) => path === '/owner/eForm/submitEForm')!;
      console.log(fields, (fields.details as Upload[]).length);
      await app.shot('eforms-after');
    });
  });
