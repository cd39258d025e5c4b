import type { RouteName } from '../src/core/navigation/routeTable';
import type { Brand } from '../server/frame';
import { brands, expect, test, type App } from './app';
import { press, reads } from './hand';

/**
 * Pages on a line that comes and goes, as in basements and lifts. Nobody has to press anything: what is missing comes with
 * the line, and what failed until then isn't told.
 */
const unit = { unit_id: 1001, unit_name: 'A-12-05', project_id: 101, project_name: 'Residensi Teratai Biru' };

/** What a page shows once it is loaded, and the only brand that has it. */
const pages: Partial<Record<RouteName, [params: object, shows: string | RegExp, only?: Brand]>> = {
  VisitorManagementScreen: [{ ...unit, refreshing: true }, 'Amirul Hakim'],
  BillingManagementScreen: [unit, /INV-2051/],
  FacilityBookingScreen: [unit, /Tennis Court/],
  FacilityBookingCalendar: [{ ...unit, facility_arry: [{ new_facilities_id: 10111 }] }, 'Limited'],
  ViewStatementScreen: [unit, 'Download'],
  InboxScreen: [{}, /clearance letter/],
  // The phone keeps what belongs to the chosen unit.
  IssueListScreen: [{ ...unit, unit_id: 1012 }, /Issue\(s\)/],
  IssuesScreen: [{ unit_id: 1012 }, /Cracked tile/],
  PlanScreen: [{ type: 'internal', unit_id: 1012 }, 'Please select a location to add issue.'],
  DashboardScreen: [{ unit_id: 1002, unit_name: 'A-15-08', back_button: true }, /^Issue Update$/],
  GeneralInfoScreen: [{ unit_id: 1002, unit_name: 'A-15-08' }, 'VP Date:'],
  IntercomListScreen: [{}, 'Management Office'],
  PanicHistoryScreen: [{}, 'Azlan Shah bin Yusof'],
  MedicalNomineeListScreen: [unit, 'Rahman bin Yusof'],
  RetailsScreen: [{}, 'The Arcade', 'lumo'],
  EditServiesScreen: [{ id: 805 }, 'Service status :', 'lumo'],
  EformMainScreen: [{}, '#EF-7003'],
  EformDetails: [{ eform_config_id: 503 }, 'Lost card'],
  EusersMainScreen: [{}, 'Hafiz bin Rahman'],
  AppointmentScreen: [unit, 'Agree and Next'],
  POAScreen: [{ drawing_plan_id: 1001 }, /^0 of \d/],
};

/** The line is too poor for an answer, and breaks again and again, until it is back for good. */
async function comesAndGoes(app: App): Promise<void> {
  const { page, server } = app;
  for (let time = 0; time < 6; time++) {
    await page.waitForTimeout(1000);
    await app.cutConnection();
    await page.waitForTimeout(200);
    await app.cutConnection(false);
  }
  await app.cutConnection();
  server.faults.length = 0;
  await app.cutConnection(false);
}

const poor = () => ({ kind: 'slow', milliseconds: 60_000, times: 1000 }) as const;

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('a home that nobody touches fills itself, in front and behind a form', async ({ app, page, server }) => {
      server.faults.push(poor());
      await app.startAtHome();
      await comesAndGoes(app);
      const seen = [page.getByTestId('chosen-unit').getByText('A-12-05'), page.getByText('3 invoice(s) due.')];
      if (brand === 'lumo') seen.push(page.getByText('Five things to check when you get your keys'));
      for (const each of seen) await expect(each).toBeVisible({ timeout: 2000 });
      await expect(page.getByRole('alertdialog')).toHaveCount(0);

      server.faults.push(poor());
      await app.open('HomeScreen', { refreshing: true });
      await page.waitForTimeout(500);
      await app.open('ChangePasswordScreen');
      await comesAndGoes(app);
      // Answers get lost, too.
      server.faults.push({ kind: 'drop reply', times: 1000 });
      await app.open('HomeScreen', { refreshing: true });
      await app.open('ChangePasswordScreen');
      await page.waitForTimeout(1000);
      server.faults.length = 0;
      await expect(page.getByRole('alertdialog')).toHaveCount(0);
      await app.open('HomeScreen');
      for (const each of seen) await expect(each).toBeVisible({ timeout: 2000 });
      await expect(page.getByRole('alertdialog')).toHaveCount(0);
    });

    for (const [route, [params, shows]] of Object.entries(pages).filter(([, [, , only = brand]]) => only === brand))
      test(`${route} fills itself when the line is back for good`, async ({ app, page, server }) => {
        await app.startAtHome();
        await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
        await page.waitForLoadState('networkidle');
        server.faults.push(poor());
        await app.open(route as RouteName, params);
        await comesAndGoes(app);
        await expect(page.getByText(shows).first()).toBeVisible({ timeout: 2000 });
        await expect(page.getByRole('alertdialog')).toHaveCount(0);
        await app.open('HomeScreen');
        await page.waitForTimeout(500);
        await expect(page.getByRole('alertdialog')).toHaveCount(0);
      });
  });

test('without a line "Try again" says so', async ({ app, page }) => {
  await app.startAtHome();
  await app.cutConnection();
  await app.open('AccessItemScreen', unit);
  await press(app, 'Try again');
  await reads(app, 'No internet connection was detected.');
  await app.cutConnection(false);
  await expect(page.getByText('Main Door Key')).toBeVisible();
});
