import { brands, expect, test, type App } from './app';
import { reads, says } from './hand';
import { addPhoto, choose, submit } from './onForm';
import { connect, tapRoom } from './onPlan';

/**
 * The road of an owner from the first start to the last defect submitted. It runs on a small phone
 * under one brand and on a large one under the other; ROAD_SIZE=360x640 chooses one size for both.
 */
const sizes = { tenvara: '360x640', lumo: '430x932' };

async function lodge(app: App, planId: number, room: string, category: string, type: string, issue: string, remark: string) {
  const { page } = app;
  await app.sees('PlanScreen');
  await page.getByTestId('plan').waitFor();
  await app.shot(`plan-${room}`);
  await tapRoom(app, planId, room);
  await app.shot(`plan-chosen-${room}`);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await app.sees('AddIssueScreen');
  await choose(app, category, type, issue);
  await page.getByLabel('Remark(s)').fill(remark);
  await addPhoto(app);
  await app.shot(`form-${room}`);
  await page.getByRole('button', { name: 'Submit' }).click();
  await app.shot(`sure-${room}`);
  await app.answer('YES');
  await says(app, 'success');
  await app.shot(`lodged-${room}`);
  await app.answer('OK');
  await app.sees('IssueListScreen');
}

for (const brand of brands) {
  const [width, height] = (process.env.ROAD_SIZE ?? sizes[brand]).split('x').map(Number) as [number, number];

  test.describe(brand, () => {
    test.use({ brand, viewport: { width, height } });
    test.setTimeout(180_000);

    test('from the first start to the last defect submitted', async ({ app, page, server }) => {
      const { world } = server;
      const row = (text: string) => page.getByTestId('issue').filter({ hasText: text });
      const group = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}\\b.*Issue\\(s\\)`) });

      await app.start();
      await app.shot('01-start');
      if (brand === 'lumo') {
        await page.getByRole('button', { name: 'Menu' }).click();
        await app.shot('02-guest-menu');
        await page.getByText('Account Login').click();
      }
      await page.getByPlaceholder('Username').fill('owner');
      await app.shot('03-username');
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect.poll(() => world.codes.get('owner')).toBeTruthy();
      await page.getByLabel('One-time code').fill(world.codes.get('owner')!);
      await app.shot('04-code');
      await page.getByRole('button', { name: 'Log In' }).click();
      await app.sees('HomeScreen');
      await page.getByRole('button', { name: 'Add Issue' }).waitFor();
      if (brand === 'lumo') {
        await reads(app, 'You have 2 issues been closed to rate');
        await app.sees('RateIssueListScreen');
        await expect(page.getByTestId('issue').first()).toContainText('Closed');
        await page.getByRole('button', { name: 'Back' }).click();
        await app.sees('HomeScreen');
      }
      await app.shot('05-home');

      await page.getByTestId('chosen-unit').click();
      await app.shot('06-picker');
      await page.getByRole('radio', { name: /A-12-05/ }).click();
      await page.getByRole('button', { name: 'Add Issue' }).click();
      const lodgedBefore = world.issues.length;
      const unitId = Number(await app.phone(({ phone }) => phone.Global.UNIT_ID));
      await lodge(app, unitId, 'Kitchen', 'Built-in Cabinet', 'Kitchen Cabinet', 'Door misaligned', 'Hinge is loose');
      await app.shot('10-list');
      expect(world.issues).toHaveLength(lodgedBefore + 1);

      // The list of before shows until the new one has come.
      const lodged = world.issues.filter(({ unit_id, status }) => unit_id === unitId && status === 'Lodged');
      await expect(group('Lodged')).toContainText(`${lodged.length} Issue(s)`);
      await group('Lodged').click();
      await row('Door misaligned').first().click();
      await app.shot('11-details');
      await page.getByRole('button', { name: 'Edit Issue' }).click();
      await page.getByRole('button', { name: 'Next', exact: true }).click();
      await page.getByLabel('Remark(s)').fill('Both hinges are loose');
      await app.shot('12-edit');
      await submit(app, 'Are you sure to edit this issue?');
      await app.answer('OK');
      expect(world.issues.at(-1)!.remarks).toBe('Both hinges are loose');

      await app.sees('IssueListScreen');
      await connect(app, false);
      await page.getByRole('button', { name: 'Add Issue' }).click();
      await lodge(app, unitId, 'Yard', 'Plumbing & Sanitary', 'Floor Trap', 'Choked', 'Water stays');
      await page.getByRole('button', { name: 'Add Issue' }).click();
      await lodge(app, unitId, 'Living Room', 'Wall, Floor & Ceiling', 'Wall', 'Hairline crack', 'Above the door');
      await app.shot('20-list-offline');

      await app.start();
      await app.shot('21-started-offline');
      await app.answer('OK');
      await connect(app, true);
      await page.getByRole('button', { name: 'My Issue List' }).click();
      await page.getByRole('tab', { name: 'Pending' }).click();
      await expect(page.getByTestId('issue')).toHaveCount(2);
      await app.shot('22-pending');
      await page.getByRole('button', { name: 'Submit Pending Issues' }).click();
      await app.answer('YES');
      await app.shot('23-submitting');
      await says(app, 'Success');
      await app.shot('24-submitted');
      await app.answer('OK');
      expect(world.issues.slice(lodgedBefore).map(({ remarks }) => remarks)).toEqual([
        'Both hinges are loose',
        'Water stays',
        'Above the door',
      ]);

      await page.getByRole('tab', { name: 'All' }).click();
      await group('Lodged').click();
      for (const text of ['Door misaligned', 'Choked', 'Hairline crack']) await expect(row(text).first()).toBeVisible();
      await app.shot('25-all');

      await page.getByRole('button', { name: 'Back' }).click();
      await page.getByRole('button', { name: 'Menu' }).click();
      await app.shot('30-menu');
      await page.getByRole('button', { name: 'Logout' }).click();
      await app.answer('YES');
      await app.shot('31-logged-out');
      await expect.poll(() => app.phone(({ phone }) => phone.Global.TOKEN)).toBe('');
    });
  });
}
