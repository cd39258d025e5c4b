import type { RouteName } from '../src/core/navigation/routeTable';
import { brands, expect, test, type App } from './app';
import { press } from './hand';
import { openForm } from './onForm';
import { startInUnit, unit, unitId } from './onPlan';

/** On a small phone the keyboard leaves little of a form: what is typed has to be seen there. */
const small = { width: 360, height: 640 };
const keyboard = 260;

const opens = (route: RouteName) => async (app: App) => {
  await app.startAtHome();
  await app.open(route, unit);
};

/** A field low down in each form, and the button at its foot. */
const forms: Record<string, { open: (app: App) => Promise<unknown>; field: string; button: string }> = {
  'a defect': {
    open: async (app) => {
      await startInUnit(app);
      await openForm(app, { id: unitId }, 'Kitchen');
    },
    field: 'Please fill in your remark(s)',
    button: 'Submit',
  },
  'a reason': { open: opens('VoidIssueScreen'), field: 'Write reason', button: 'Submit' },
  'a visitor': { open: opens('RegisterNewVisitorScreen'), field: 'Fill in your remark(s)', button: 'Submit' },
  'a favourite visitor': { open: opens('AddFavouriteVisitorScreen'), field: 'Enter Vehicle Plate No.', button: 'Save' },
  'an enquiry': { open: opens('ContactUsScreen'), field: 'Please fill in your remark', button: 'Submit' },
  'a service': { open: opens('ThirdServicesAddScreen'), field: 'Enter service description...', button: 'Submit' },
};

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand, viewport: small });

    for (const [name, { open, field: placeholder, button }] of Object.entries(forms))
      test(`the field in use shows whole above the keyboard: ${name}`, async ({ app, page }) => {
        await open(app);
        const field = page.getByPlaceholder(placeholder);
        const foot = page.getByRole('button', { name: button });
        await expect(foot).toBeInViewport();
        await field.tap();
        await page.setViewportSize({ ...small, height: small.height - keyboard });
        await expect(foot).toBeHidden();
        await expect(field).toBeInViewport({ ratio: 1 });
        await page.keyboard.type('Water comes in below the window whenever it rains from the west.');
        await expect(field).toBeInViewport({ ratio: 1 });
        await app.shot(`typing-${name.split(' ').pop()}`);
        await page.setViewportSize(small);
        await expect(foot).toBeInViewport();
      });
  });

test('codes and phone numbers can be typed in the digits of other languages', async ({ app, page, server }) => {
  const inArabic = (text: string) => text.replace(/\d/g, (digit) => String.fromCharCode(0x660 + Number(digit)));
  await app.start();
  await page.getByPlaceholder('Username').fill('owner');
  await press(app, 'Submit');
  await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
  await page.getByLabel('One-time code').fill(inArabic(server.world.codes.get('owner')!));
  await press(app, 'Log In');
  await app.sees('HomeScreen');
  await app.open('RegisterNewVisitorScreen', unit);
  const phone = page.getByPlaceholder('Phone No.');
  await phone.fill(inArabic('012-345 6789'));
  await expect(phone).toHaveValue('012-345 6789');
});
