import { brands, expect, test } from './app';
import { reads, says } from './hand';

test.use({ brand: 'lumo' });

const coffee = /Three small steps/;

test('a challenge of four steps ends in a voucher, which is redeemed later', async ({ app, page, server }) => {
  await app.startAtHome('resident');
  await app.open('RewardsListScreen');
  await page.getByText(coffee).waitFor();
  await app.shot('rewards-list');
  await page.getByText(coffee).click();
  await expect(page.getByRole('button', { name: 'Proceed' })).toHaveCount(0);
  await app.shot('rewards-challenge');
  await page.getByRole('button', { name: 'Accept this challenge' }).click();
  await app.shot('rewards-accept');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();

  // A code: a wrong one first.
  await app.sees('QrCodeScannerScreen');
  await app.shot('rewards-scanner');
  await app.phone(({ phone }) => phone.scanner.read('welcome-home'));
  await reads(app, 'Invalid QR Code!');
  await app.phone(({ phone }) => phone.scanner.read('WELCOME-HOME'));
  await reads(app, 'Task Complete!');

  // A survey: given up first.
  const proceed = page.getByRole('button', { name: 'Proceed' });
  await proceed.click();
  await page.getByRole('button', { name: 'Close' }).click();
  await app.answer('YES');
  await proceed.click();
  const inside = page.frameLocator('iframe');
  await inside.getByRole('link', { name: 'Very much' }).click();
  await inside.getByLabel('Name').fill('Ana; Lee');
  await inside.getByLabel('Email').fill('ana@example.com');
  await inside.getByLabel('Phone').fill('0123456789');
  await app.shot('rewards-survey');
  await inside.getByRole('button', { name: 'Send' }).click();

  // A game: too few points first.
  await app.sees('RewardsMainScreen');
  await proceed.click();
  await page.getByRole('button', { name: 'Start Game' }).waitFor();
  await app.shot('rewards-game-start');
  await page.getByRole('button', { name: 'Start Game' }).click();
  await app.shot('rewards-game-rules');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'End Game' }).click();
  await says(app, 'Game Over!');
  await page.getByRole('button', { name: 'Try Again' }).click();
  await page.getByRole('button', { name: 'Start Game' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  const alien = page.getByRole('button', { name: 'Alien' });
  const score = page.getByText(/^Score: /);
  while (Number((await score.textContent())?.slice(7)) < 100) await alien.click({ timeout: 2000 });
  await app.shot('rewards-game');
  await page.getByRole('button', { name: 'End Game' }).click();
  await says(app, 'Congratulations!');
  await app.shot('rewards-game-result');
  await page.getByRole('button', { name: 'Finish' }).click();

  // The voucher: refused first.
  server.faults.push({ path: '/owner/rewards/registerRewardParticipantV2', kind: 'refuse', message: 'Come back at noon' });
  const claim = page.getByRole('button', { name: 'Claim Now' });
  await expect(claim).toBeInViewport({ ratio: 1 });
  await claim.click();
  await reads(app, 'Come back at noon');
  await claim.click();
  await expect(page.getByRole('img', { name: 'QR code' })).toBeVisible();
  await expect(page.getByText('Free coffee for two', { exact: true })).toBeVisible();
  await expect(page.getByText('This voucher code has been redeemed.')).toHaveCount(0);
  await app.shot('rewards-voucher');
  expect(server.received.findLast(({ path }) => path.endsWith('V2'))?.fields).toMatchObject({
    name: 'Ana; Lee',
    email: 'ana@example.com',
    phone: '+60123456789',
  });

  for (const participant of server.world.participants) participant.claimed_at = '2026-12-24 10:00:00';
  await page.getByRole('button', { name: 'Back' }).click();
  await claim.click();
  await expect(page.getByText('This voucher code has been redeemed.')).toBeVisible();
  await app.shot('rewards-redeemed');
});

test('a web game is passed by its score; a voucher that can’t be read says so', async ({ app, page }) => {
  await app.startAtHome('resident');
  await app.open('RewardsListScreen');
  await page.getByText('Play the game').click();
  await page.getByRole('button', { name: 'Accept this challenge' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  const inside = page.frameLocator('iframe');
  const catchStars = async (count: number) => {
    for (let star = 0; star < count; star++) await inside.getByRole('button', { name: 'Catch' }).click();
    await inside.getByRole('button', { name: 'Enough' }).click();
  };
  await catchStars(2);
  await reads(app, 'didn’t meet the minimum score of 3', 'Restart');
  await catchStars(3);
  await app.answer('OK');

  const claim = page.getByRole('button', { name: 'Claim Now' });
  await claim.click();
  await expect(page.getByText('PLANT-0032')).toBeVisible();
  await app.shot('rewards-voucher-text');
  await page.getByRole('button', { name: 'Copy & Redeem' }).click();
  await expect(page.getByRole('status')).toHaveText('Copied!');

  // Where it is redeemed there may be no reception.
  await page.getByRole('button', { name: 'Back' }).click();
  await app.cutConnection();
  await claim.click();
  await reads(app, 'No internet connection was detected.');
  await expect(page.getByText('PLANT-0032')).toBeVisible();
  await app.cutConnection(false);

  await page.getByRole('button', { name: 'Back' }).click();
  await app.phone(({ phone }) => void (phone.Global.ENCRYPTKEY = 'of another server'));
  await claim.click();
  await expect(page.getByText('Your voucher code can’t be read.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Copy & Redeem' })).toHaveCount(0);
  await app.shot('rewards-voucher-unreadable');
});

test('a guest claims in the name that a survey knows, which goes at logout', async ({ app, page, server }) => {
  await app.prepareStore({ REWARDS_ACCEPTS1: 'true', REWARD_STEP1: '"4"' }, false);
  await app.start();
  await app.open('RewardsListScreen');
  await page.getByText(coffee).click();
  const claim = page.getByRole('button', { name: 'Claim Now' });
  await claim.click();
  await reads(app, 'Please login to claim your rewards');
  await app.phone(({ phone }) =>
    phone.store.storeData('REWARD_DATA1', '{"reward_id":1,"email":"ana@example.com","country_code":"+60","phone":"0012"}'),
  );
  await claim.click();
  await expect(page.getByRole('img', { name: 'QR code' })).toBeVisible();
  const sent = server.received.findLast(({ path }) => path.endsWith('V2'));
  expect(sent).toMatchObject({ token: null, fields: { email: 'ana@example.com', phone: '+60012' } });
  await app.phone(({ phone }) => phone.logout());
  expect(await app.phone(({ phone }) => phone.store.readData('REWARD_DATA1'))).toBe('');
});

test('rewards that have ended leave the list, and a claim without a voucher says why', async ({ app, page, server }) => {
  await app.startAtHome('resident');
  await app.open('RewardsListScreen');
  await page.getByText(coffee).click();
  await app.phone(({ phone }) => {
    phone.store.storeData('REWARDS_ACCEPTS1', 'true');
    phone.store.storeData('REWARD_STEP1', '4');
  });
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByText(coffee).click();
  const Data = { message: 'All vouchers have gone.' };
  await page.route('**/registerRewardParticipantV2*', (route) =>
    route.fulfill({ json: { AppData: { status: 'success' }, Data }, headers: { 'Access-Control-Allow-Origin': '*' } }),
  );
  await page.getByRole('button', { name: 'Claim Now' }).click();
  await reads(app, 'All vouchers have gone.');
  await page.getByRole('button', { name: 'Back' }).click();
  server.faults.push({ path: '/rewards', kind: 'refuse', message: 'The campaign is over.' });
  await app.pull(page.getByText(coffee));
  await reads(app, 'The campaign is over.');
  await expect(page.getByText('There is no LUMO rewards')).toBeVisible();
});

test('a survey’s page may tell by itself who answered', async ({ app, page, server }) => {
  await app.startAtHome('resident');
  const task = { id: 1, reward_type: 'survey_url', task_url: `${server.origin}/media/rewards/survey.html` };
  await app.open('RewardsWebviewScreen', { rewardsDetails: task, reward_id: 1, current_step: 1 });
  const tells = async (message: object) => {
    await page.frameLocator('iframe').getByRole('link', { name: 'Very much' }).waitFor();
    await page.frames()[1]!.evaluate((text) => {
      const { ReactNativeWebView } = window as unknown as { ReactNativeWebView: { postMessage(text: string): void } };
      ReactNativeWebView.postMessage(text);
    }, JSON.stringify(message));
    await app.sees('RewardsMainScreen');
    return app.phone(({ phone }) => phone.store.readData('REWARD_DATA1'));
  };
  const formData = { Name: 'Ana', 'Email Address': 'ana@example.com', 'Country Code': '+60', 'Phone Number': '123456789' };
  // What a guest has entered before isn't the member's.
  await app.phone(({ phone }, guest) => phone.store.storeRecord('SURVEY_CONTACT', guest), { ...formData, user_id: '' });
  expect(await tells({ type: 'Data', survey_id: '7' })).toBe('');
  await app.open('RewardsWebviewScreen', { rewardsDetails: task, reward_id: 1, current_step: 1 });
  expect(JSON.parse(await tells({ type: 'Data', survey_id: '7', formData }))).toMatchObject({
    survey_id: '7',
    name: 'Ana',
    email: 'ana@example.com',
    phone: '123456789',
  });
});

test('the registration after a survey needs a service that sends codes', async ({ app, page, server }) => {
  await app.startAtHome('resident');
  await app.open('RewardsListScreen');
  await page.getByText(coffee).click();
  await page.getByText('How to participate ?').click();
  await page.frameLocator('iframe').getByRole('link', { name: 'Take part by survey' }).click();
  await app.sees('RewardsRegisterScreen');
  await app.shot('rewards-register');
  const next = page.getByRole('button', { name: 'Next', exact: true });
  await page.getByLabel('Name').fill('Ana Lee');
  await page.getByLabel('Email Address').fill('ana@example.com');
  await next.click();
  await reads(app, 'Please do not leave the phone no. empty.');
  await page.getByLabel('Phone No.').fill('60123456789');
  for (const [list, choice] of Object.entries({ Race: 'Malay', Occupation: 'Others', Age: '20 - 30' })) {
    await page.getByRole('button', { name: list }).click();
    await page.getByText(choice, { exact: true }).click();
  }
  await page.getByRole('checkbox').click();
  await next.click();
  await reads(app, 'No code can be sent to your phone');
  await app.shot('rewards-code');

  // The stand-in takes one code alone.
  await app.phone(({ phone }) => {
    const confirm = async (code: string) => {
      if (code !== '246810') throw new Error('This code is wrong.');
    };
    const requestMobileOTP = async (_number: string, masked: string) => {
      if (masked !== '+60******789.') throw new Error(`Everybody can read ${masked}`);
      return { confirm };
    };
    phone.smsCodes.service = { requestMobileOTP };
  });
  await page.getByRole('button', { name: 'Previous' }).click();
  await app.answer('YES');
  await page.getByText('How to participate ?').click();
  await page.frameLocator('iframe').getByRole('link', { name: 'Take part by survey' }).click();
  await page.getByRole('checkbox').click();
  await next.click();
  const code = page.getByLabel('One-time code');
  const submit = page.getByRole('button', { name: 'Submit' });
  await code.fill('111111');
  await submit.click();
  await reads(app, 'This code is wrong.');
  await app.answer('NO');
  expect(server.world.participants).toEqual([]);
  await code.fill('246810');
  await submit.click();
  await expect(page.getByRole('dialog')).toContainText('COFFEE-4217');
  await app.shot('rewards-done');
  expect(server.received.findLast(({ path }) => path.endsWith('Participant'))?.fields).toMatchObject({
    reward_id: 1,
    phone: '+60123456789',
    age_group: '20 - 30 ',
  });
  await page.getByRole('button', { name: 'OK' }).click();
  await app.sees('RewardsMainScreen');
});

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('an e-voucher campaign leads to its voucher', async ({ app, page }) => {
      await app.startAtHome('resident');
      const data = {
        promo_title: 'Half price on plants',
        promo_start: '2026-05-01',
        promo_end: '2026-05-31',
        promo_desc: '<p>Green!</p>',
      };
      await app.open('EVoucherDetailsScreen', { data });
      await expect(page.getByText('From 01 May 2026 - 31 May 2026')).toBeVisible();
      await app.shot('evoucher');
      await page.getByRole('button', { name: 'Register Here' }).click();
      await page.getByLabel('Name').fill('Ana Lee');
      await page.getByLabel('Email Address').fill('ana@example.com');
      await page.getByLabel('Phone No.').fill('0123456789');
      await app.shot('evoucher-register');
      await app.phone(({ phone }) => {
        const confirm = async (code: string) => (code === '1111' ? ('sold out' as const) : undefined);
        phone.smsCodes.service = { requestMobileOTP: async () => ({ confirm }) };
      });
      await page.getByRole('button', { name: 'Next', exact: true }).click();
      await page.getByLabel('One-time code').fill('2222');
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect(page.getByRole('dialog')).toContainText('Claim now?');
      await app.shot('evoucher-success');
      await page.getByRole('button', { name: 'Yes' }).click();
      await app.shot('evoucher-code');
      await page.getByRole('button', { name: 'OK' }).click();
      await app.sees('EVoucherDetailsScreen');
    });
  });
