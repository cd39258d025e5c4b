import type { RouteName } from '../src/core/navigation/routeTable';
import { brands, expect, test } from './app';

/**
 * Pages on a line that comes and goes, as in basements and lifts. Nobody has to press anything: what is missing comes with
 * the line, and what failed until then isn't told.
 */
const unit = { unit_id: 1001, unit_name: 'A-12-05', project_id: 101, project_name: 'Residensi Teratai Biru' };

/** What a page shows once it is loaded. */
const pages: Partial<Record<RouteName, [params: object, shows: string | RegExp]>> = {
  VisitorManagementScreen: [{ ...unit, refreshing: true }, 'Amirul Hakim'],
  BillingManagementScreen: [unit, /INV-2051/],
  FacilityBookingScreen: [unit, /Tennis Court/],
  InboxScreen: [{}, /clearance letter/],
  // The phone keeps what belongs to the chosen unit.
  IssueListScreen: [{ ...unit, unit_id: 1012 }, /Issue\(s\)/],
  IssuesScreen: [{ unit_id: 1012 }, /Cracked tile/],
  PlanScreen: [{ type: 'internal', unit_id: 1012 }, 'Please select a location to add issue.'],
};

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    for (const [route, [params, shows]] of Object.entries(pages))
      test(`${route} fills itself when the line is back for good`, async ({ app, page, server }) => {
        await app.startAtHome();
        await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
        await page.waitForLoadState('networkidle');
        // The line is too poor for an answer before it breaks.
        const poor = { kind: 'slow', milliseconds: 60_000, times: 1000 } as const;
        server.faults.push(poor);
        await app.open(route as RouteName, params);
        for (let time = 0; time < 6; time++) {
          await page.waitForTimeout(1000);
          await app.cutConnection();
          await page.waitForTimeout(200);
          await app.cutConnection(false);
        }
        await app.cutConnection();
        server.faults.length = 0;
        await app.cutConnection(false);
        await expect(page.getByText(shows).first()).toBeVisible({ timeout: 2000 });
        await expect(page.getByRole('alertdialog')).toHaveCount(0);
        await app.open('HomeScreen');
        await page.waitForTimeout(500);
        await expect(page.getByRole('alertdialog')).toHaveCount(0);
      });
  });
