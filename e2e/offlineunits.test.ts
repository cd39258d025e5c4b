import { brands, expect, test, type App } from './app';
import { reads } from './hand';
import { addPhoto, choose, submit } from './onForm';
import { connect, tapRoom } from './onPlan';

/** Before a trip to buildings without reception: what the phone shall carry, and what it still has to hand in. */

/** Lets the pauses of a synchronisation pass at once; what it asks the server for takes its own time. */
async function untilAlert({ page }: App, text: string) {
  const alert = page.getByRole('alertdialog');
  await expect(async () => {
    await page.clock.fastForward(1000);
    await expect(alert).toContainText(text, { timeout: 50 });
  }).toPass({ timeout: 45_000, intervals: [20] });
}

test('why there are no projects to choose from is told in the words of the server', async ({ app, page }) => {
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toBeVisible();
  await app.phone(({ phone }) => phone.store.removeData('PROJECT_LIST'));
  const json = { status_code: 503, message: 'Back at six.' };
  await page.route('**/owner/project/listProject*', (route) => route.fulfill({ json }));
  await app.open('SyncProjectScreen');
  await reads(app, 'Back at six.');
});

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('ten units are chosen and carried along; a defect is lodged in one without a connection', async ({
      app,
      page,
      server,
    }) => {
      const [city, garden] = server.world.projects;
      for (const unit of [...city!.units, ...garden!.units]) unit.owners = ['owner'];
      await app.startAtHome();
      await expect(page.getByTestId('chosen-unit')).toBeVisible();
      await app.open('SyncScreen');
      await expect(page.getByText('No Data')).toBeVisible();
      await app.shot('hub-empty');

      await page.getByRole('button', { name: /^Offline Units/ }).click();
      await expect(page.getByText('No Units Selected.')).toBeVisible();
      await page.getByRole('button', { name: 'Add Unit' }).click();
      await app.shot('hub-projects');
      await page.getByRole('button', { name: garden!.project_name }).click();
      for (const { name } of garden!.units) await page.getByRole('checkbox', { name }).click();
      await page.getByRole('button', { name: 'Back' }).click();
      await page.getByRole('button', { name: city!.project_name }).click();
      for (const { name } of city!.units.slice(0, 8)) await page.getByRole('checkbox', { name }).click();
      await reads(app, 'You have selected the maximum amount of units.');
      await expect(page.getByText('10 Units Selected')).toBeVisible();
      await app.shot('hub-units');
      await page.getByRole('button', { name: 'Done' }).click();
      await app.shot('hub-selected');
      await page.getByRole('button', { name: 'Back' }).click();
      await reads(app, 'Do you want synchronize all project you have?', 'YES');

      // Nothing ticked is no choice.
      const boxes = page.getByRole('checkbox');
      await app.shot('hub-items');
      for (const box of await boxes.all()) await box.click();
      await page.getByRole('button', { name: 'YES' }).click();
      await reads(app, 'Please select at least 1 item.');
      for (const box of await boxes.all()) await box.click();
      // Under a clock that leaps, every line looks slow.
      await app.phone(({ phone }) => Object.assign(phone.Global, { SYNC_INTERNET_SPEED: 0, SYNC_INTERNET_SPEED_BACK_ON: 0 }));
      await page.clock.install();
      await page.getByRole('button', { name: 'YES' }).click();
      await untilAlert(app, 'Data sync completed.');
      await app.answer('OK');
      await expect(page.getByText(/^Last Updated:/)).toBeVisible();
      await app.shot('hub-synced');

      await connect(app, false);
      const unit = garden!.units[1]!;
      await app.open('DefectListScreen', { unit_id: 1001, unit_name: 'A-12-05', project_name: city!.project_name });
      await app.shot('hub-defects');
      await page.getByRole('button', { name: /A-12-05/ }).click();
      await page.getByRole('radio', { name: new RegExp(unit.name) }).click();
      await expect(page.getByText('Cracked tile')).toBeVisible();
      await page.getByRole('button', { name: 'Add Issue' }).click();
      await app.sees('PlanScreen');
      await tapRoom(app, unit.id, 'Kitchen');
      await page.getByRole('button', { name: 'Next', exact: true }).click();
      await choose(app, 'Built-in Cabinet', 'Kitchen Cabinet', 'Door misaligned');
      await addPhoto(app);
      await submit(app, 'Are you sure to add this issue?');
      await app.answer('OK');

      // The phone reminds its user of what waits.
      await app.phone(({ phone }) => phone.changeAppState('background'));
      await expect.poll(() => app.phone(({ phone }) => phone.readReminder())).not.toBeNull();
      await app.phone(({ phone }) => phone.tapReminder());
      await app.phone(({ phone }) => phone.changeAppState('active'));
      await app.sees('SyncScreen');
      await expect(page.getByRole('button', { name: /^Pending Items\s*1/ })).toBeVisible();
      await page.getByRole('button', { name: /^Pending Items/ }).click();
      await expect(page.getByText('Add Issue', { exact: true }).last()).toBeVisible();
      await app.shot('hub-pending');
      await page.getByRole('button', { name: 'Back' }).click();
      await connect(app, true);
      await page.getByRole('button', { name: 'Sync' }).click();
      await page.getByRole('checkbox', { name: 'Download Details of Selected Unit' }).click();
      await page.getByRole('button', { name: 'YES' }).click();
      await untilAlert(app, 'Data sync completed.');
      expect(server.world.issues.at(-1)).toMatchObject({ unit_id: unit.id });
    });
  });
}
