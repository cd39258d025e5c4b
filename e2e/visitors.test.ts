import { brands, expect, test } from './app';
import { press, reads, says } from './hand';
import { scan } from './pictures';

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('visits stand under their days; a list that could not be loaded says so', async ({ app, page, server }) => {
      server.faults.push({ path: '/visitor/upcomingVisitor', kind: 'code', code: 502, message: 'Bad gateway' });
      const [first] = server.world.visits;
      Object.assign(first!, { status: 'Pending Approval By Management' });
      first!.visitors[0]!.name = 'Amirul Hakim bin Muhammad Iskandarsyah';
      await app.startAtHome();
      await page.getByRole('button', { name: 'Manage Visitor' }).click();
      await app.answer('OK');
      await app.shot('visits-failed');
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByText('Amirul Hakim')).toBeVisible();
      await expect(page.getByText('& 2 more visitors')).toBeVisible();
      await app.shot('visits');
      await page.getByText('History').click();
      await expect(page.getByText('Security', { exact: true })).toBeVisible();
      await app.shot('visits-history');
    });

    test('a visitor is registered once, and a favourite once', async ({ app, page, server }) => {
      const visitsOf = (name: string) => server.world.visits.filter(({ visitors }) => visitors[0]?.name === name);
      const submit = async () => {
        await page.getByRole('button', { name: 'Submit' }).dblclick();
        await app.answer('YES');
      };
      await app.startAtHome();
      await page.getByRole('button', { name: 'Manage Visitor' }).click();
      await page.getByRole('button', { name: 'Add Visitor' }).click();
      await app.shot('add-visitor');
      // What loads meanwhile gives way to no second press.
      server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 1500 });
      await page.getByText('Register New Visitor').click();
      await page.getByPlaceholder('Name').fill('Farah Aziz');
      await page.getByPlaceholder('Enter Vehicle Plate No.').fill('wxy 123');
      await page.getByText('- Select Date -').click();
      await app.shot('visit-day');
      await page.getByRole('button', { name: 'Next month' }).click();
      await page.getByRole('button', { name: /, 12 \w+ \d{4}/ }).click();
      await app.shot('visit-new');
      server.faults.push({ path: '/visitor/addVisitor', kind: 'refuse', message: '' });
      await submit();
      await reads(app, 'The server has refused this without giving a reason.');
      await submit();
      await reads(app, 'You have successfully submitted your visitor registration.');
      await page.getByText('Farah Aziz').first().click();
      await expect(page.getByTestId('page Visitor Details').getByText(/^12 \w+ \d{4}$/)).toBeVisible();
      expect(visitsOf('Farah Aziz')).toMatchObject([{ visitors: [{ plate_number: 'WXY 123', transport: 'Vehicle' }] }]);
      await page.getByRole('button', { name: 'Back' }).click();

      await page.getByRole('button', { name: 'Add Visitor' }).click();
      await page.getByText('Register From Favourite').click();
      await page.getByPlaceholder('Search visitor...').fill('nadia');
      await page.getByText('via No Transport').click();
      // It comes to the front once more.
      await app.open('RegisterFromFavouriteScreen', {});
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect(page.getByText('Please do not leave the date empty.')).toBeVisible();
      await app.answer('OK');
      await page.getByText('- Select Date -').click();
      await page.getByRole('button', { name: 'Next month' }).click();
      await page.getByRole('button', { name: /, 12 \w+ \d{4}/ }).click();
      await app.shot('visit-favourite');
      const before = visitsOf('Nadia Ismail').length;
      await submit();
      await app.answer('OK');
      await app.sees('VisitorManagementScreen');
      expect(visitsOf('Nadia Ismail')).toHaveLength(before + 1);
      expect(visitsOf('Nadia Ismail').at(-1)?.visitors).toHaveLength(1);
    });

    test('the pass is shared with its code, and the visit cancelled once', async ({ app, page, server }) => {
      const visit = server.world.visits[1]!;
      await app.startAtHome();
      // The first list that is there can be used.
      server.faults.push({ path: '/visitor/historyVisitor', kind: 'slow', milliseconds: 5000 });
      await page.getByRole('button', { name: 'Manage Visitor' }).click();
      await expect(page.getByText('Tan Mei Ling')).toBeVisible();
      await expect(page.getByText('Please Wait')).toBeHidden({ timeout: 2000 });
      await page.getByText('Tan Mei Ling').click();
      await app.shot('visit');
      await page.getByRole('button', { name: 'View Pass' }).nth(1).click();

      // The code isn't drawn yet.
      const download = page.waitForEvent('download');
      await page.getByRole('button', { name: 'Share' }).click();
      expect(await scan(await (await download).path())).toEqual([visit.visitors[1]!.uuid]);
      const shared = await app.phone(({ phone }) => phone.shareSheet.last);
      expect(shared?.message).toBe("Suresh Kumar's Visitor Pass QR Code \nhttp://maps.google.com/maps?daddr=3.0101,101.51001");
      await app.shot('pass');
      if (brand === 'tenvara') {
        const again = page.waitForEvent('download');
        await page.getByRole('button', { name: 'Mail' }).click();
        expect(await scan(await (await again).path())).toEqual([visit.visitors[1]!.uuid]);
        await page.getByTestId('layer-ground').click({ position: { x: 10, y: 10 } });
      }

      await page.getByRole('button', { name: 'Close' }).click();
      const cancel = async () => {
        await page.getByRole('button', { name: 'Cancel visit' }).click();
        await app.answer('YES');
      };
      server.faults.push({ path: '/visitor/cancelVisitor', kind: 'refuse', message: '' });
      await cancel();
      await reads(app, 'The server has refused this without giving a reason.');
      await cancel();
      await expect(page.getByText('You have successfully cancel this visit session.')).toBeVisible();
      expect(visit.status).toBe('Cancelled');
      await app.answer('OK');
      await expect(page.getByText('Amirul Hakim')).toBeVisible();
      await expect(page.getByText('Tan Mei Ling')).toBeHidden();
    });

    test('favourites are found, added, changed and removed', async ({ app, page, server }) => {
      const { favourites } = server.world;
      const favourite = (name: string) => favourites.find((each) => each.name === name);
      await app.startAtHome();
      await page.getByRole('button', { name: 'Manage Visitor' }).click();
      await page.getByRole('button', { name: 'Add Visitor' }).click();
      await app.shot('add-visitor');
      await page.getByText('Manage Favourite').click();
      await page.getByRole('button', { name: 'Add New Visitor' }).click();
      await page.getByPlaceholder('Name').fill('Farah');
      await page.getByRole('radio', { name: 'Walk-In' }).click();
      await app.shot('favourite-new');
      await page.getByRole('button', { name: 'Save' }).click();
      await app.sees('FavouriteVisitorListScreen');

      await page.getByText('Farah').click();
      await page.getByPlaceholder('Phone No. ').fill('60125550188');
      await page.getByRole('button', { name: 'Update' }).click();
      await expect(page.getByText('Favorite visitor details updated successfully.')).toBeVisible();
      await app.answer('OK');
      expect(favourite('Farah')).toMatchObject({ phone: '60125550188', transport: 'Walk-In', display_name: 'Farah' });

      await page.getByText('Farah').click();
      await page.getByRole('button', { name: 'Remove visitor' }).click();
      await app.answer('YES');
      await expect(page.getByText('via Vehicle, WYX 1180')).toBeVisible();
      await app.shot('favourites');
      expect(favourite('Farah')).toBeUndefined();
    });
  });

test.describe('what others have changed', () => {
  test.beforeEach(({ app }) => app.startAtHome());

  test('a visit that a joint owner has cancelled shows so, without its pass', async ({ app, page, server }) => {
    const [visit] = server.world.visits;
    await page.getByRole('button', { name: 'Manage Visitor' }).click();
    await page.getByText(visit!.visitors[0]!.name).click();
    await expect(page.getByRole('button', { name: 'View Pass' }).first()).toBeVisible();
    visit!.status = 'Cancelled';
    await press(app, 'Cancel visit');
    await app.answer('YES');
    await reads(app, 'This visit has been cancelled already.');
    await expect(page.getByText(/^\* Visit cancelled on/)).toBeVisible();
    await expect(page.getByRole('button', { name: 'View Pass' })).toHaveCount(0);
  });

  test('the only visit leaves the list once it is cancelled, though the server refuses an empty one', async ({
    app,
    page,
    server,
  }) => {
    const [visit] = server.world.visits.splice(0);
    server.world.visits.push(visit!);
    await page.getByRole('button', { name: 'Manage Visitor' }).click();
    await page.getByText(visit!.visitors[0]!.name).click();
    await press(app, 'Cancel visit');
    await app.answer('YES');
    await says(app, 'You have successfully cancel this visit session.');
    server.refusesEmpty = true;
    await app.answer('OK');
    await reads(app, 'No record found.');
    await expect(page.getByText('There are no upcoming visitor at this moment')).toBeVisible();
  });

  test('the page of a favourite that is gone closes; one whose texts are missing goes back as it came', async ({
    app,
    page,
    server,
  }) => {
    const { favourites } = server.world;
    const bare = { ...favourites[0]!, id: 77, name: 'Om', nric: null, email: null, phone: null, transport_remark: null };
    favourites.push(bare as unknown as (typeof favourites)[0]);
    const registered = () => server.received.find(({ path }) => path === '/visitor/addVisitor')?.fields.visitors;
    await app.open('FavouriteVisitorListScreen', { action: 'add' });
    await page.getByText('Om', { exact: true }).click();
    await page.getByText('- Select Date -').click();
    await press(app, 'Next month');
    await press(app, /, 12 \w+ \d{4}/);
    await press(app, 'Submit');
    await app.answer('YES');
    await reads(app, 'You have successfully submitted your visitor registration.');
    const { username: _, ...received } = bare;
    expect(registered()).toEqual([received]);

    await app.open('FavouriteVisitorListScreen', { action: 'managment' });
    await page.getByText('Om', { exact: true }).click();
    // A server that refuses everything hasn't lost it.
    const refused = ['/visitor/updateFavouriteVisitor', '/visitor/favouriteVisitor'];
    server.faults.push(...refused.map((path) => ({ path, kind: 'refuse' as const, message: 'Too many requests.' })));
    await page.getByPlaceholder('Name').fill('Om Prakash');
    await press(app, 'Update');
    await reads(app, 'Too many requests.');
    await expect.poll(() => server.faults.length).toBe(0);
    favourites.pop();
    await press(app, 'Update');
    await reads(app, 'Visitor not found.');
    await app.sees('FavouriteVisitorListScreen');
    await expect(page.getByText('Om', { exact: true })).toBeHidden();
  });
});

test('a tapped message asks before a half filled form is lost', async ({ app, page, server }) => {
  const [item] = server.world.favourites;
  await app.startAtHome();
  for (const [route, field, question] of [
    ['RegisterNewVisitorScreen', 'Name', 'Cancel visitor registration?'],
    ['RegisterFromFavouriteScreen', 'Remarks', 'Cancel visitor registration?'],
    ['AddFavouriteVisitorScreen', 'Name', 'Cancel add favourite visitor?'],
    ['EditFavouriteVisitorScreen', 'Phone No.', 'Cancel edit favourite visitor?'],
  ] as const) {
    await app.open(route, { unit_id: 1001, project_id: 101, item });
    await page.getByLabel(field, { exact: true }).fill('12');
    const tap = () =>
      app.phone(({ phone }) => phone.push.deliver({ data: { type: 'redo', project_id: '102', plan_id: '1012' } }, 'opened'));
    await tap();
    await reads(app, question, 'NO');
    await expect(page.getByLabel(field, { exact: true })).toHaveValue('12');
    await tap();
    await reads(app, question, 'YES');
    await app.sees('HomeScreen');
  }
});
