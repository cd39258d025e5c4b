import { brands, expect, test, type App } from './app';
import { reads } from './hand';

const submit = async (app: App, username: string) => {
  await app.page.getByPlaceholder('Username').fill(username);
  await app.page.getByRole('button', { name: 'Submit' }).click();
};

const logIn = async (app: App, code: string) => {
  await app.page.getByLabel('One-time code').fill(code);
  await app.page.getByRole('button', { name: 'Log In' }).click();
};

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test.beforeEach(async ({ app }) => {
      await app.start();
      // The second brand begins as a guest at its home; "Account Login" leads on from there.
      if (brand === 'lumo') {
        await expect(app.page.getByTestId('loading')).toBeHidden();
        await app.open('LoginScreen');
      }
      await expect(app.page.getByPlaceholder('Username')).toBeVisible();
    });

    test('a username and a code lead home, past every obstacle on the way', async ({ app, page, server }) => {
      await app.shot('login');
      await submit(app, '');
      await expect(page.getByText('Please enter your username')).toBeVisible();
      await app.answer('OK');

      // What fails while somebody types is asked for again: only whoever waits hears of it.
      const path = '/companycode/get';
      const asked = () => server.received.filter((call) => call.path === path).length;
      server.faults.push({ path, kind: 'maintenance' }, { path, kind: 'code' });
      await page.getByPlaceholder('Username').fill('b');
      await expect.poll(asked).toBe(1);
      await page.waitForLoadState('networkidle');
      await expect(page.getByRole('alertdialog')).toBeHidden();
      await app.sees('LoginScreen');
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, 'Something went wrong');
      await submit(app, 'blocked');
      await expect(page.getByText('This account has been blocked.')).toBeVisible();
      await app.answer('OK');

      await app.cutConnection();
      await submit(app, 'owner');
      await expect(page.getByText('No internet connection was detected.')).toBeVisible();
      await app.answer('OK');
      await app.cutConnection(false);

      // Some servers write an empty text where they have nothing.
      const json = { AppData: { status: 'success' }, Data: '' };
      const sayNothing = () => page.route(/auth.*(authentication|login)/, (route) => route.fulfill({ json }), { times: 1 });
      await sayNothing();
      await submit(app, 'owner');
      await reads(app, 'Server cannot be reached.');

      await submit(app, ' owner ');
      await expect(page.getByText('Enter OTP Verification Code')).toBeVisible();
      await expect(page.getByText(/^own\*+@\*+com\.$/)).toBeVisible();
      await app.shot('code');

      await logIn(app, '????');
      await expect(page.getByText('Invalid OTP code. Please try again.')).toBeVisible();
      await app.answer('OK');
      await expect(page.getByLabel('One-time code')).toHaveValue('');

      await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
      await sayNothing();
      await logIn(app, server.world.codes.get('owner')!);
      await reads(app, 'Server cannot be reached.');
      await logIn(app, server.world.codes.get('owner')!);
      await expect(page.getByLabel('One-time code')).toBeHidden();
      await expect.poll(() => app.phone(({ phone }) => phone.Global.LOGINDETECTED)).toBe(true);

      await app.start();
      await expect.poll(() => app.phone(({ phone }) => phone.Global.CURRENT_PAGE)).toBe('HOME');
      await expect(page.getByPlaceholder('Username')).toBeHidden();
    });

    test('a press is replaced by the next one; a maintenance counts with "Submit", not with the first letter', async ({
      app,
      page,
      server,
    }) => {
      // A corrected username gets its own code.
      server.faults.push({ path: '/owner/auth/authentication', kind: 'slow', milliseconds: 1500 });
      await submit(app, 'owner');
      await submit(app, 'resident');
      await expect.poll(() => [...server.world.codes.keys()]).toEqual(['resident']);
      await page.getByRole('button', { name: brand === 'lumo' ? 'Previous' : 'Back' }).click();

      server.faults.push({ path: '/owner/auth/authentication', kind: 'slow', milliseconds: 2500 });
      await submit(app, 'owner');
      await page.getByRole('button', { name: 'Forgot My Username' }).click();
      await app.sees('ForgotUsernameScreen');
      await page.waitForTimeout(2500);
      await app.sees('ForgotUsernameScreen');
      await page.getByRole('button', { name: 'Close' }).last().click();
      await app.answer('YES');
      await app.sees('LoginScreen');

      server.world.maintenance = true;
      const looked = page.waitForResponse(/companycode/);
      await page.getByPlaceholder('Username').last().fill('own');
      await (await looked).finished();
      await page.waitForTimeout(300);
      await app.sees('LoginScreen');
      await page.getByRole('button', { name: 'Submit' }).last().click();
      await app.sees('MaintenanceScreen');
    });

    test('a code can be sent again by the other channel, once a minute has passed', async ({ app, page, server }) => {
      await page.clock.install();
      await submit(app, 'owner');
      await page.clock.runFor(500);
      await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
      const first = server.world.codes.get('owner');
      await expect(page.getByText(/able to resend code after \d+ second/)).toBeVisible();
      await page.clock.runFor(61_000);
      await page.getByRole('button', { name: 'Resend' }).click();
      await page.clock.runFor(500);
      await app.shot('resend');
      // While it is on its way, nobody asks for another one, which would make it useless.
      server.faults.push({ path: '/owner/auth/request_sms_otp', kind: 'slow', milliseconds: 1500 });
      await page.getByRole('button', { name: /^6010\*+/ }).click();
      await expect(page.getByRole('button', { name: 'Resend' })).toBeHidden({ timeout: 1000 });
      await expect(page.getByText('has been sent to your phone number.')).toBeVisible();
      await app.answer('OK');
      await expect(page.getByLabel('One-time code')).toBeFocused();
      expect(server.received.at(-1)?.path).not.toBe('/owner/auth/request_email_otp');
      expect(server.world.codes.get('owner')).not.toBe(first);

      // The phone closes the app while its owner reads the message: that code still counts.
      await app.start();
      if (brand === 'lumo') await app.open('LoginScreen');
      await expect(page.getByPlaceholder('Username')).toHaveValue('owner');
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect(page.getByText(/^6010\*+/)).toBeVisible();
      await logIn(app, server.world.codes.get('owner')!);
      await expect
        .poll(() => server.received.find(({ path }) => path.endsWith('passwordless_login'))?.fields.submit_type)
        .toBe('otp');
    });

    test('whoever leaves before the answer to a code is there gets a new one', async ({ app, page, server }) => {
      const ways = [
        () => page.getByRole('button', { name: brand === 'lumo' ? 'Previous' : 'Back' }).click(),
        async () => {
          await app.start();
          if (brand === 'lumo') await app.open('LoginScreen');
        },
      ];
      for (const leave of ways) {
        const sent = page.waitForResponse(/request_email_otp/);
        await submit(app, 'owner');
        await (await sent).finished();
        server.faults.push({ path: '/owner/auth/passwordless_login', kind: 'slow', milliseconds: 1500 });
        const tried = page.waitForRequest(/passwordless_login/);
        await logIn(app, server.world.codes.get('owner')!);
        await tried;
        await leave();
        await expect.poll(() => server.world.codes.has('owner')).toBe(false);
      }
      await submit(app, 'owner');
      await expect.poll(() => server.world.codes.has('owner')).toBe(true);
    });

    test('a code can be pasted with blanks, sent with Enter, and typed again at once when it was wrong', async ({
      app,
      page,
      server,
    }) => {
      await submit(app, 'owner');
      await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
      server.world.codes.set('owner', '1234');
      const field = page.getByLabel('One-time code');
      const paste = async (text: string) => {
        await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
        await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
        await page.keyboard.press('ControlOrMeta+V');
      };
      await expect(field).toBeFocused();
      await paste(' 12 35 ');
      await expect(field).toHaveValue('1235');
      await page.keyboard.press('Enter');
      await expect(page.getByText('Invalid OTP code. Please try again.')).toBeVisible();
      await app.answer('OK');
      await expect(field).toBeFocused();
      await page.keyboard.type('1234');
      await page.keyboard.press('Enter');
      await app.sees('HomeScreen');
    });

    test('without a code on its way nobody waits for a new one; an address that is missing breaks nothing', async ({
      app,
      page,
      server,
    }) => {
      Object.assign(server.world.user('owner'), { email: null });
      server.faults.push({ path: '/owner/auth/authentication', kind: 'drop reply', times: 2 });
      await app.open('LoginOTPScreen', { name: 'owner', byPass: false });
      for (const button of ['Log In', 'Resend']) {
        await expect(page.getByText('Server cannot be reached.')).toBeVisible();
        await app.answer('OK');
        await page.getByRole('button', { name: button }).click();
      }
      await expect(page.getByText('This account has no email address.')).toBeVisible();
      await app.answer('OK');
      await page.getByRole('button', { name: 'Resend' }).click();
      await page.getByRole('button', { name: /^6010\*+/ }).click();
      await expect(page.getByText('has been sent to your phone number.')).toBeVisible();
    });

    test('the wait for a new code goes by the clock, also while the app sleeps', async ({ app, page }) => {
      await page.clock.install();
      await submit(app, 'owner');
      await page.clock.runFor(500);
      await expect(page.getByText(/able to resend code after \d+ second/)).toBeVisible();
      // The phone wakes a minute later; its timers fired once. A code that arrives meanwhile begins a new minute.
      await expect(async () => {
        await page.clock.fastForward(61_000);
        await expect(page.getByText('Resend', { exact: true })).toBeVisible({ timeout: 500 });
      }).toPass({ timeout: 10_000 });
    });

    test('an app that is too old goes no further than the update', async ({ app, page, server }) => {
      server.versions = { last_critical_app_update_version_owner: '99.0.0', last_app_update_description_owner: 'Safer sign-in.' };
      await submit(app, 'owner');
      await expect(page.getByText('Please update your app to use it.')).toBeVisible();
      await expect(page.getByText('Safer sign-in.')).toBeVisible();
      await expect(page.getByText('Enter OTP Verification Code')).toBeHidden();
    });

    test('a forgotten username is sent to the address on record', async ({ app, page, server }) => {
      await page.getByRole('button', { name: 'Forgot My Username' }).click();
      await expect(page.getByText('Forgot Username')).toBeVisible();
      const owner = server.world.user('owner');
      if (brand === 'lumo') await page.getByRole('switch').click();
      await app.shot('forgot');
      await page.getByPlaceholder(/^e\.g\./).fill(`${owner.ic_passport.slice(0, 6)}-${owner.ic_passport.slice(6)}`);
      await page.keyboard.press('Enter');
      await expect(page.getByText(/Username have been sent to own\*+@\*+com\./).first()).toBeVisible();
      await app.shot('forgot-sent');
      await app.answer('OK');
      await expect(page.getByPlaceholder('Username').last()).toBeVisible();
    });
  });
}
