import { brands, expect, test } from './app';
import { reads, says } from './hand';

const issueMessage = { type: 'completed', project_id: '102', plan_id: '1012' };

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('the first start leads to the sign-in, or to the home of guests, after 1.2 seconds', async ({ app }) => {
      await app.start();
      const begin = Date.now();
      await app.sees('SplashScreen');
      await app.shot('splash');
      await app.sees(brand === 'lumo' ? 'HomeScreen' : 'LoginScreen');
      expect(Date.now() - begin).toBeLessThan(2500);
    });

    test('a stored session opens the home at once, and logout ends it', async ({ app, server }) => {
      await app.signIn();
      await app.start();
      await app.sees('HomeScreen');
      await app.shot('home');
      await expect.poll(() => server.received.some(({ path }) => path === '/owner/auth/pt')).toBe(true);
      await app.phone(({ phone }) => phone.logout());
      await app.sees(brand === 'lumo' ? 'HomeScreen' : 'LoginScreen');
      await expect.poll(() => server.received.find(({ path }) => path === '/owner/auth/logout')?.fields.push_token).toBeTruthy();
      expect(await app.phone(({ phone }) => phone.store.readData('PROFILE'))).toBe('');

      // Messages that are still on their way change nothing any more, nor do those that come after a new start.
      await app.phone(({ phone }, data) => phone.push.deliver({ data, title: 'Too late' }, 'foreground'), issueMessage);
      await expect(app.page.getByText('Too late')).toBeHidden();
      await app.start();
      await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'background'), { type: 'intercom', uuid: 'call-1' });
      await expect(app.page.getByRole('dialog', { name: 'Incoming call' })).toBeHidden();
    });

    test('the largest text size of a small phone cuts nothing off', async ({ app, page, server }) => {
      await page.setViewportSize({ width: 360, height: 640 });
      await app.startAtHome();
      await app.phone(({ phone }) => phone.enlargeTexts(2));
      const { id: unit_id, name: unit_name } = server.world.unit('A-12-05');
      for (const route of [
        'HomeScreen',
        'DashboardScreen',
        'IssueListScreen',
        'AppointmentViewMoreScreen',
        'VisitorManagementScreen',
        'BillingManagementScreen',
        'ContactUsScreen',
        'ProfileScreen',
      ] as const) {
        await app.open(route, { unit_id, unit_name });
        await app.shot(`large-text-${route}`);
        // The banners of the default brand leave room for the way to a new defect.
        if (route === 'HomeScreen' && brand === 'tenvara')
          await expect(page.getByRole('button', { name: 'Add Issue' })).toBeInViewport({ ratio: 1 });
      }
    });

    test('an outdated app has to be updated; a newer version is offered once a day', async ({ app, page, server }) => {
      const versions = (latest: string, critical: string) => ({
        APP_UPDATE: JSON.stringify({
          last_app_update_version_owner: latest,
          last_app_update_description_owner: 'Faster floor plans.',
          last_critical_app_update_version_owner: critical,
          last_critical_app_update_description_owner: 'Safer sign-in.',
        }),
      });
      server.versions = { last_critical_app_update_version_owner: '9.0' };
      await app.signIn();
      await app.prepareStore(versions('9.0', '9.0'));
      await app.start();
      await says(app, 'Please update your app to use it.\n\nFaster floor plans.');
      await app.shot('forced-update');
      await app.sees('SplashScreen');
      await page.context().route(/play\.google/, (route) => route.fulfill({ body: 'The store' }));
      const returnFromStore = async () => {
        const store = page.context().waitForEvent('page');
        await app.answer('OK');
        await (await store).close();
        await app.phone(({ phone }) => phone.changeAppState('active'));
      };
      // Back from the store without an update, the user is told again, unless it was taken back.
      server.versions = {};
      await returnFromStore();
      await expect(page.getByRole('alertdialog')).toBeVisible();
      await page.waitForLoadState('networkidle');
      await returnFromStore();
      await app.sees('HomeScreen');

      await app.prepareStore(versions('9.0', '1.0.0'));
      await app.start();
      await says(app, 'Would you like to update your app?\n\nSafer sign-in.');
      await app.shot('optional-update');
      await app.answer('NO');
      await app.sees('HomeScreen');
      await app.start();
      await app.sees('HomeScreen');
    });

    test('an app that grows too old while it runs says so once, and at each return to it', async ({ app, page, server }) => {
      await page.context().route(/play\.google/, (route) => route.fulfill({ body: 'The store' }));
      await app.startAtHome();
      server.versions = { last_critical_app_update_version_owner: '9.0' };
      await app.open('HomeScreen', { refreshing: true });
      const alert = page.getByRole('alertdialog');
      for (let time = 0; time < 2; time++) {
        await expect(alert).toContainText('Please update your app to use it.');
        await page.waitForTimeout(1000);
        await app.answer('OK');
        await expect(alert).toBeHidden();
        await app.phone(({ phone }) => phone.changeAppState('background'));
        await app.phone(({ phone }) => phone.changeAppState('active'));
      }
    });

    test('a push message shows as a banner; its tap opens its unit', async ({ app, page }) => {
      await app.signIn();
      await app.start();
      await app.sees('HomeScreen');
      await app.open('InboxScreen');
      const message = {
        data: issueMessage,
        title: 'Defect rectified',
        body: 'Your defect in the kitchen was rectified. Please have a look.',
      };
      await app.phone(({ phone }, parts) => phone.push.deliver(parts, 'foreground'), message);
      await expect(page.getByText('Defect rectified')).toBeInViewport();
      await page.waitForTimeout(600);
      await app.shot('banner');
      await app.sees('InboxScreen');
      await page.getByText('Defect rectified').click();
      await app.sees('HomeScreen');
      await expect.poll(() => app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe('1012');
    });

    test('a shortcut opens the panic button, a link its event, a tapped message its unit', async ({ app, page }) => {
      await app.signIn();
      await app.start({ shortcut: 'Panic Button' });
      await app.sees('PanicButtonScreen');
      await page.goBack();
      await app.answer('YES');
      await app.sees('HomeScreen');
      await app.phone(({ phone }) => phone.launcher.press('Panic Button'));
      await app.sees('PanicButtonScreen');

      await app.start({ link: 'myapp://event?nophone=60123456789&usertype=guest' });
      await app.sees('EventDetailsScreen');
      await app.answer('NO');
      await page.goBack();
      await app.sees('HomeScreen');
      await app.phone(({ phone }) => phone.followLink('myapp://event?nophone=60123456789&usertype=guest'));
      await app.sees('EventDetailsScreen');
      // Whoever signs in next was not invited.
      await app.open('SplashScreen');
      await app.sees('HomeScreen');

      await app.start({ message: { data: issueMessage } });
      await expect.poll(() => app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe('1012');
    });

    test('whatever leads elsewhere asks before a form closes, and waits for the end of a call', async ({ app, page, server }) => {
      const leads = [
        {
          to: 'HomeScreen',
          act: () => app.phone(({ phone }, data) => phone.push.deliver({ data }, 'opened'), issueMessage),
        },
        { to: 'ProfileScreen', act: () => app.phone(({ phone }) => phone.followLink('myapp://home?page=myservices')) },
        {
          to: 'SyncScreen',
          act: () => app.phone(({ phone }) => phone.push.deliver({ data: { protocol: 'LOCAL_NOTIFICATION' } }, 'opened')),
        },
      ] as const;
      await app.startAtHome();
      await page.waitForLoadState('networkidle');

      // What the home still loads behind the form doesn't choose the message's unit before the answer.
      const path = '/owner/project/listProject';
      server.faults.push({ path, kind: 'slow', milliseconds: 2000 });
      const late = page.waitForResponse((response) => response.url().includes(path));
      await app.open('HomeScreen', { refreshing: true });
      await page.waitForRequest((request) => request.url().includes(path));
      await app.open('EventRegisterScreen', {});
      await leads[0].act();
      await (await late).finished();
      await reads(app, 'Cancel register?', 'NO');
      expect(await app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe('1001');

      for (const { to, act } of leads) {
        await app.open('EventRegisterScreen', {});
        await app.sees('EventRegisterScreen');
        // The form comes back for its question.
        await app.open('ImageDisplay', { link: '/settings.json' });
        await act();
        await reads(app, 'Cancel register?', 'NO');
        await app.sees('EventRegisterScreen');
        await act();
        await reads(app, 'Cancel register?', 'YES');
        await app.sees(to);

        const data = { type: 'intercom', uuid: `call-${to}`, project_id: '101', drawing_plan_id: '1001' };
        await app.phone(({ phone }, call) => phone.push.deliver({ data: call }, 'foreground'), data);
        await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
        await app.sees('IntercomAnswerScreen');
        await act();
        await page.waitForTimeout(300);
        await app.sees('IntercomAnswerScreen');
        await page.getByText('End Call').click();
        await app.sees(to);
      }
      await app.open('DashboardScreen', { back_button: true });
      await leads[2].act();
      await app.sees('SyncScreen');
      await page
        .getByTestId(/^page Sync/)
        .getByRole('button', { name: 'Back' })
        .click();
      await app.sees('HomeScreen');
    });

    test('an answered call closes what lay over the page', async ({ app, page }) => {
      await app.startAtHome();
      const answer = async (uuid: string) => {
        const data = { type: 'intercom', uuid, project_id: '101', drawing_plan_id: '1001' };
        await app.phone(({ phone }, call) => phone.push.deliver({ data: call }, 'foreground'), data);
        await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
        await app.sees('IntercomAnswerScreen');
        await page.getByText('End Call').click();
        await app.sees('HomeScreen');
      };
      await page.getByRole('button', { name: 'Menu' }).click();
      await answer('call-1');
      await app.phone(({ phone }) => phone.eventEmitter.emit('toggleQRCode'));
      await page.getByRole('dialog', { name: 'My QR' }).waitFor();
      await answer('call-2');
      await expect(page.getByRole('dialog', { name: 'My QR' })).toBeHidden();
    });

    test('a message that was tapped during an alarm is followed after it, and changes no unit before', async ({ app, page }) => {
      const unit = () => app.phone(({ phone }) => String(phone.Global.UNIT_ID));
      await app.signIn();
      await app.start({ shortcut: 'Panic Button' });
      await app.sees('PanicButtonScreen');
      await expect.poll(unit).toBe('1001');
      await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'opened'), issueMessage);
      await page.waitForLoadState('networkidle');
      expect(await unit()).toBe('1001');
      await page.goBack();
      await app.answer('YES');
      await app.sees('HomeScreen');
      await expect(page.getByTestId('chosen-unit')).toContainText('No. 29');
    });

    test('the app follows the loss and the return of the connection', async ({ app }) => {
      await app.signIn();
      await app.start();
      await app.sees('HomeScreen');
      const internet = () => app.phone(({ phone }) => phone.Global.INTERNET);
      expect(await internet()).toBe(true);
      await app.cutConnection();
      expect(await internet()).toBe(false);
      expect(await app.phone(({ phone }) => phone.Global.OFFLINE_MODE)).toBe(true);
      await app.start();
      await app.sees('HomeScreen');
      expect(await internet()).toBe(false);
      await app.cutConnection(false);
      expect(await internet()).toBe(true);
    });
  });
}
