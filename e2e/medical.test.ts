import { brands, expect, test, type App } from './app';
import { scan } from './pictures';

const configuration = '/owner/medical/getMedicalSosConfiguration';

const sos = (app: App) => app.page.getByRole('button', { name: 'Call the emergency medical team' });

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('one press calls for help, also before the number is there and after the connection is lost', async ({
      app,
      page,
      server,
    }) => {
      const presses = () => server.received.filter(({ path }) => path === '/owner/medical/submitMedical');
      await app.startAtHome();
      const numbers = await app.addressesOpened();
      server.faults.push({ path: configuration, kind: 'slow', milliseconds: 1500 });
      await app.open('MedicalCallScreen', { unit_id: 1001 });
      await sos(app).dblclick();
      await expect(page.getByText('Please Wait')).toBeVisible();
      await app.shot('sos-waiting');
      await expect.poll(numbers).toEqual(['tel:03-55550199']);
      expect(presses().map(({ fields }) => fields.drawing_plan_id)).toEqual([1001]);
      await expect(page.getByRole('dialog', { name: 'Before You Call' })).toBeVisible();
      await app.shot('sos-terms');
      await page.getByRole('button', { name: 'OK' }).click();
      await app.shot('sos');

      await app.cutConnection();
      await sos(app).click();
      await expect.poll(numbers).toHaveLength(2);
      await app.answer('OK');
      expect(presses()).toHaveLength(1);
    });

    test('without a hotline the page says so and stays', async ({ app, page, server }) => {
      Object.assign(server.world.emergencyCall, { hotline: null, pop_description: null, disclamer: '' });
      await app.startAtHome();
      const numbers = await app.addressesOpened();
      server.faults.push({ path: configuration, kind: 'drop reply' });
      await app.open('MedicalCallScreen');
      await expect(page.getByText('Server cannot be reached.')).toBeVisible();
      await app.answer('OK');
      await sos(app).click();
      await expect(page.getByText('Hotline number is not available.')).toBeVisible();
      await app.answer('OK');
      await expect(page.getByText('Use of this service will incur charges.')).toBeVisible();
      await app.shot('sos-no-hotline');
      // The management has entered one meanwhile.
      server.world.emergencyCall.hotline = '999';
      await sos(app).click();
      await expect.poll(numbers).toEqual(['tel:999']);
    });

    test('on a line that gives no answer the button says within seconds that there is no number', async ({
      app,
      page,
      server,
    }) => {
      await app.startAtHome();
      server.faults.push({ path: configuration, kind: 'slow', milliseconds: 30_000 });
      await app.open('MedicalCallScreen');
      await sos(app).click();
      await expect(page.getByText('Hotline number is not available.')).toBeVisible({ timeout: 8000 });
    });

    test('a nominee is registered, and the voucher is shared with its code', async ({ app, page, server }) => {
      await page.setViewportSize({ width: 360, height: 640 });
      const { nominees } = server.world;
      await app.startAtHome();
      await app.open('MedicalNomineeListScreen', {});
      await expect(page.getByText('Rahman bin Yusof')).toBeVisible();
      await app.shot('nominees');
      await page.getByRole('button', { name: /^Year 2/ }).click();
      await page.getByRole('button', { name: 'Add' }).first().click();
      await expect(page.getByText('Invalid Registration Period')).toBeVisible();
      await app.shot('nominee-period');
      await app.answer('OK');
      await page.getByRole('button', { name: /^Year 1/ }).click();
      await page.getByRole('button', { name: 'Add' }).click();
      await expect(page.getByRole('button', { name: 'OK' })).toBeDisabled();
      await app.shot('nominee-terms');
      await page.getByText('Personal details are passed on').scrollIntoViewIfNeeded();
      await page.getByRole('button', { name: 'OK' }).click();

      await page.getByRole('switch', { name: 'Use My Details' }).click();
      await expect(page.getByLabel('Email Address')).toHaveValue(server.world.user('owner').email);
      await page.getByLabel('Full Name as per NRIC').fill('Zainab binti Ismail');
      await app.shot('nominee-form');
      await page.getByRole('button', { name: 'Submit' }).click();
      await app.shot('nominee-sure');
      await app.answer('Yes');
      await expect(page.getByRole('dialog', { name: 'Nominee 2' })).toBeVisible();
      await app.shot('nominee-card');
      const { uuid, unit_id } = nominees.at(-1)!;
      expect(unit_id).toBe(await app.phone(({ phone }) => phone.Global.UNIT_ID));

      await page.evaluate(() => (HTMLAnchorElement.prototype.click = () => JSON.parse('no app takes it')));
      await page.getByRole('button', { name: 'Share' }).click();
      await expect(page.getByText('The card could not be shared.')).toBeVisible();
      await app.answer('OK');
      await page.evaluate(() => delete (HTMLAnchorElement.prototype as Partial<HTMLAnchorElement>).click);
      const download = page.waitForEvent('download');
      await page.getByRole('button', { name: 'Share' }).click();
      const picture = await (await download).path();
      expect(await scan(picture)).toEqual([uuid]);
      await app.sees('MedicalNomineeListScreen');
      await expect(page.getByText('Zainab binti Ismail')).toBeVisible();
      await page.getByRole('button', { name: 'View Submission Details' }).last().click();
      await app.shot('nominee-details');
      await page.getByRole('button', { name: 'Close' }).click();

      // Without a connection the voucher still shows, and nobody can be added.
      await page.getByRole('button', { name: 'Back' }).click();
      await app.cutConnection();
      await app.open('MedicalNomineeListScreen', {});
      await app.answer('OK');
      await app.shot('nominees-offline');
      await expect(page.getByRole('button', { name: 'Add' })).toBeHidden();
      await page.getByRole('button', { name: 'View Submission Details' }).click();
      await expect(page.getByText(uuid)).toBeVisible();
    });

    test('the pages of the partner hospital', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('MedicalMainScreen');
      await app.shot('medical');
      await page.getByText('View Medical Bill').click();
      await app.shot('medical-bills');
      await page.getByText('INV-310552').click();
      await app.shot('medical-document');
      await app.open('MedicalCareCardScreen', {});
      await app.shot('medical-card');
      await app.open('MedicalNomineeDetailsScreen', { item: { id: 1, status: 'Active', name: 'Rahman' } });
      await app.shot('medical-nominee');
      await app.open('ImageViewScreen', { title: 'Medical SOS' });
      await app.shot('walk-1');
      await page.getByRole('button', { name: 'SOS' }).click();
      await app.shot('walk-2');
      await page.getByRole('button', { name: 'Close' }).click();
      await app.shot('walk-8');
      await page.getByRole('button', { name: 'Cancel' }).click();
      await page.getByRole('button', { name: 'Answered' }).click();
      await app.shot('walk-3');
      await expect(page.getByText('The medical team is on its way')).toBeVisible();
      await app.shot('walk-4');
      await page.getByRole('button', { name: 'Close' }).click();
      await app.shot('walk-6');
    });
  });
