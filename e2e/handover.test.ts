import { brands, expect, test, type App } from './app';

/** Chooses the sample unit whose handover can be booked. */
async function startInUnit(app: App, name: string): Promise<void> {
  await app.startAtHome();
  const unit = app.server.world.unit(name);
  const project = app.server.world.project(unit.project_id);
  await app.phone(({ phone }, facts) => void Object.assign(phone.Global, facts), {
    PROJECT_ID: project.id,
    PROJECT_NAME: project.project_name,
    UNIT_ID: unit.id,
    UNIT_NAME: unit.name,
  });
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('an appointment is booked', async ({ app, page, server }) => {
      const unit = server.world.unit('A-15-08');
      await startInUnit(app, unit.name);
      await app.open('AppointmentScreen', { project_id: unit.project_id, unit_id: unit.id, unit_name: unit.name });
      const agree = page.getByRole('button', { name: 'Agree and Next' });
      await expect(agree).toBeVisible();
      await app.shot('terms');
      await page.getByText('Parking is free').scrollIntoViewIfNeeded();
      await agree.click();
      await expect(page.getByText('Select your preferred date')).toBeVisible();
      await app.shot('calendar');
      await page
        .getByRole('button', { name: /, Available$/ })
        .first()
        .click();
      await app.shot('calendar-chosen');
      await page.getByRole('button', { name: 'Next', exact: true }).click();
      await page.getByRole('button', { name: '11:00' }).click();
      await app.shot('slots');
    });
  });
}
