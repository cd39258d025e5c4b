import { brands, expect, test, type App } from './app';
import { press, reads, says } from './hand';

/** The home screen as its users see it: the unit's tiles and reminders, the picker, and the contents. */

const tiles = ({ page }: App) => page.getByTestId('tiles').getByRole('button');
const names = (app: App) => tiles(app).evaluateAll((all) => all.map((one) => one.ariaLabel?.replace(', new', '')));
const tile = (app: App, name: string) => tiles(app).and(app.page.getByLabel(new RegExp(`^${name}(, new)?$`)));
const front = (app: App) =>
  app.phone(({ phone }) => ({ route: phone.routeInFront(), params: phone.paramsInFront() as object | undefined }));

async function choose({ page }: App, unit: string) {
  await page.getByTestId('chosen-unit').click();
  await page.getByRole('radio', { name: unit }).click();
  await expect(page.getByTestId('chosen-unit')).toContainText(unit);
}

async function refuses(app: App, name: string, message: string) {
  await tile(app, name).click();
  await reads(app, message);
}

const first = ['Inbox', 'Community Notice', 'Property Info', 'Make Appt.'];
const defects = ['Add Issue', 'My Issue List', 'Access Item'];

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });
    const lumo = brand === 'lumo';

    test('an owner’s tiles follow the state of the unit', async ({ app, page, server }) => {
      await app.startAtHome();
      await expect.poll(() => names(app)).toEqual(expect.arrayContaining([...first, ...defects, 'Billings', 'Medical SOS']));
      await app.shot('home');
      await tile(app, 'Add Issue').click();
      await app.sees('PlanScreen');
      // Nobody goes back while the plan loads.
      await expect(page.getByTestId('loading')).toBeHidden();
      await page.goBack();

      // The letter is out, the keys are not.
      await choose(app, 'A-15-08');
      await app.shot('home-before-handover');
      if (lumo) await refuses(app, 'My Issue List', 'Unit is not handed over yet');
      else await expect.poll(() => names(app)).toEqual(first);
      await tile(app, 'Make Appt.').click();
      await reads(app, 'Confirm to make handover appointment?', 'YES');
      await expect.poll(() => front(app)).toMatchObject({ route: 'AppointmentScreen', params: { unit_name: 'A-15-08' } });
      await page.getByRole('button', { name: 'Close' }).click();
      await app.answer('YES');
      // Whether there is an appointment already isn't known at once.
      server.faults.push({ path: '/owner/plan/getIssueUpdateAppointmentInfo', kind: 'slow', milliseconds: 2000 });
      await choose(app, 'A-16-02');
      await refuses(app, 'Make Appt.', 'This unit already have existing appointment.');
      await choose(app, 'B-3-02');
      await refuses(app, 'Make Appt.', 'Your unit is being prepared.');

      // Handed over long ago.
      await choose(app, 'No. 27');
      await refuses(app, 'Add Issue', 'You are not allowed to do this action as DLP is expired.');
      await tile(app, 'My Issue List').click();
      await expect.poll(() => front(app)).toMatchObject({ route: 'IssueListScreen', params: { unit_name: 'No. 27' } });
    });

    test('a resident gets six tiles, and the dot of new notices until they are opened', async ({ app, page }) => {
      await app.startAtHome('resident');
      const household = ['Inbox', 'Community Notice', 'Property Info', 'Manage Visitor', 'Facility Booking', 'Project Progress'];
      await expect.poll(() => names(app)).toEqual(household);
      await app.shot('home-resident');
      await tile(app, 'Community Notice')
        .filter({ has: page.getByTestId('red-dot') })
        .click();
      await expect.poll(() => front(app)).toMatchObject({ route: 'CommunityNoticeScreen', params: { unit_name: 'A-12-05' } });
      await page.goBack();
      await expect(page.getByTestId('red-dot')).toBeHidden();
    });

    test('with many projects a search finds a unit by its name or its project’s', async ({ app, page }) => {
      await app.startAtHome('many');
      await page.getByTestId('chosen-unit').click();
      await app.shot('home-picker');
      const search = page.getByPlaceholder('Search');
      await search.fill('33-07');
      await expect(page.getByRole('radio')).toHaveCount(1);
      await search.fill(lumo ? 'aurora' : 'kasturi');
      await expect(page.getByRole('radio')).toHaveCount(2);
      await page.getByRole('radio', { name: 'A-9-02' }).click();
      await expect(page.getByTestId('chosen-unit')).toContainText('A-9-02');
    });

    test('what waits for the unit leads to where it is settled', async ({ app, page, server }) => {
      const path = '/owner/plan/getIssueUpdateAppointmentInfo';
      server.faults.push({ path, kind: 'slow', milliseconds: 2000 });
      const late = page.waitForResponse((response) => response.url().includes(path));
      await app.startAtHome();
      // By then somebody is about to press a tile: it stays where it is.
      const place = () => tile(app, 'Make Appt.').boundingBox();
      const before = await place();
      await late;
      await page.waitForTimeout(500);
      expect(await place()).toEqual(before);
      await expect(page.getByText('Submit your key for rectification to begin.')).toBeVisible();
      await page.getByText('3 invoice(s) due.').click();
      await expect.poll(() => front(app)).toMatchObject({ route: 'BillingManagementScreen', params: { unit_id: 1001 } });
      await page.goBack();
      await page.getByText('2 POA Sign Off').click();
      await expect.poll(() => front(app)).toMatchObject({ route: 'POAScreen', params: { drawing_plan_id: 1001 } });
      await page.getByRole('button', { name: 'Close' }).click();
      await app.answer('YES');

      await choose(app, 'No. 29');
      await expect(page.getByText('POA Sign Off')).toBeHidden();
      await page.getByText('You have 2 extension of time request.').click();
      await app.shot('home-extensions');
      await page.getByText('EOT-000240').click();
      await expect.poll(() => front(app)).toMatchObject({ route: 'EOTRequestDetailsScreen', params: { data: { id: 903 } } });
    });

    test('the popup shows once in a run and opens its event', async ({ app, page, server }) => {
      server.world.popups = true;
      await app.startAtHome();
      await app.shot('home-popup');
      await page.getByRole('button', { name: 'See the event' }).click();
      await expect.poll(() => front(app)).toMatchObject({ route: 'EventDetailsScreen', params: { data: { id: 301 } } });
      await app.open('HomeScreen', { refreshing: true });
      await expect(page.getByLabel('Refreshing')).toBeVisible();
      await expect(page.getByLabel('Refreshing')).toBeHidden();
      await expect(page.getByText('See the event')).toBeHidden();
    });

    test('an owner without a connection starts from what the phone keeps', async ({ app }) => {
      await app.startAtHome();
      await expect(tile(app, 'Billings')).toBeVisible();
      await app.cutConnection();
      await app.start();
      await reads(app, 'No internet connection was detected.');
      await expect(tile(app, 'Billings')).toBeVisible();
      await choose(app, 'No. 29');
      await tile(app, 'Add Issue').click();
      await app.sees('PlanScreen');
    });

    test('after a lost reply the units are not known, which is not the same as none; they come by themselves', async ({
      app,
      page,
      server,
    }) => {
      const path = '/owner/project/listProject';
      server.faults.push({ path, kind: 'drop reply', times: 2 }, { path: '/rewards', kind: 'slow', milliseconds: 30_000 });
      await app.startAtHome();
      await expect(page.getByText('Your units could not be loaded.')).toBeVisible();
      await app.shot('home-unknown');
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByText('Your units could not be loaded.')).toBeVisible();
      // Nobody has to press anything when the server is back.
      await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05', { timeout: 20_000 });

      server.world.projects.forEach((project) => project.units.splice(0));
      await app.phone(({ phone }) => phone.store.clearStore());
      await app.startAtHome();
      await expect(page.getByText('No unit is linked to your account')).toBeVisible();

      // A refused list may be an empty one. It isn't kept as that.
      await app.phone(({ phone }) => phone.store.clearStore());
      server.faults.push({ path, kind: 'refuse', message: 'Your access has been withdrawn.', times: 2 });
      await app.startAtHome();
      await expect(page.getByText('No unit is linked to your account')).toBeVisible();
      await expect(page.getByText('Your access has been withdrawn.')).toBeVisible();
      await app.shot('home-refused');
      expect(await app.phone(({ phone }) => phone.store.readData('PROJECT_LIST'))).toBe('');
    });

    test('whoever has no unit reads that, and removes what still waits for the last one', async ({ app, page, server }) => {
      const { projects } = server.world;
      const [sold] = projects.flatMap(({ units }) => units);
      projects.forEach((project) => project.units.splice(0));
      await app.startAtHome();
      await expect(page.getByText('No unit is linked to your account')).toBeVisible();
      const place = { plan_id: sold!.id, location_id: 1, location_name: 'Kitchen', position_x: 1, position_y: 1 };
      const defect = {
        ...place,
        issue_setting_id: 1,
        comment: 'Loose hinge',
        os: 'AND',
        action: 'Add_Issue',
        ref_code: '',
      } as const;
      await app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), defect);
      await app.cutConnection();
      await app.start();
      await reads(app, 'No internet connection was detected.');
      await app.shot('home-without-unit');
      await page.getByRole('button', { name: /Not submitted: its unit/ }).click();
      await page.getByRole('button', { name: 'Remove Offline Data' }).click();
      await app.answer('YES');
      await reads(app, 'Deleted successfully.');
      await app.sees('HomeScreen');
      await expect(page.getByText('Not submitted: its unit')).toBeHidden();
    });

    test('a unit without a name is called by its place, wherever it is named', async ({ app, page, server }) => {
      server.world.unit('A-12-05').name = '';
      await app.startAtHome();
      await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
      await page.getByRole('button', { name: 'Menu' }).click();
      await expect(page.getByRole('navigation')).toContainText('A-12-05');
      await page.goBack();
      await tile(app, 'Property Info').click();
      await expect(page.getByRole('heading', { name: 'A-12-05' })).toBeVisible();
      await expect(page.getByText(/^A-12-05, /)).toBeVisible();
    });

    test('what the phone keeps of a unit is asked for again: by "Make Appt.", when the line is back, and on the next day', async ({
      app,
      page,
      server,
    }) => {
      const { world } = server;
      const path = '/owner/plan/getIssueUpdateAppointmentInfo';
      const [booked] = world.appointments.filter(({ unit_id }) => unit_id === world.unit('A-16-02').id);
      world.appointments = world.appointments.filter((each) => each !== booked);
      await app.startAtHome();
      await choose(app, 'A-16-02');
      await page.waitForLoadState('networkidle');
      await choose(app, 'A-12-05');
      await page.waitForLoadState('networkidle');
      // Somebody else of the household has booked meanwhile.
      world.appointments.push(booked!);
      server.faults.push({ path, kind: 'slow', milliseconds: 1500 });
      await choose(app, 'A-16-02');
      await refuses(app, 'Make Appt.', 'This unit already have existing appointment.');

      await app.cutConnection();
      await app.start();
      await reads(app, 'No internet connection was detected.');
      await expect(page.getByText('invoice(s) due.')).toBeHidden();
      await app.cutConnection(false);
      await expect(page.getByText('3 invoice(s) due.')).toBeVisible();

      await page.waitForLoadState('networkidle');
      const asked = () => server.received.filter((call) => call.path === path).length;
      const before = asked();
      await page.clock.setFixedTime(Date.now() + 24 * 60 * 60 * 1000);
      await app.phone(({ phone }) => phone.changeAppState('background'));
      await app.phone(({ phone }) => phone.changeAppState('active'));
      await expect.poll(asked).toBe(before + 1);
    });

    test('the property’s facts and documents, with and without a connection', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('MyPropertyScreen');
      await app.shot('property-list');
      await page.getByRole('button', { name: 'A-12-05' }).click();
      await expect(page.getByText('Nur Aisyah binti Rahman')).toBeVisible({ visible: !lumo });
      await app.shot('property-details');
      await page.getByRole('tab', { name: lumo ? 'Owner Details' : 'Document' }).click();
      await app.shot('property-second-tab');
      if (lumo) await expect(page.getByText('Faizal bin Osman')).toBeVisible();
      else {
        await page.getByRole('button', { name: 'General' }).click();
        await expect(page.getByRole('button', { name: 'House Rules' })).toBeHidden();
        await page.getByRole('button', { name: 'Warranty Card' }).click();
        await app.sees('PDF_Reader');
        await page.getByRole('button', { name: 'Back' }).click();
      }
      await app.cutConnection();
      await page.getByRole('button', { name: 'Back' }).click();
      await page.getByRole('button', { name: 'A-12-05' }).click();
      await expect(page.getByText(lumo ? 'Type A' : 'Unit Owner Info').first()).toBeVisible();
      // A unit that was never looked at isn't known, and loads once the connection is back.
      await page.getByRole('button', { name: 'Back' }).click();
      await page.getByRole('button', { name: 'B-3-02' }).click();
      await reads(app, 'No internet connection was detected.');
      await expect(page.getByText("The details of this unit couldn't be loaded.")).toBeVisible();
      await app.shot('property-unknown');
      await app.cutConnection(false);
      await expect(page.getByText('Layout Type')).toBeVisible();

      await app.open('GeneralInfoScreen', { unit_id: 1001, unit_name: 'A-12-05' });
      await expect(page.getByRole('heading', { name: 'Owner Details' })).toBeVisible();
      await app.shot('unit-information');

      const nothing = { AppData: { status: 'success' } };
      await page.route('**/plan/getUnitInfo*', (route) => route.fulfill({ json: nothing }));
      await app.open('GeneralInfoScreen', { unit_id: 1002, unit_name: 'A-15-08' });
      await expect(page.getByTestId('page A-15-08').getByText('VP Date:')).toBeVisible();
    });

    test('a line that gives no answer locks nobody in', async ({ app, page, server }) => {
      await app.startAtHome();
      await page.waitForLoadState('networkidle');
      const slowly = (path: string) => server.faults.push({ path, kind: 'slow', milliseconds: 8000 });
      const unit = { unit_id: 1002, unit_name: 'A-15-08' };
      for (const [path, route] of [
        ['/owner/plan/getUnitInfo', 'GeneralInfoScreen'],
        ['/owner/plan/getUnitInfo', 'MyPropertyDetailsScreen'],
        ['/owner/plan/getIssueUpdateAppointmentInfo', 'DashboardScreen'],
      ] as const) {
        slowly(path);
        await app.open(route, { ...unit, back_button: true });
        await expect(page.getByTestId('loading')).toBeVisible();
        await expect(page.getByTestId('loading')).toBeHidden({ timeout: 5500 });
        await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
        await page.getByRole('button', { name: 'Back' }).click();
        await app.sees('HomeScreen');
      }
    });

    test('a unit that was sold gives way to the first one, but not during an alarm', async ({ app, page, server }) => {
      const { units } = server.world.project(101);
      const chosen = page.getByTestId('chosen-unit');
      const reload = async () => {
        await app.open('HomeScreen', { refreshing: true });
        await expect(page.getByLabel('Refreshing')).toBeVisible();
        await expect(page.getByLabel('Refreshing')).toBeHidden();
      };
      await app.startAtHome();
      await choose(app, 'A-15-08');
      await expect(page.getByLabel('Refreshing')).toBeHidden();
      units.splice(0, units.length, ...units.filter(({ name }) => name !== 'A-15-08'));
      const path = '/owner/project/listProject';
      server.faults.push({ path, kind: 'slow', milliseconds: 1500 });
      const late = page.waitForResponse((response) => response.url().includes(path));
      await app.open('HomeScreen', { refreshing: true });
      await page.waitForRequest((request) => request.url().includes(path));
      await app.open('PanicButtonScreen');
      await late;
      await page.waitForTimeout(300);
      expect(await app.phone(({ phone }) => phone.Global.UNIT_NAME)).toBe('A-15-08');
      await page.getByRole('button', { name: 'Close' }).click();
      await app.answer('YES');
      await reload();
      await expect(chosen).toContainText('A-12-05');
      await expect.poll(() => names(app)).toContain('My Issue List');
    });

    test('"Make Appt." locks nobody in: after some seconds it goes on', async ({ app, page, server }) => {
      const path = '/owner/plan/getIssueUpdateAppointmentInfo';
      server.faults.push({ path, kind: 'slow', milliseconds: 20_000, times: 10 });
      await app.startAtHome();
      await choose(app, 'A-15-08');
      // A busy phone hears of two taps at once.
      await tile(app, 'Make Appt.').evaluate((button) => [button, button].forEach((each) => (each as HTMLElement).click()));
      await expect(page.getByTestId('loading')).toBeVisible();
      await expect(page.getByRole('alertdialog')).toContainText('Confirm to make handover appointment?', { timeout: 5000 });
      await app.answer('NO');
      await expect(page.getByRole('alertdialog')).toHaveCount(0);
    });

    test('"Make Appt." finds the appointment whose answer was lost', async ({ app, page, server }) => {
      const { project_id, id: drawing_plan_id } = server.world.unit('A-15-08');
      const { id: slot_id } = server.world.slots.find(({ type }) => type === 'handover')!;
      await app.startAtHome();
      await choose(app, 'A-15-08');
      await page.waitForLoadState('networkidle');
      const appointment_info = { project_id, drawing_plan_id, appointment_type: 'handover', slot_id };
      await app.open('AppointmentConfirmationScreen', { appointment_info });
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      server.faults.push({ path: '/owner/appointment/makeAppointment', kind: 'drop reply' });
      await press(app, 'Confirm');
      await app.answer('NO');
      await reads(app, 'Confirm submit appointment?', 'YES');
      await reads(app, 'Server cannot be reached');
      server.faults.push({ path: '/owner/plan/getIssueUpdateAppointmentInfo', kind: 'slow', milliseconds: 1500, times: 3 });
      await press(app, 'Close');
      await app.answer('YES');
      await refuses(app, 'Make Appt.', 'This unit already have existing appointment.');
    });

    test('nothing leads past the first change of the password', async ({ app }) => {
      await app.startAtHome('first');
      await reads(app, 'Please change your password to continue.');
      await app.sees('ChangePasswordScreen');
      await app.phone(({ phone }) => {
        phone.push.deliver({ data: { type: 'redo', project_id: '101', plan_id: '1001' } }, 'opened');
        phone.followLink('https://example.com/?page=myservices');
        phone.followLink('https://example.com/?nophone=0123');
      });
      await reads(app, 'Please change your password to continue.');
      await app.sees('ChangePasswordScreen');
      // Whoever calls for help meanwhile is asked again.
      await app.open('HomeScreen');
      await reads(app, 'Please change your password to continue.');
      await app.sees('ChangePasswordScreen');
    });

    test('a tapped push message selects its unit once', async ({ app, page }) => {
      const chosen = page.getByTestId('chosen-unit');
      const tap = () =>
        app.phone(({ phone }) => phone.push.deliver({ data: { type: 'redo', project_id: '102', plan_id: '1012' } }, 'opened'));
      await app.startAtHome();
      await expect(chosen).toContainText('A-12-05');
      // Whoever stays with a form stays with their unit.
      await app.open('EventRegisterScreen', {});
      await tap();
      await reads(app, 'Cancel register?', 'NO');
      await page.goBack();
      await reads(app, 'Cancel register?', 'YES');
      await page.waitForLoadState('networkidle');
      await expect(chosen).toContainText('A-12-05');
      await tap();
      await expect(chosen).toContainText('No. 29');
      // The next start begins with the first unit again: the message has had its turn.
      await app.start();
      await expect(chosen).toContainText('A-12-05');
    });

    test('the hidden debug switch asks for the access code of the build', async ({ app, page, server }) => {
      server.settings.debugAccessCode = 'Harbor@5827';
      await app.startAtHome();
      const spot = page.getByTestId('debug-hold');
      await spot.click();
      await spot.click({ delay: 3500 });
      await expect(page.getByLabel('Enter Password')).toBeHidden();
      await spot.click({ delay: 4800 });
      await page.getByLabel('Enter Password').fill('harbor@5827');
      await page.getByText('Insert').click();
      await page.getByLabel('Enter Password').fill('Harbor@5827');
      await app.shot('debug-code');
      await page.getByText('Insert').click();
      await expect(page.getByText('Debug mode OFF')).toBeVisible();
      await app.shot('debug-switch');
      await page.getByText('Yes', { exact: true }).click();
      expect(await app.phone(({ phone }) => phone.Global.BLN_DEBUG)).toBe(true);
    });
  });
}

test.describe('second brand', () => {
  test.use({ brand: 'lumo' });

  test('a guest sees the contents and the way to sign in', async ({ app, page, server }) => {
    // Start and home ask for the modules: their failure is told once.
    server.faults.push({ path: '/configuration/module', kind: 'code', code: 500, message: 'Out of order', times: 2 });
    await app.start();
    await reads(app, 'Out of order');
    await expect(page.getByText('Five things to check when you get your keys')).toBeVisible();
    await expect(page.getByText('Home Care Workshop for New Owners')).toBeHidden();
    await expect(page.getByText('My Property')).toBeHidden();
    await app.shot('home-guest');
    await page.getByText('Welcome to LUMO app!').click();
    await app.sees('LoginScreen');
  });

  test('a guest’s first start without a connection says what isn’t known, and the rest comes with the connection', async ({
    app,
    page,
  }) => {
    await app.start();
    await app.cutConnection();
    await app.phone(({ phone }) => phone.store.clearStore());
    await app.start();
    await reads(app, 'No internet connection was detected.');
    await expect(page.getByText('Login / Sign Up')).toBeVisible();
    await expect(page.getByText("This couldn't be loaded.")).toHaveCount(3);
    await app.shot('home-guest-unknown');
    await app.cutConnection(false);
    await expect(page.getByText('Five things to check when you get your keys')).toBeVisible();
    await expect(page.getByText("This couldn't be loaded.")).toHaveCount(0);
  });

  test('an appointment that is made just before the line goes is counted once it is back', async ({ app, page, server }) => {
    const { world } = server;
    world.appointments = [];
    const { id: slot_id } = world.slots.find(({ type }) => type === 'joint_inspection')!;
    await app.startAtHome();
    const count = page.getByRole('button', { name: /Appt\(s\)\.$/ });
    await expect(count).toHaveText(/^0/);
    await page.waitForLoadState('networkidle');
    const appointment_info = { drawing_plan_id: 1001, project_id: 101, appointment_type: 'joint_inspection', slot_id };
    await app.open('AppointmentConfirmationScreen', { appointment_info });
    await page.getByRole('checkbox', { name: /^I accept/ }).click();
    await press(app, 'Confirm');
    await app.answer('NO');
    await reads(app, 'Confirm submit appointment?', 'YES');
    await says(app, 'You have successfully made an appointment.');
    await app.cutConnection();
    await app.answer('OK');
    await app.sees('AppointmentViewMoreScreen');
    await press(app, 'Back');
    await count.click();
    await expect(page.getByText("This list couldn't be loaded.")).toBeVisible();
    await press(app, 'Back');
    await app.cutConnection(false);
    await expect(count).toHaveText(/^1/);

    // What the list has shown counts, though the line goes on the way back.
    world.appointments.push({ ...world.appointments[0]!, id: 900 });
    await page.waitForLoadState('networkidle');
    await count.click();
    await expect(page.getByRole('button', { name: /Joint Inspection/ })).toHaveCount(2);
    await app.cutConnection();
    await press(app, 'Back');
    await expect(count).toHaveText(/^2/);
    world.appointments.pop();
    await app.cutConnection(false);
    await expect(count).toHaveText(/^1/);
  });

  test('the counters and the day’s reminder to rate', async ({ app, page }) => {
    await app.signIn();
    await app.prepareStore({ RATE_DATE: '' }, false);
    await app.start();
    await says(app, 'You have 2 issues been closed to rate');
    await app.shot('home-reminder');
    await app.answer('OK');
    await expect.poll(() => front(app)).toMatchObject({ route: 'RateIssueListScreen', params: { intRatingIssueCount: 2 } });
    await page.goBack();
    await page.getByText('Appt(s).').click();
    await expect.poll(() => front(app)).toMatchObject({ route: 'AppointmentViewMoreScreen', params: { unit_id: 1001 } });
    await page.goBack();
    await choose(app, 'B-3-02');
    await page.getByText('Appt(s).').click();
    await says(app, 'No upcoming appointment.');
  });
});
