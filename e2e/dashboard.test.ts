import { brands, expect, test } from './app';

/** The dashboard of one unit, and what a stored message opens from it. */

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('it shows the unit chosen at home, from the phone too, and leads to what waits there', async ({ app, page }) => {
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
      await app.cutConnection(false);
      await expect(page.getByRole('heading', { name: 'Issue Update' })).toBeVisible();
      await page.getByRole('button', { name: 'Back' }).click();
      await app.sees('HomeScreen');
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
      await expect(page.getByRole('alertdialog')).toContainText('Your clearance letter has been issued.');
      await app.answer('OK');
      await expect(page.getByRole('button', { name: 'Make Appointment' })).toBeVisible();
    });
  });
}
