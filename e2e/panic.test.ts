import { brands, expect, test } from './app';
import { press, reads } from './hand';

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('help is called to the chosen unit, and its arrival confirmed', async ({ app, page, server }) => {
      const raised = () => server.received.filter(({ path }) => path === '/panic/panicAlert');
      await app.startAtHome();
      await page.getByText('Security Alert').click();
      await app.shot('panic');
      // Called off in time, nobody comes.
      await page.getByRole('button', { name: 'Panic Button' }).click();
      await expect(page.getByText('Calling in 3s...')).toBeVisible();
      await app.shot('panic-countdown');
      await page.getByText('End Call').click();
      // Pressing on and on doesn't.
      await page.getByRole('button', { name: 'Panic Button' }).click({ clickCount: 5, delay: 60 });
      await expect(page.getByText('Calling in 5s...')).toBeVisible();
      // It goes on while the user looks elsewhere.
      await page.getByRole('button', { name: 'History' }).click();
      // The newest first. The server has them the other way round.
      await expect(page.getByText(/^(Suresh|Azlan|Ravi)/)).toHaveText(['Suresh Kumar', 'Azlan Shah bin Yusof', 'Ravi Chandran']);
      await app.shot('panic-history');
      await expect.poll(raised, { timeout: 8000 }).toMatchObject([{ fields: { drawing_plan_id: 1001 } }]);
      await page.goBack();
      await expect(page.getByText('Please Remain Calm, We Are On Our Way To Assist You!')).toBeVisible();
      await app.shot('panic-taken');

      server.faults.push({ path: '/panic/panicHelp', kind: 'code', code: 502, message: 'Bad gateway' });
      for (const works of [false, true]) {
        await page.getByRole('button', { name: 'Confirm Arrival' }).click();
        await app.answer('YES');
        if (!works) await app.answer('OK');
      }
      await app.sees('HomeScreen');
      expect(server.world.panics.at(-1)).toMatchObject({ unit_id: 1001, guard_name: 'Suresh Kumar' });
      expect(raised()).toHaveLength(1);
    });

    test('whoever calls for help after the session has ended signs in with one press, and is back at the button', async ({
      app,
      page,
      server,
    }) => {
      await app.signIn();
      await app.start({ shortcut: 'Panic Button' });
      await app.sees('PanicButtonScreen');
      await page.getByRole('button', { name: 'Panic Button' }).click();
      server.world.expire('owner');
      await expect(page.getByText('Session Expired. Nobody has been called')).toBeVisible({ timeout: 8000 });
      await app.shot('panic-expired');
      await page.getByRole('button', { name: 'Log In' }).click();
      await page.getByPlaceholder('Username').fill('owner');
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
      await page.getByLabel('One-time code').fill(server.world.codes.get('owner')!);
      await page.getByRole('button', { name: 'Log In' }).click();
      await app.sees('PanicButtonScreen');
    });
  });

test('with the keyboard alone nobody calls the alert off by mistake', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  await page.getByRole('button', { name: 'Panic Button' }).focus();
  for (let press = 0; press < 4; press++) await page.keyboard.press('Enter');
  await expect(page.locator(':focus')).toContainText(/Calling in \ds/);
  // The first control that follows works at once.
  await page.keyboard.press('Tab');
  await expect(page.locator(':focus')).toHaveAccessibleName('End Call');
  await page.keyboard.press('Enter');
  await expect(page.locator(':focus')).toContainText('Need Emergency Assistance From Us?');
  await page.getByRole('button', { name: 'Panic Button' }).press('Enter');
  await expect(page.locator(':focus')).toContainText('Please Remain Calm', { timeout: 8000 });
  expect(server.received.filter(({ path }) => path === '/panic/panicAlert')).toHaveLength(1);
});

test('without a connection the alert says so, and goes out as soon as there is one', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('ContactUsScreen');
  await app.open('PanicButtonScreen');
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await app.cutConnection();
  await expect(
    page.getByText('No answer yet. We keep trying while this app is open. If you can, phone for help, then come back.'),
  ).toBeVisible({ timeout: 8000 });
  await app.shot('panic-unsent');
  const before = server.world.panics.length;
  await app.cutConnection(false);
  await expect(page.getByText('Please Remain Calm, We Are On Our Way To Assist You!')).toBeVisible({ timeout: 2000 });
  expect(server.world.panics).toHaveLength(before + 1);
  // What the user was about to do lies there still.
  await press(app, 'Confirm Arrival');
  await app.answer('YES');
  await app.sees('ContactUsScreen');
});

test('whoever has no unit is sent to the phone, not round in circles', async ({ app, page, server }) => {
  await page.clock.install();
  server.world.projects.forEach((project) => project.units.splice(0));
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  await press(app, 'Panic Button');
  await app.answer('OK');
  await expect(page.getByText('No unit is linked to your account. Please phone for help.')).toBeVisible();
  await app.shot('panic-no-unit');
  // Nor does it say a while later that it keeps trying.
  await page.clock.fastForward(15_000);
  await page.waitForTimeout(300);
  expect(await page.getByText('No answer yet.').isVisible()).toBe(false);
  await expect(page.getByText('Send Again')).toBeHidden();
});

test('a list of the own units that hangs keeps them from no later try', async ({ app, page, server }) => {
  await page.clock.install();
  server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 60_000, times: 2 });
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  await press(app, 'Panic Button');
  await expect.poll(() => server.faults.length).toBe(0);
  await app.answer('OK');
  await page.clock.fastForward(15_000);
  await press(app, 'Send Again');
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible();
});

test('an alert outlives its screen and the lock of the phone; what the server refuses is said', async ({ app, page, server }) => {
  const raised = () => server.received.filter(({ path }) => path === '/panic/panicAlert').length;
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await app.open('HomeScreen');
  server.faults.push({ path: '/panic/panicAlert', kind: 'refuse', message: 'Nobody is on duty.' });
  await app.phone(({ phone }) => phone.changeAppState('background'));
  await expect.poll(raised).toBe(1);
  await app.phone(({ phone }) => phone.changeAppState('active'));
  await app.sees('PanicButtonScreen');
  await expect(page.getByText('Nobody is on duty.')).toBeVisible();
  await app.answer('OK');
  await expect(page.getByText('Your alert was not confirmed. Please phone for help, or send it again.')).toBeVisible();
  // Whoever presses on and on calls the guards once more, not often.
  server.faults.push({ path: '/panic/panicAlert', kind: 'slow', milliseconds: 1500 });
  await page.getByText('Send Again').click({ clickCount: 3, delay: 60 });
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible();

  // Who cancels it in time has called nobody.
  await page.goBack();
  await app.answer('YES');
  await app.sees('HomeScreen');
  await app.open('PanicButtonScreen');
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await app.answer('YES');
  await app.sees('HomeScreen');
  await page.waitForTimeout(5500);
  expect(raised()).toBe(2);
});

test('a line that has died holds no alert back; help that has come closes all that are known', async ({ app, page, server }) => {
  server.faults.push({ path: '/panic/panicAlert', kind: 'slow', milliseconds: 22_000 });
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await app.phone(({ phone }) => phone.changeAppState('background'));
  await expect(page.getByText('No answer yet.')).toBeVisible({ timeout: 20_000 });
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible();
  // The first one has arrived as well: the guards have two.
  const before = server.world.panics.length;
  await expect.poll(() => server.world.panics.length, { timeout: 10_000 }).toBe(before + 1);
  await page.getByRole('button', { name: 'Confirm Arrival' }).click();
  await app.answer('YES');
  await app.sees('HomeScreen');
  expect(server.world.panics.slice(-2).map(({ guard_name }) => guard_name)).toEqual(['Suresh Kumar', 'Suresh Kumar']);
});

test('an alert whose answer was lost goes out once, and is found again; only the cross hides help on its way', async ({
  app,
  page,
  server,
}) => {
  const path = '/panic/panicAlert';
  const before = server.world.panics.length;
  const call = async () => {
    await page.getByRole('button', { name: 'Panic Button' }).click();
    // A locked phone sends the alert at once.
    await app.phone(({ phone }) => phone.changeAppState('background'));
    await app.phone(({ phone }) => phone.changeAppState('active'));
  };
  const raise = async () => {
    const listed = page.waitForResponse(/panicList/);
    await page.getByRole('button', { name: 'Panic Button' }).click();
    await (await listed).finished();
  };
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  server.faults.push({ path, kind: 'code', late: true, times: 5 });
  await raise();
  await reads(app, 'Something went wrong');
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible({ timeout: 20_000 });
  expect(server.world.panics).toHaveLength(before + 1);
  await page.getByRole('button', { name: 'Confirm Arrival' }).click();
  await app.answer('YES');
  await app.sees('HomeScreen');
  expect(server.world.panics.at(-1)?.guard_name).toBe('Suresh Kumar');

  server.faults.length = 0;
  await app.open('PanicButtonScreen');
  server.faults.push({ path, kind: 'code', late: true });
  await raise();
  await reads(app, 'Something went wrong');
  await page.getByRole('button', { name: 'End Call' }).click();
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible();
  await press(app, 'Close');
  await app.answer('YES');
  await app.open('PanicButtonScreen');
  server.faults.push({ path, kind: 'slow', milliseconds: 2000, times: 2 });
  await call();
  await page.getByRole('button', { name: 'End Call' }).click();
  await expect(page.getByText('Need Emergency Assistance From Us?')).toBeVisible();
  // Guards are on their way all the same.
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible();
  await press(app, 'Close');
  await app.answer('YES');
  await app.sees('HomeScreen');
  await app.open('PanicButtonScreen');
  await call();
  await press(app, 'Close');
  await app.answer('YES');
  await page.waitForTimeout(2500);
  await app.sees('HomeScreen');
});

test('an alert goes out past answers that hang, and goes on through a maintenance', async ({ app, page, server }) => {
  await app.startAtHome();
  await page.waitForLoadState('networkidle');
  const home = [
    '/owner/project/listProject',
    '/owner/issue/getIssue',
    '/owner/auth/user',
    '/owner/plan/getIssueUpdateAppointmentInfo',
  ];
  const lists = ['/visitor/upcomingVisitor', '/visitor/historyVisitor', '/intercom/getUserGroup'];
  server.faults.push(...[...home, ...lists].map((path) => ({ path, kind: 'slow' as const, milliseconds: 25_000 })));
  await app.open('HomeScreen', { refreshing: true });
  await expect.poll(() => server.faults.length).toBeLessThanOrEqual(lists.length);
  await app.open('VisitorManagementScreen', { unit_id: 1001 });
  await app.open('IntercomListScreen');
  await app.open('PanicButtonScreen');
  await press(app, 'Panic Button');
  server.world.maintenance = true;
  await press(app, 'History');
  const isSent = () => server.received.some(({ path }) => path === '/panic/panicAlert');
  await expect.poll(isSent, { timeout: 8000 }).toBe(true);
  server.world.maintenance = false;
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible({ timeout: 20_000 });
});

test('an alert goes out past the reports of what has failed', async ({ app, page, server }) => {
  await app.startAtHome();
  await page.waitForLoadState('networkidle');
  server.faults.push({ path: '/apilog/add', kind: 'slow', milliseconds: 40_000, times: 100 });
  server.faults.push({ kind: 'code', times: 100 });
  for (const route of ['HomeScreen', 'VisitorManagementScreen', 'IntercomListScreen'] as const) {
    await app.open(route, { refreshing: true, unit_id: 1001 });
    await page.waitForTimeout(1000);
  }
  // As many as a browser sends at a time.
  await expect.poll(() => server.received.filter(({ path }) => path === '/apilog/add').length).toBe(6);
  server.faults.length = 0;
  await app.open('PanicButtonScreen');
  await press(app, 'Panic Button');
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible({ timeout: 12_000 });
});

test('nobody waits for guards who came to an alert of hours ago', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('PanicButtonScreen');
  server.faults.push({ path: '/panic/panicAlert', kind: 'refuse', message: 'Nobody is on duty.', times: 2 });
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await reads(app, 'Nobody is on duty.');
  // Somebody else of the unit has called them, and they have left again.
  server.world.panics.push({ ...server.world.panics[0]!, id: 9999, unit_id: 1001 });
  await page.clock.setFixedTime(Date.now() + 3_600_000);
  await press(app, 'Send Again');
  await reads(app, 'Nobody is on duty.');
  await expect(page.getByText('Your alert was not confirmed. Please phone for help, or send it again.')).toBeVisible();

  await press(app, 'Send Again');
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible();
  await page.clock.setFixedTime(Date.now() + 3 * 3_600_000);
  for (const state of ['background', 'active'] as const) await app.phone(({ phone }, to) => phone.changeAppState(to), state);
  await expect(page.getByText('Need Emergency Assistance From Us?')).toBeVisible();
});

test("from the phone's launcher help comes to the unit that was chosen last", async ({ app, page, server }) => {
  await app.startAtHome();
  await page.getByTestId('chosen-unit').click();
  await page.getByText('B-3-02').click();
  await expect(page.getByTestId('chosen-unit')).toContainText('B-3-02');
  await app.start({ shortcut: 'Panic Button' });
  await app.sees('PanicButtonScreen');
  await page.getByRole('button', { name: 'Panic Button' }).click();
  await expect(page.getByRole('button', { name: 'Confirm Arrival' })).toBeVisible({ timeout: 8000 });
  expect(server.world.panics.at(-1)?.unit_id).toBe(server.world.unit('B-3-02').id);
});
