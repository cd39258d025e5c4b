import { brands, expect, test } from './app';
const unit = { unit_id: 1001, unit_name: 'A-12-05', project_id: 101, project_name: 'Residensi Teratai Biru' };
for (const brand of brands)
  for (const [w, h, large] of [[360, 640, 1], [390, 844, 1], [360, 640, 2]] as const)
    test.describe(`${brand} ${w} ${large}`, () => {
      test.use({ brand, viewport: { width: w, height: h } });
      test('look', async ({ app, page }) => {
        test.setTimeout(120_000);
        const p = (n: string) => `${n}-${w}-${large}`;
        await app.signIn();
        await app.start();
        await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
        if (large > 1) await app.phone(({ phone }, n) => phone.enlargeTexts(n), large as number);
        await page.getByTestId('chosen-unit').click();
        await page.waitForTimeout(300);
        await app.shot(p('picker'));
        await page.getByRole('button', { name: 'Close' }).click();
        await app.shot(p('home'));
        await app.open('IssueListScreen', { ...unit, type: 'internal' });
        await page.waitForTimeout(800);
        await app.shot(p('issues'));
        await app.open('AppointmentViewMoreScreen', { ...unit, title: 'Listing' });
        await page.waitForTimeout(800);
        await app.shot(p('appts'));
        await app.open('FacilityBookingScreen', unit);
        await page.getByRole('button', { name: 'Book Facility' }).click();
        await page.getByRole('button', { name: /^Tennis Court/ }).click();
        await page.getByRole('radio', { name: 'Court 1' }).click();
        await page.getByRole('button', { name: 'Next' }).click();
        await page.waitForTimeout(800);
        await app.shot(p('calendar'));
        await app.open('HomeScreen');
        await app.open('InboxScreen');
        await page.waitForTimeout(500);
        app.server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 12000 });
        await page.getByText(/clearance letter/i).first().click();
        await page.waitForTimeout(1500);
        await page.screenshot({ path: `/tmp/shots-kit2/${brand}-${p('wait')}.png` });
        await page.getByRole('button', { name: 'Cancel' }).waitFor();
        await app.shot(p('wayout'));
        await page.keyboard.press('Escape');
        await expect(page.getByTestId('loading')).toBeHidden({ timeout: 1000 });
        await app.sees('InboxScreen');
      });
    });
