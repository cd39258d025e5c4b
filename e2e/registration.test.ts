import { brands, expect, test, type App } from './app';
import { reads, says } from './hand';

/** A purchaser of the sample data who has no account yet. */
const purchaser = { number: '920318105533', username: 'MeiLing88' };

const next = (app: App, name = 'Next') => app.page.getByRole('button', { name, exact: true }).click();
const code = (app: App) => app.page.getByLabel('One-time code');

/** A wrong code, a lost connection, and then the right one. */
async function proveCode(app: App, key: string, button = 'Next') {
  const { page, server } = app;
  await expect.poll(() => server.world.codes.get(key)).toBeTruthy();
  await expect(page.getByRole('button', { name: button, exact: true })).toBeDisabled();
  await code(app).fill('?????');
  await next(app, button);
  await expect(page.getByText('Invalid OTP code. Please try again.')).toBeVisible();
  await app.answer('OK');
  await expect(code(app)).toBeFocused();
  // Full boxes begin anew with what is typed next.
  await page.keyboard.type(server.world.codes.get(key)!);
  await page.context().setOffline(true);
  await next(app, button);
  await expect(page.getByText('Server cannot be reached.')).toBeVisible();
  await app.answer('OK');
  await page.context().setOffline(false);
  await next(app, button);
}

async function chooseUsername(app: App, username: string) {
  const { page, server } = app;
  const field = page.getByPlaceholder('e.g. EliVance123');
  await field.fill('mei ling');
  await expect(page.getByRole('button', { name: 'Confirm' })).toBeDisabled();
  await app.shot('signup-username');
  await field.fill(` ${username} `);
  await next(app, 'Confirm');
  if (server.brand === 'lumo') {
    await says(app, `Confirm registration using ${username} as your username?`);
    await app.shot('signup-confirm');
    await app.answer('Yes');
  }
  await expect(page.getByText('Username successfully registered.')).toBeVisible();
  await app.shot('signup-done');
  await app.answer('OK');
  await app.sees('HomeScreen');
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('a purchaser gets an account by the identity number, and is at home', async ({ app, page, server }) => {
      await app.start();
      await app.open('LoginScreen');
      await page.getByText("Let's get started here !").click();
      if (brand === 'lumo') await page.getByRole('switch').click();
      await app.shot('signup-number');
      await page.getByPlaceholder(/^e\.g\./).fill(` ${purchaser.number} `);
      await app.cutConnection();
      await next(app);
      await expect(page.getByText('No internet connection was detected.')).toBeVisible();
      await app.answer('OK');
      await app.cutConnection(false);
      await next(app);
      await expect(page.getByText(/^mei\*+@\*+com\.$/)).toBeVisible();
      await expect(page.locator(':focus')).toHaveText('Enter OTP Verification Code');
      await app.shot('signup-code');
      // The phone closes the app while its owner reads the mail. No code is kept.
      await code(app).fill('12');
      await app.start();
      await app.open('SignUpScreen');
      await expect(page.getByText(/^mei\*+@\*+com\.$/)).toBeVisible();
      await expect(code(app)).toHaveValue('');
      await proveCode(app, purchaser.number);
      await chooseUsername(app, purchaser.username);
      await expect(page.getByText('A-18-09').first()).toBeVisible();
      expect(server.world.user('meiling88').ic_passport).toBe(purchaser.number);
      await app.start();
      await app.sees('HomeScreen');
      await expect(page.getByText('A-18-09').first()).toBeVisible();
    });

    test('a new code goes where the owner wants it; the next person finds nothing of the last', async ({ app, page, server }) => {
      await app.start();
      await page.clock.install();
      await app.open('SignUpScreen');
      if (brand === 'lumo') await page.getByRole('switch').click();
      const number = page.getByPlaceholder(/^e\.g\./);
      await number.fill(purchaser.number);
      await next(app);
      await code(app).fill('12345');
      await expect(async () => {
        await page.clock.fastForward(61_000);
        await page.getByRole('button', { name: 'Resend' }).click({ timeout: 500 });
      }).toPass();
      await page.clock.runFor(500);
      await page.getByRole('button', { name: /^6010\*+/ }).click();
      await expect(page.getByText('has been sent to your contact number.')).toBeVisible();
      await app.answer('OK');
      expect(server.received.at(-1)?.fields).toMatchObject({ ic_passport: purchaser.number, type: 'phone' });
      await expect(page.getByText(/^6010\*+2207\.$/)).toBeVisible();
      await expect(code(app)).toHaveValue('12345');
      const [firstBox] = await page.getByText('1', { exact: true }).all();
      await firstBox!.click({ force: true });
      await page.keyboard.type('67');
      await expect(code(app)).toHaveValue('67');

      await next(app, 'Back');
      await expect(number).toHaveValue('');
      await number.fill('K1234567X');
      await next(app);
      await expect(page.getByText(/^6010\*+2244\.$/)).toBeVisible();
      await expect(code(app)).toHaveValue('');
      await page.clock.fastForward(61_000);
      await page.getByRole('button', { name: 'Resend' }).click();
      await page.clock.runFor(500);
      await expect(page.getByRole('button', { name: /^6010\*+2244/ })).toBeVisible();
      await expect(page.getByRole('button', { name: /^mei/ })).toBeHidden();
    });

    test('whoever has no record can ask to be called', async ({ app, page, server }) => {
      await app.start();
      await app.open('SignUpScreen');
      if (brand === 'lumo') await page.getByRole('switch').click();
      await page.getByPlaceholder(/^e\.g\./).fill('123');
      await next(app);
      await expect(page.getByText('No Record Found')).toBeVisible();
      await app.shot('signup-no-record');
      await next(app, 'Yes');
      await page.getByPlaceholder(/^Name/).fill(' Ari ');
      await page.getByPlaceholder(/^Contact No/).fill('01234');
      await app.shot('signup-contact');
      await next(app, 'Submit');
      await expect(page.getByText('Phone number is invalid.')).toBeVisible();
      await app.answer('OK');
      await page.getByPlaceholder(/^Contact No/).fill('0123456');
      await next(app, 'Submit');
      await expect(page.getByText('Our Customer Support Team will contact you accordingly.')).toBeVisible();
      expect(server.received.at(-1)?.fields).toMatchObject({ name: 'Ari', contact: '123456' });
      await app.answer('OK');
      await app.sees('LoginScreen');
      // The next person begins anew.
      await page.getByText("Let's get started here !").click();
      await expect(page.getByRole('button', { name: 'Next' })).toBeVisible();
    });

    test('an account whose answer was lost is no missing record to who begins anew', async ({ app, page, server }) => {
      const begin = async () => {
        await page.getByPlaceholder(/^e\.g\./).fill(purchaser.number);
        await next(app);
      };
      await app.start();
      await app.open('SignUpScreen');
      if (brand === 'lumo') await page.getByRole('switch').click();
      await begin();
      await expect.poll(() => server.world.codes.get(purchaser.number)).toBeTruthy();
      await code(app).fill(server.world.codes.get(purchaser.number)!);
      await next(app);
      await page.getByPlaceholder('e.g. EliVance123').fill(purchaser.username);
      server.faults.push({ path: '/owner/auth/assign_username', kind: 'drop reply' });
      await next(app, 'Confirm');
      if (brand === 'lumo') await app.answer('Yes');
      await reads(app, 'Server cannot be reached.');
      await next(app, 'Back');
      await next(app, 'Back');
      await begin();
      await says(app, `The username ${purchaser.username} is registered.`);
      // So it is to who closes the app first.
      await app.start();
      await app.open('SignUpScreen');
      if (brand === 'lumo') await page.getByRole('switch').click();
      await begin();
      await reads(app, `The username ${purchaser.username} is registered. Please log in with it.`);
      await app.sees('LoginOTPScreen');
      await expect.poll(() => server.world.codes.get(purchaser.username.toLowerCase())).toBeTruthy();
      // Somebody else of the family wants to log in first: what the server says of the code then signs nobody in.
      server.faults.push({ path: '/owner/auth/passwordless_login', kind: 'slow', milliseconds: 1500 });
      const late = page.waitForResponse(/passwordless_login/);
      await code(app).fill(server.world.codes.get(purchaser.username.toLowerCase())!);
      await next(app, 'Log In');
      await next(app, brand === 'lumo' ? 'Previous' : 'Back');
      await page.getByPlaceholder('Username').fill('owner');
      await next(app, 'Submit');
      await expect.poll(() => server.world.codes.get('owner')).toBeTruthy();
      await (await late).finished();
      await page.waitForTimeout(200);
      expect(await app.phone(({ phone }) => phone.Global.TOKEN)).toBe('');
      await next(app, brand === 'lumo' ? 'Previous' : 'Back');
      await page.getByText("Let's get started here !").click();
      if (brand === 'lumo') await page.getByRole('switch').click();
      await expect(page.getByPlaceholder(/^e\.g\./)).toHaveValue('');
    });

    test('an account whose answer was lost stands in nobody else’s way', async ({ app, page, server }) => {
      const register = async (number: string, username: string) => {
        await page.getByPlaceholder(/^e\.g\./).fill(number);
        await next(app);
        await expect.poll(() => server.world.codes.get(number)).toBeTruthy();
        await code(app).fill(server.world.codes.get(number)!);
        await next(app);
        await page.getByPlaceholder('e.g. EliVance123').fill(username);
        await next(app, 'Confirm');
        if (brand === 'lumo') await app.answer('Yes');
      };
      await app.start();
      await app.open('SignUpScreen');
      if (brand === 'lumo') await page.getByRole('switch').click();
      server.faults.push({ path: '/owner/auth/assign_username', kind: 'drop reply' });
      await register(purchaser.number, purchaser.username);
      await reads(app, 'Server cannot be reached.');
      await next(app, 'Back');
      await next(app, 'Back');
      await register('K1234567X', 'Hana2027');
      await reads(app, 'Username successfully registered.');
      await app.sees('HomeScreen');
    });

    test('a registration without a token is none', async ({ app, page, server }) => {
      server.world.signIn = () => '';
      await app.start();
      await app.open('SignUpScreen');
      if (brand === 'lumo') await page.getByRole('switch').click();
      await page.getByPlaceholder(/^e\.g\./).fill(purchaser.number);
      await next(app);
      await expect.poll(() => server.world.codes.get(purchaser.number)).toBeTruthy();
      await code(app).fill(server.world.codes.get(purchaser.number)!);
      await page.keyboard.press('Enter');
      await page.getByPlaceholder('e.g. EliVance123').fill(purchaser.username);
      const nothing = { AppData: { status: 'success' } };
      await page.route('**/auth/assign_username*', (route) => route.fulfill({ json: nothing }), { times: 1 });
      await next(app, 'Confirm');
      if (brand === 'lumo') await app.answer('Yes');
      await reads(app, 'ERROR!');
      await next(app, 'Confirm');
      if (brand === 'lumo') await app.answer('Yes');
      await reads(app, 'Sending again may submit it twice.', 'YES');
      await expect(page.getByText('Server cannot be reached.')).toBeVisible();
      expect(await app.phone(({ phone }) => [phone.Global.LOGINDETECTED, phone.store.readData('PROFILE', true)])).toEqual([
        false,
        '',
      ]);
    });
  });
}

test.describe('the public', () => {
  test.use({ brand: 'lumo' });

  test('gets an account by name, address and phone number', async ({ app, page, server }) => {
    await app.start();
    await app.open('SignUpScreen');
    await page.getByPlaceholder('Enter Name').fill('Ravi Nair');
    await page.getByPlaceholder('Enter Email Address').fill('ravi@example.com');
    await page.getByRole('button', { name: /^Country code/ }).click();
    await app.shot('signup-countries');
    await page.getByPlaceholder('Search for country name or code...').fill('SINGA');
    await page.getByRole('button', { name: 'Singapore (+65)' }).first().click();
    await page.getByPlaceholder('Enter Contact Number').fill('0123456789');
    await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();
    await page.getByRole('checkbox').click();
    await app.shot('signup-public');
    await next(app);
    await expect(page.getByText('Please enter a valid phone number.')).toBeVisible();
    await app.answer('OK');
    await page.getByRole('button', { name: /^Country code/ }).click();
    await page.getByRole('button', { name: 'Malaysia (+60)' }).click();
    await page.clock.install();
    await next(app);
    await expect(page.getByText('has been sent to your email address.')).toBeVisible();
    await app.answer('OK');
    await page.clock.fastForward(61_000);
    await page.getByRole('button', { name: 'Resend' }).click();
    await page.getByRole('button', { name: /^\+600\*+6789$/ }).click();
    await expect(page.getByText('has been sent to your phone number')).toBeVisible();
    await app.answer('OK');
    await expect(page.getByText(/^\+600\*+6789$/)).toBeVisible();
    await proveCode(app, 'ravi@example.com');
    await chooseUsername(app, 'Ravi1990');
    expect(server.world.user('ravi1990')).toMatchObject({ role: 'Public', contact: '60123456789' });
  });

  test('claims a purchase, chooses what the merged account keeps, and signs in as an owner', async ({ app, page, server }) => {
    // Two countries have the same number.
    server.world.user('public').contact = '60105552207';
    server.world.purchasers[0]!.dial_code = '+65';
    await app.startAtHome('public');
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.getByText('Cendana Homeowner?').click();
    await app.sees('ClaimAccount');
    const number = page.getByPlaceholder(/^e\.g\./);
    await number.fill('1');
    await next(app);
    await expect(page.getByText('No Record Found')).toBeVisible();
    await app.shot('claim-no-record');
    await next(app, 'Back');
    await number.fill(purchaser.number);
    await next(app);
    await expect(page.getByText('has been sent to your email address.')).toBeVisible();
    await app.answer('OK');
    await expect(page.getByText(/^mei\*+@\*+com\.$/)).toBeVisible();
    await proveCode(app, purchaser.number);
    // The server may have heard of the code before the line broke.
    await reads(app, "We don't know if your last submission arrived.", 'YES');

    await expect(page.getByText('associated with different contact details')).toBeVisible();
    const go = page.getByRole('button', { name: 'Continue' });
    await page.getByRole('radio', { name: /^Email 2/ }).click();
    await expect(go).toBeDisabled();
    await page.getByRole('radio', { name: /^Contact No\. 2/ }).click();
    await app.shot('claim-chooser');
    await go.click();
    await app.shot('claim-sure');
    await app.answer('Reselect');
    // Meanwhile the address has changed: a choice that neither account has is none.
    server.world.purchasers[0]!.email = 'new@example.com';
    await go.click();
    await app.answer('Continue');
    await expect(page.getByText('new@example.com')).toBeVisible();
    await expect(go).toBeDisabled();
    await page.getByRole('radio', { name: /^Email 1/ }).click();
    // It is done, but the answer is lost.
    server.faults.push({ path: '/owner/auth/validate_and_merge', kind: 'drop reply' });
    await go.click();
    await app.answer('Continue');
    await expect(page.getByText('Server cannot be reached.')).toBeVisible();
    await app.answer('OK');
    await go.click();
    await app.answer('Continue');
    await reads(app, 'Your last try has arrived.');
    await expect(page.getByText('You have successfully registered as purchaser.')).toBeVisible();
    expect(server.world.user('public')).toMatchObject({
      role: 'Owner',
      email: 'public.lumo@example.com',
      contact: '65105552207',
    });
    await app.answer('OK');
    await app.sees('LoginScreen');
    expect(await app.phone(({ phone }) => phone.Global.LOGINDETECTED)).toBe(false);

    await page.getByPlaceholder('Username').last().fill('public');
    await next(app, 'Submit');
    await expect.poll(() => server.world.codes.get('public')).toBeTruthy();
    await code(app).fill(server.world.codes.get('public')!);
    await next(app, 'Log In');
    await app.sees('HomeScreen');
    await expect(page.getByText('A-18-09').first()).toBeVisible();
  });

  test('claims a purchase whose answer was lost by beginning anew', async ({ app, page, server }) => {
    await app.startAtHome('public');
    await app.open('ClaimAccount');
    const enter = async () => {
      await page.getByPlaceholder(/^e\.g\./).fill('K1234567X');
      await next(app);
    };
    // Whoever doesn't wait for a slow look has sent nothing by it.
    server.faults.push({ path: '/owner/auth/public_nric_validate', kind: 'slow', milliseconds: 6000 });
    await enter();
    await next(app, 'Cancel');
    await page.waitForTimeout(2500);
    expect(server.world.codes.has('K1234567X')).toBe(false);
    await enter();
    await reads(app, 'has been sent to your email address.');
    await code(app).fill(server.world.codes.get('K1234567X')!);
    server.faults.push({ path: '/owner/auth/validate_and_merge', kind: 'drop reply' });
    await next(app);
    await reads(app, 'Server cannot be reached.');
    await next(app, 'Back');
    await enter();
    await reads(app, 'You have successfully registered as purchaser.');
    await app.sees('LoginScreen');
  });
});
