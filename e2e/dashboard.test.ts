import { brands, expect, test } from './app';
import { reads } from './hand';

/** The dashboard of one unit, and what a stored message opens from it. */

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('it shows the unit chosen at home, from the phone too, and leads to what waits there', async ({ app, page, server }) => {
      await app.startAtHome();
      await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
      await app.open('DashboardScreen');
      await expect(page.getByRole('heading', { name: 'Issue Update' })).toBeVisible();
      await app.shot('dashboard');
      await page.getByRole('button', { name: 'Add Issue' }).click();
      await page.getByRole('radio', { name: /Common Area/ }).click();
      await app.shot('dashboard-add-issue');
      await page.getByRole('button', { name: 'Proceed' }).click();
      await app.sees('PlanScreen');
      await page.getByRole('button', { name: 'Close' }).click();
      await page.getByRole('button', { name: 'POA Sign Off' }).click();
      await app.sees('POAScreen');

      // A unit that the phone doesn't know waits for the connection, and then loads by itself.
      await app.open('HomeScreen');
      await app.cutConnection();
      await app.open('DashboardScreen', { unit_id: 1012, unit_name: 'No. 29', back_button: true });
      await expect(page.getByText('No internet connection was detected.').first()).toBeVisible();
      server.faults.push({ path: '/owner/plan/getIssueUpdateAppointmentInfo', kind: 'drop reply' });
      await app.cutConnection(false);
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByRole('heading', { name: 'Issue Update' })).toBeVisible();
      await page.getByRole('button', { name: 'Back' }).click();
      await app.sees('HomeScreen');
    });

    test('a unit of another project keeps to its own, and the chosen one stays chosen', async ({ app, page, server }) => {
      const { project_id, id: unit_id } = server.world.unit('No. 29');
      const { project_name: name } = server.world.project(project_id);
      await app.startAtHome();
      await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
      await app.open('DashboardScreen', { unit_id });
      await expect(page.getByTestId('page Dashboard')).toContainText(name);
      await page.getByRole('button', { name: 'Unit information' }).click();
      await expect(page.getByTestId('page No. 29')).toContainText(name);
      await page.getByRole('button', { name: 'Back' }).click();
      await page.getByRole('button', { name: 'Make Appointment' }).click();
      await expect
        .poll(() => app.phone(({ phone }) => phone.paramsInFront()))
        .toMatchObject({ project_id: String(project_id), unit_id });
      expect(await app.phone(({ phone }) => [phone.Global.PROJECT_ID, phone.Global.UNIT_ID])).toEqual(['101', 1001]);
    });

    test('its issues are grouped and searched, without a connection too', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('DashboardScreen');
      await page.getByRole('button', { name: 'View More >' }).last().click();
      await app.sees('IssuesScreen');
      const issues = page.getByTestId('issue');
      await issues.first().waitFor();
      const all = await issues.count();
      await expect(issues.first()).toContainText(/101-\d+/);
      await app.shot('issues');
      await page.getByLabel('Search').fill('nowhere');
      await expect(page.getByTestId('page Issues')).toContainText('Nothing found');
      await page.getByLabel('Search').fill('kitchen');
      await expect.poll(() => issues.count()).toBeLessThan(all);
      await expect(issues.first()).toContainText('Kitchen');
      await page.getByRole('button', { name: 'Filter' }).click();
      await page.getByRole('radio', { name: 'Location' }).click();
      await expect(issues.first()).toContainText('Kitchen');
      await page.getByRole('button', { name: 'Clear' }).click();
      await expect(page.getByLabel('Search')).toBeFocused();
      await app.shot('issues-by-location');
      await page.getByRole('button', { name: 'Back' }).click();
      await app.cutConnection();
      await page.getByRole('button', { name: 'View More >' }).last().click();
      await expect(issues.first()).toBeVisible();
    });

    test('a stored message opens its issue, its appointment or the news of the letter', async ({ app, page }) => {
      await app.startAtHome();
      await expect(page.getByLabel('Refreshing')).toBeHidden();
      const keep = (message: object) =>
        app.phone(({ phone }, stored) => phone.store.storeRecord('PUSH_NOTIFICATION', stored), message);
      await keep({ type: 'appointment_reminder', plan_id: '1001', appointment_id: '802' });
      await app.open('DashboardScreen');
      await app.sees('AppointmentDetailsScreen');

      await app.open('HomeScreen');
      await keep({ type: 'completed', plan_id: '1001', issue_id: '7007' });
      await app.open('DashboardScreen');
      await app.sees('IssueDetailsScreen');

      await app.open('HomeScreen');
      await keep({ type: 'clearance_letter', plan_id: '1002' });
      await app.open('DashboardScreen');
      await expect(page.getByRole('heading', { name: 'Issue Update' })).toBeVisible();
      await expect(page.getByRole('alertdialog')).toBeHidden();
      await app.open('HomeScreen');
      await app.open('DashboardScreen', { unit_id: 1002, unit_name: 'A-15-08' });
      await reads(app, 'Your clearance letter has been issued.');
      await expect(page.getByRole('button', { name: 'Make Appointment' })).toBeVisible();
    });
  });
}

test.describe('second brand', () => {
  test.use({ brand: 'lumo' });

  test('a closed issue is rated, with a reason for few stars', async ({ app, page, server }) => {
    await app.startAtHome();
    await page.getByText('To Rate').click();
    const issues = page.getByTestId('issue');
    await expect(issues).toHaveCount(2);
    await app.shot('to-rate');
    await page.getByRole('button', { name: 'Rate', exact: true }).first().click();
    const stars = (question: number, count: number) =>
      page
        .getByRole('radiogroup')
        .nth(question - 1)
        .getByRole('radio', { name: count === 1 ? '1 star' : `${count} stars` });
    await stars(1, 5).click();
    await stars(2, 4).click();
    await stars(3, 2).click();
    await page.getByRole('button', { name: 'Submit' }).click();
    await reads(app, 'Please fill remark for question number 3');
    await page.getByLabel('Remarks *').fill('The paint is another white.');
    await app.shot('rate');
    await page.getByRole('button', { name: 'Submit' }).click();
    await reads(app, 'Thank you for the feedback.');
    await expect(issues).toHaveCount(1);
    const [rated] = server.world.issues.filter(({ answers }) => answers);
    expect(rated?.answers).toEqual([
      { stars: 5, remarks: '' },
      { stars: 4, remarks: '' },
      { stars: 2, remarks: 'The paint is another white.' },
    ]);
  });
});
