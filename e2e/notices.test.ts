import { readFileSync } from 'node:fs';
import { day } from '../server/data/dates';
import { type App, brands, expect, test } from './app';
import { reads, says } from './hand';

/** The inbox, notices and events, as their readers use them. */

const unit = { unit_name: 'A-12-05', unit_id: 1001, project_name: 'Lakeside', project_id: 101 };
const front = (app: App) =>
  app.phone(({ phone }) => ({ route: phone.routeInFront(), params: phone.paramsInFront() as object | undefined }));

/** Where each kind of message leads. */
const messages: [text: string, route: string, params: object][] = [
  ['Your rectification appointment', 'AppointmentDetailsScreen', { data: { id: 802 } }],
  ['have started fixing 101-7011', 'IssueDetailsScreen', { data: { id: 7011 }, backPage: 'Inbox' }],
  [
    'Invoice INV-2051 is ready',
    'InvoiceDetailsScreen',
    { item: { invoice_number: 'INV-2051' }, unit_id: 1001, project_id: 101, account_balance: '45.50', prev_title: 'Inbox' },
  ],
  ['Invoice INV-2038 is due', 'InvoiceDetailsScreen', { item: { invoice_number: 'INV-2038' } }],
  ['We received RM 320.00', 'PaymentDetailsScreen', { item: [{ reference_number: 'PAY-1180' }], prev_title: 'Inbox' }],
];

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });
    const lumo = brand === 'lumo';

    test('each message opens what it is about', async ({ app, page, server }) => {
      await app.startAtHome();
      const message = (text: string) => page.getByTestId('page Inbox').getByRole('button', { name: text });
      for (const [text, route, params] of messages) {
        await app.open('InboxScreen');
        await message(text).click();
        await expect.poll(() => front(app)).toMatchObject({ route, params });
      }
      await app.open('InboxScreen');
      await app.shot('inbox');
      await message('asks for more time').click();
      await reads(app, 'No issue found.');
      expect(server.world.notifications.filter((each) => each.read_status).map((each) => each.type)).toEqual([
        'appointment_reminder',
        'start_fix',
      ]);

      // Where the phone keeps no list of units, it takes the server's.
      await app.phone(({ phone }) => phone.store.removeData('PROJECT_LIST'));
      server.faults.push({ path: '/owner/project/listProject', kind: 'refuse', message: 'Come back at noon' });
      await message('The clearance letter of your unit').click();
      await reads(app, 'Come back at noon');
      // The letter of another unit leads home, to that unit.
      await message('The clearance letter of your unit').click();
      await app.sees('HomeScreen');
      await expect(page.getByTestId('chosen-unit')).toContainText('A-15-08');
      expect(await app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe('1002');
    });

    test('messages and notices are read without a connection', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('InboxScreen');
      await expect(page.getByText('have started fixing 101-7011')).toBeVisible();
      await app.open('CommunityNoticeScreen', unit);
      await expect(page.getByText('Residents’ Futsal Night')).toBeVisible();
      await app.shot('community-notices');
      await app.open('AnnouncementScreen');
      const news = page.getByTestId("page What's New");
      await expect(news.getByText('Year-End Open House')).toBeHidden();
      await news.getByRole('tab', { name: 'History' }).click();
      await expect(news.getByText('Year-End Open House')).toBeVisible();
      await app.open('HomeScreen');
      await page.waitForLoadState('networkidle');

      await app.cutConnection();
      await app.open('InboxScreen');
      await app.answer('OK');
      await page.getByText('have started fixing 101-7011').click();
      await app.sees('IssueDetailsScreen');
      await app.open('AnnouncementScreen');
      await news.getByText('Solar panels now power').click();
      await expect(page.getByTestId("page What's New Details").getByText('Corridor lights and lifts run')).toBeVisible();
      await app.shot('announcement');
      await app.open('HomeScreen');
      await app.open('CommunityNoticeScreen', unit);
      await page.getByText('Lift maintenance in Block A').click();
      await expect(page.getByTestId('page Community Notice Details').getByText('Thursday from 9 am')).toBeVisible();
      await app.open('HomeScreen');
      await app.open('CommunityNoticeScreen', { ...unit, project_id: 102 });
      await expect(page.getByText("This list couldn't be loaded.")).toBeVisible();
      await app.open('InboxScreen');
      await app.answer('OK');
      await page.getByText('The clearance letter of your unit').click();
      await expect(page.getByTestId('chosen-unit')).toContainText('A-15-08');
    });

    test('a member registers for an event, checks in and shows the code, there without a connection', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('AnnouncementScreen');
      await page.getByTestId("page What's New").getByText('Art Week in the Lobby').click();
      const saving = page.waitForEvent('download');
      await page.getByRole('button', { name: 'Add to Calendar' }).click();
      const entry = readFileSync(await (await saving).path(), 'utf8');
      expect(entry).toContain(`DTSTART:${day(-1).replaceAll('-', '')}T100000\r\n`);
      expect(entry).toContain('LOCATION:Main Lobby\\, Block A\r\n');

      await page.getByRole('button', { name: 'Register Here' }).click();
      await expect(page.getByRole('textbox', { name: 'Name' })).toHaveValue('Nur Aisyah binti Rahman');
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, `Please do not leave the ${lumo ? 'check box' : 'race'} empty.`);
      if (!lumo)
        for (const [list, choice] of Object.entries({ Race: 'Malay', Occupation: 'Others', Age: '31 - 40' })) {
          await page.getByRole('button', { name: list }).click();
          await page.getByText(choice, { exact: true }).click();
        }
      await page.getByRole('checkbox').click();
      await app.shot('event-form');
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, 'You are successfully registered for event Art Week in the Lobby');

      await page.getByRole('button', { name: 'Check In' }).click();
      const code = page.getByRole('img', { name: 'Event code' });
      await expect(code).not.toHaveJSProperty('naturalWidth', 0);
      await app.shot('event-code');
      await page.getByRole('button', { name: 'OK' }).click();
      await expect(page.getByRole('button', { name: 'Claim Reward' })).toBeVisible();
      await expect(page.getByRole('alertdialog')).toBeHidden();
      await app.shot('event');

      await app.open('HomeScreen');
      await app.cutConnection();
      await app.open('AnnouncementScreen');
      await page.getByTestId("page What's New").getByText('Art Week in the Lobby').click();
      await page.getByRole('button', { name: 'Claim Reward' }).click();
      await expect(code).not.toHaveJSProperty('naturalWidth', 0);
    });

    test('a guest follows an invitation, is asked before anything is sent, and checks in', async ({ app, page, server }) => {
      const sent = () => server.received.filter(({ path }) => path === '/owner/events/registerEvent');
      // The second brand's home screen is open to people without an account.
      if (!lumo) await app.signIn();
      await app.start({ link: 'myapp://event?nophone=60123456789&usertype=VIP' });
      await reads(app, 'with the phone number 60123456789?', 'NO');
      await app.shot('invitation');
      expect(sent()).toEqual([]);
      await page.getByRole('button', { name: 'Register Here' }).click();
      await app.answer('YES');
      await reads(app, 'You are successfully registered');
      expect(sent().map(({ fields }) => fields)).toMatchObject([{ phone: '60123456789', usertype: 'VIP' }]);

      // Its event has no page of its own here: the code is there at once, and nobody is checked in.
      await app.sees('EventCodeScreen');
      await app.shot('invited');
      expect(server.received.filter(({ path }) => path === '/owner/events/checkInEvent')).toEqual([]);

      await app.open('AnnouncementScreen');
      const news = page.getByTestId("page What's New");
      const register = page.getByRole('button', { name: 'Register Here' });
      // Nobody but the guest knows which event it was. A wrong answer changes nothing.
      await news.getByText('Art Week in the Lobby').click();
      for (const answer of ['NO', 'YES']) {
        await register.click();
        await says(app, 'Was it for Art Week in the Lobby?');
        await app.shot('invited-to');
        await app.answer(answer);
        if (answer === 'YES') break;
        await page.getByRole('button', { name: 'Close' }).click();
        await reads(app, 'Cancel register?', 'YES');
      }
      await page.getByRole('button', { name: 'Check In' }).click();
      await says(app, 'Checked In');
      await app.shot('checked-in');
      await app.answer('OK');
      await expect(page.getByText('house plant', { exact: true })).toBeVisible();
      await app.shot('event-code-vip');
    });

    test('a number that others have registered is not the user’s own', async ({ app, page, server }) => {
      const { registrations } = server.world;
      const phone = page.getByLabel('Phone No.');
      const submit = () => page.getByRole('button', { name: 'Submit' }).click();
      await app.startAtHome();
      await app.open('AnnouncementScreen');
      await page.getByTestId("page What's New").getByText('Art Week in the Lobby').click();
      await page.getByRole('button', { name: 'Register Here' }).click();
      if (!lumo)
        for (const [list, choice] of Object.entries({ Race: 'Malay', Occupation: 'Others', Age: '31 - 40' })) {
          await page.getByRole('button', { name: list }).click();
          await page.getByText(choice, { exact: true }).click();
        }
      await page.getByRole('checkbox').click();
      await phone.fill('');
      await submit();
      await reads(app, 'Please do not leave the phone no. empty.');
      await expect(page.getByRole('alert')).toBeInViewport();
      await app.shot('event-form-wrong');

      const neighbour = {
        event_id: 302,
        uuid: 'n',
        user_type: 'USER',
        qr_code: '',
        name: 'Farah',
        email: '',
        claimed_at: '',
      } as const;
      registrations.push({ ...neighbour, phone: '+60123456780' });
      await phone.fill('0123456780');
      await submit();
      await reads(app, 'You have previously registered for this event!');
      await phone.fill('0123456781');
      await submit();
      await reads(app, 'You are successfully registered for event Art Week in the Lobby');
      await expect(page.getByRole('button', { name: 'Check In' })).toBeVisible();
      expect(registrations.map((each) => each.phone)).toEqual(['+60123456780', '+60123456781']);
    });

    test('an event of a project stays itself, though the developer has one with the same id', async ({ app, page }) => {
      await page.route('**/clientAnnouncement**', async (route) => {
        const response = await route.fetch();
        await route.fulfill({ response, body: (await response.text()).replaceAll('"id":403,', '"id":301,') });
      });
      await app.startAtHome();
      await app.open('CommunityNoticeScreen', unit);
      await page.getByText('Residents’ Futsal Night').click();
      const details = page.getByTestId('page Event Details');
      await page.waitForLoadState('networkidle');
      await expect(details.getByText('Friendly matches for all ages.')).toBeVisible();
    });

    test('the progress of the building is looked at in albums', async ({ app, page }) => {
      await app.startAtHome();
      await app.open('ProjectProgressMainScreen', {});
      await expect(page.getByText('2 Photo(s)')).toBeVisible();
      await app.shot('progress');
      await page.getByRole('button', { name: 'Walls, pool and show unit' }).click();
      await expect(page.getByText('Thirteen floors have their walls')).toBeVisible();
      await page.getByRole('button', { name: 'Picture 3' }).click();
      await expect(page.getByText('3/3')).toBeVisible();
      await app.shot('progress-album');
    });
  });
}

test('what a message is about shows as it stands by now, or is said to be gone', async ({ app, page, server }) => {
  const { world } = server;
  const message = (text: string) => page.getByTestId('page Inbox').getByRole('button', { name: text });
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
  await page.waitForLoadState('networkidle');
  await app.open('InboxScreen');
  world.appointments.find(({ id }) => id === 802)!.from = '04:15 PM';
  await message('Your rectification appointment').click();
  await expect(page.getByText(/04:15 PM/)).toBeVisible();
  await page.getByTestId('page My Appointment Details').getByRole('button', { name: 'Back' }).click();

  await page.waitForLoadState('networkidle');
  world.issues = world.issues.filter(({ id }) => id !== 7011);
  world.notifications = world.notifications.filter(({ issue_id }) => issue_id !== 7011);
  await message('have started fixing 101-7011').click();
  await app.sees('IssueDetailsScreen');
  await reads(app, 'No issue found.');
  await app.sees('InboxScreen');
});

test('messages of a home in which an owner of another one lives lead to its issues, and to those around it', async ({
  app,
  page,
  server,
}) => {
  const { world } = server;
  world.unit('A-12-05').household.push('single');
  const { id: plan_id, locations } = world.plans.find(({ project_id, plan_type }) => project_id === 101 && plan_type !== 'unit')!;
  Object.assign(world.issue(7011), { plan_id, location_id: locations[0]!.id });
  await app.startAtHome('single');
  for (const issue of ['101-7011', '101-7004']) {
    await app.open('InboxScreen');
    await page.getByTestId('page Inbox').getByRole('button', { name: issue }).first().click();
    await app.sees('IssueDetailsScreen');
    await page.waitForLoadState('networkidle');
    await expect(page.getByTestId('page Issue Details')).toContainText(issue);
    await expect(page.getByRole('alertdialog')).toBeHidden();
  }
});

test('a check-in whose user the server no longer knows ends the session', async ({ app, page, server }) => {
  const { username, name, email } = server.world.user('owner');
  const registration = { event_id: 302, username, uuid: 'a', user_type: 'USER', qr_code: '', name, email, phone: '' } as const;
  server.world.registrations.push({ ...registration, claimed_at: '0000-00-00 00:00:00' });
  server.faults.push({ path: '/owner/events/checkInEvent', kind: 'refuse', message: 'user_not_found' });
  await app.startAtHome();
  await app.open('AnnouncementScreen');
  await page.getByTestId("page What's New").getByText('Art Week in the Lobby').click();
  await page.getByRole('button', { name: 'Check In' }).click();
  await reads(app, 'Session Expired.');
  await app.sees('LoginScreen');
});
