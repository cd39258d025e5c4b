import { brands, expect, test, type App } from './app';
import { addPhoto, choose } from './onForm';
import { connect, tapRoom } from './onPlan';

async function lodge(app: App, planId: number, room: string, category: string, type: string, issue: string, remark: string) {
  const { page } = app;
  await app.sees('PlanScreen');
  await page.getByTestId('plan').waitFor();
  await tapRoom(app, planId, room);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await app.sees('AddIssueScreen');
  await choose(app, category, type, issue);
  await page.getByLabel('Remark(s)').fill(remark);
  await addPhoto(app);
  await page.getByRole('button', { name: 'Submit' }).click();
  await app.answer('YES');
  await expect(page.getByRole('alertdialog')).toContainText('success', { ignoreCase: true });
  await app.answer('OK');
  await app.sees('IssueListScreen');
}

for (const brand of brands)
  for (const size of ['360x640', '430x932']) {
    const [width, height] = size.split('x').map(Number) as [number, number];
    test.describe(brand + size, () => {
      test.use({ brand, viewport: { width, height } });
      test.setTimeout(240_000);
      test('bad line', async ({ app, page, server }) => {
        const { world } = server;
        const shot = (name: string) => app.shot(`${size}-${name}`);
        await app.startAtHome();
        await page.getByRole('button', { name: 'My Issue List' }).click();
        await shot('01-list');
        await page.getByRole('button', { name: 'Add Issue' }).click();
        await page.getByTestId('plan').waitFor();
        await page
          .getByRole('button', { name: /Back|Close/ })
          .first()
          .click();
        await app.sees('IssueListScreen');
        await connect(app, false);
        const unitId = Number(await app.phone(({ phone }) => phone.Global.UNIT_ID));
        await page.getByRole('button', { name: 'Add Issue' }).click();
        await lodge(app, unitId, 'Kitchen', 'Built-in Cabinet', 'Kitchen Cabinet', 'Door misaligned', 'Hinge is loose');
        await shot('02-after-first');
        await page.getByRole('button', { name: 'Add Issue' }).click();
        await lodge(app, unitId, 'Yard', 'Plumbing & Sanitary', 'Floor Trap', 'Choked', 'Water stays');
        await page.getByRole('button', { name: 'Add Issue' }).click();
        await lodge(app, unitId, 'Living Room', 'Wall, Floor & Ceiling', 'Wall', 'Hairline crack', 'Above the door');
        const before = world.issues.length;
        await page.getByRole('button', { name: /^Lodged/ }).click();
        await shot('03-all-open');
        await page.getByRole('tab', { name: 'Pending' }).click();
        await shot('04-pending');
        await page.getByRole('button', { name: 'Submit Pending Issues' }).click();
        await shot('05-offline-submit');
        await app.answer('OK');
        await connect(app, true);
        await page.getByRole('button', { name: 'Submit Pending Issues' }).click();
        await shot('06-sure');
        await app.answer('YES');
        await shot('07-progress');
        await expect.poll(() => world.issues.length).toBe(before + 1);
        await connect(app, false);
        await page.getByRole('alertdialog').waitFor();
        await shot('08-dropped');
        await app.answer('OK');
        await shot('09-after-drop');
        await connect(app, true);
        server.faults.push({ path: '/owner/issue/addIssue', kind: 'drop reply' });
        await page.getByRole('button', { name: 'Submit Pending Issues' }).click();
        await app.answer('YES');
        await expect.poll(() => world.issues.length).toBe(before + 2);
        // closed in the middle
        await app.start();
        await shot('10-started-again');
        await page.getByRole('button', { name: 'My Issue List' }).click();
        await shot('11-list-again');
        await page.getByRole('tab', { name: 'Pending' }).click();
        await shot('12-pending-again');
        await page.getByRole('button', { name: 'Submit Pending Issues' }).click();
        await app.answer('YES');
        await page.waitForTimeout(1500);
        await shot('13-progress-later');
        await page.getByRole('alertdialog').waitFor({ timeout: 30_000 });
        await shot('14-success');
        await app.answer('OK');
        await shot('15-after');
        await page.getByRole('tab', { name: 'All' }).click();
        await page.getByRole('button', { name: /^Lodged/ }).click();
        await shot('16-all');
        await page.getByRole('button', { name: /^By / }).click();
        await shot('17-sheet');
        expect(
          world.issues
            .slice(before)
            .map(({ remarks }) => remarks)
            .sort(),
        ).toEqual(['Above the door', 'Hinge is loose', 'Water stays']);
      });
    });
  }
