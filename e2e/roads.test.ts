import { brands, expect, test, type App } from './app';
import { press, reads } from './hand';
import { addPhoto, choose, submit } from './onForm';
import { tapRoom } from './onPlan';
import { addPicture, draw } from './pictures';

/**
 * Roads that cross the whole app, as its users take them. They run on a small phone under one brand
 * and on a large one under the other; ROAD_SIZE=360x640 chooses one size for both.
 */
const sizes = { tenvara: '360x640', lumo: '430x932' };

const tile = ({ page }: App, name: string) => page.getByTestId('tiles').getByRole('button', { name, exact: true });

const guardsRing = {
  type: 'intercom',
  uuid: 'call-1',
  caller_name: 'Guard House',
  session_id: 'audio-1',
  project_id: '101',
  drawing_plan_id: '1001',
};

/** Does something whose answer is lost. */
async function loses(app: App, path: string, act: () => Promise<void>): Promise<void> {
  app.server.faults.push({ path, kind: 'drop reply' });
  await act();
  await reads(app, 'Server cannot be reached.');
}

/** Does it, waits for an answer in vain, and does it once more. */
async function insists(app: App, path: string, act: () => Promise<void>): Promise<void> {
  await loses(app, path, act);
  await act();
}

async function enterCode(app: App, key: string, button = 'Next'): Promise<void> {
  const { codes } = app.server.world;
  await expect.poll(() => codes.get(key)).toBeTruthy();
  await app.page.getByLabel('One-time code').fill(codes.get(key)!);
  await press(app, button);
}

async function chooseUsername(app: App, username: string): Promise<void> {
  await app.page.getByPlaceholder('e.g. EliVance123').fill(username);
  await press(app, 'Confirm');
  if (app.server.brand === 'lumo') await app.answer('Yes');
  await reads(app, 'Username successfully registered.');
  await app.sees('HomeScreen');
}

/** Pulls the home screen down, as somebody who waits for news. */
async function refreshHome(app: App): Promise<void> {
  await app.page.waitForLoadState('networkidle');
  await app.pull(app.page.getByTestId('chosen-unit'));
  await expect(app.page.getByLabel('Refreshing')).toBeHidden();
}

const purchase = '920318105533';

/** A buyer's home before the keys are handed over; the returned function hands them over. */
function buyHome({ server }: App): () => void {
  const home = server.world.unit('A-18-09');
  const { handover_status, dlp_status } = home;
  Object.assign(home, { handover_status: 'not handed over', dlp_status: 0 });
  return () => void Object.assign(home, { handover_status, dlp_status });
}

/** From the first start to the identity number of a buyer. */
async function enterIdentity(app: App): Promise<void> {
  const { page } = app;
  const lumo = app.server.brand === 'lumo';
  await app.start();
  if (lumo) {
    await press(app, 'Menu');
    await page.getByText('Account Login').click();
  }
  await page.getByText("Let's get started here !").click();
  if (lumo) await page.getByRole('switch').click();
  await page.getByPlaceholder(/^e\.g\./).fill(purchase);
}

/** From the terms of a handover to its last step. */
async function chooseHandover(app: App): Promise<void> {
  const { page } = app;
  await page.getByText('one hour').scrollIntoViewIfNeeded();
  await press(app, 'Agree and Next');
  await page
    .getByRole('button', { name: /, Available$/ })
    .first()
    .click();
  await press(app, 'Next');
  await page.getByRole('radio', { name: '11:00' }).click();
  await app.shot('buyer-02-time');
  await press(app, 'Next');
}

async function enterRepresentative(app: App): Promise<void> {
  const { page } = app;
  await press(app, 'Other');
  await addPicture(app, 'Attach NRIC / Passport');
  await addPicture(app, 'Attach Authorization Letter', 'Choose From Library');
  await page.getByLabel('Name').fill('Hafiz bin Osman');
  await page.getByLabel('NRIC / Passport').fill('880112-10-5533');
  await page.getByLabel('Contact No').fill('0123456789');
  await app.shot('buyer-03-representative');
}

/** From "Add Issue" to a form that can be submitted. */
async function describeDefect(app: App, room: string, remark: string): Promise<void> {
  const { page } = app;
  await page.getByTestId('plan').waitFor();
  await tapRoom(app, app.server.world.unit('A-18-09').id, room);
  await press(app, 'Next');
  await choose(app, 'Built-in Cabinet', 'Kitchen Cabinet', 'Door misaligned');
  await page.getByLabel('Remark(s)').fill(remark);
  await addPhoto(app);
}

/** Accepts the only issue that was put right, up to the last button. */
async function acceptRepair(app: App): Promise<void> {
  const { page } = app;
  await page.getByText('1 POA Sign Off').click();
  await page.getByRole('button', { name: 'Accept' }).click();
  await press(app, 'Next');
  await press(app, 'Next');
  await press(app, 'Sign here');
  await draw(app, 'Signature', [0.1, 0.1], [0.9, 0.9]);
  await press(app, 'Confirm');
  await page.getByPlaceholder('Name').fill('Tan Mei Ling');
  await page.getByRole('checkbox', { name: /^I accept/ }).click();
  await app.shot('buyer-07-sign-off');
}

async function giveStars(app: App): Promise<void> {
  await app.sees('RateIssueListScreen');
  await app.shot('buyer-08-to-rate');
  await press(app, 'Rate');
  for (const question of await app.page.getByRole('radiogroup').all())
    await question.getByRole('radio', { name: '5 stars' }).click();
}

/** From the home screen to a form that is filled in: who comes on the twelfth of the next month. */
async function enterVisitor(app: App): Promise<void> {
  const { page } = app;
  await tile(app, 'Manage Visitor').click();
  await press(app, 'Add Visitor');
  await page.getByText('Register New Visitor').click();
  await page.getByPlaceholder('Name').fill('Farah Aziz');
  await page.getByPlaceholder('Enter Vehicle Plate No.').fill('WXY 123');
  await page.getByText('- Select Date -').click();
  await press(app, 'Next month');
  await page.getByRole('button', { name: /, 12 \w+ \d{4}/ }).click();
}

async function registerVisitor(app: App): Promise<void> {
  await press(app, 'Submit');
  await reads(app, 'Are you sure to register the visitor?', 'YES');
}

async function answerGuards(app: App): Promise<void> {
  await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'foreground'), guardsRing);
  await app.page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
  await app.sees('IntercomAnswerScreen');
}

async function chooseCourtDay(app: App): Promise<void> {
  await press(app, 'Next');
  await press(app, 'Next month');
  await app.page.getByRole('button', { name: /^\w+, 12 \w+ \d{4}/ }).click();
}

async function bookCourt(app: App): Promise<void> {
  await press(app, 'Confirm');
  await reads(app, 'Confirm submit this facility booking request?', 'Yes');
}

async function payOnline(app: App): Promise<void> {
  await press(app, 'Online Payment');
  await press(app, 'Confirm');
  await app.page.frameLocator('iframe').getByRole('button', { name: 'Pay now' }).click();
}

const billStatus = ({ server }: App, number: string) =>
  server.world.bills.find(({ invoice_number }) => invoice_number === number)?.status;

for (const brand of brands) {
  const [width, height] = (process.env.ROAD_SIZE ?? sizes[brand]).split('x').map(Number) as [number, number];
  const lumo = brand === 'lumo';

  test.describe(brand, () => {
    test.use({ brand, viewport: { width, height } });
    test.setTimeout(180_000);

    test('a buyer registers, takes the home over, and follows a defect until it is rated', async ({ app, page, server }) => {
      const { world } = server;
      const bought = world.unit('A-18-09');
      const handKeysOver = buyHome(app);
      await enterIdentity(app);
      await press(app, 'Next');
      await enterCode(app, purchase);
      await chooseUsername(app, 'MeiLing88');
      await expect(page.getByTestId('chosen-unit')).toContainText('A-18-09');
      await app.shot('buyer-01-home');

      await tile(app, 'Make Appt.').click();
      await reads(app, 'Confirm to make handover appointment?', 'YES');
      await chooseHandover(app);
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      await press(app, 'Confirm');
      await reads(app, 'Do you have any representative attending?', 'YES');
      await enterRepresentative(app);
      await press(app, 'Confirm');
      await app.answer('YES');
      await reads(app, 'You have successfully made an appointment.');
      expect(world.appointments.at(-1)).toMatchObject({ unit_id: bought.id, type: 'Handover', from: '11:00 AM' });
      await app.shot('buyer-04-booked');

      handKeysOver();
      await app.open('HomeScreen');
      await refreshHome(app);
      await tile(app, 'Add Issue').click();
      await describeDefect(app, 'Kitchen', 'Hinge is loose');
      await submit(app, 'Are you sure');
      await reads(app, 'success');
      await app.sees('IssueListScreen');
      const defect = world.issues.at(-1)!;
      expect(defect).toMatchObject({ unit_id: bought.id, remarks: 'Hinge is loose' });

      // It was put right, and waits for her.
      defect.status = 'Pending Owner Acceptance';
      await app.pull(page.getByRole('button', { name: /Issue\(s\)/ }).first());
      await page.getByRole('button', { name: /^Pending Owner Acceptance/ }).click();
      await page.getByTestId('issue').click();
      await app.shot('buyer-05-repaired');
      await press(app, 'Back');
      await press(app, 'Back');
      await app.sees('HomeScreen');
      await refreshHome(app);
      await app.shot('buyer-06-home');
      await acceptRepair(app);
      await press(app, 'Submit');
      await reads(app, 'Confirm to submit 1 issue');
      await reads(app, 'You have successfully submitted 1 issue(s)');
      expect(defect.status).toBe('Close External');
      await app.sees('HomeScreen');

      if (!lumo) return;
      defect.status = 'Close Internal';
      await refreshHome(app);
      await page.getByText('To Rate').click();
      await giveStars(app);
      await press(app, 'Submit');
      await reads(app, 'Thank you for the feedback.');
      expect(defect.answers).toHaveLength(3);
      await press(app, 'Back');
      await app.sees('HomeScreen');
    });

    test('an owner expects a visitor, hears the guards, books the court and pays a bill', async ({ app, page, server }) => {
      const { world } = server;
      await app.startAtHome();
      await enterVisitor(app);
      await app.shot('resident-01-visitor');
      await registerVisitor(app);
      await reads(app, 'You have successfully submitted your visitor registration.');
      await expect(page.getByText('Farah Aziz')).toBeVisible();
      await app.shot('resident-02-visits');

      // The guards ring while the visits are in front, and leave them there.
      await answerGuards(app);
      await app.shot('resident-03-call');
      await page.getByText('End Call').click();
      await app.sees('VisitorManagementScreen');
      await press(app, 'Back');
      await app.sees('HomeScreen');

      await tile(app, 'Facility Booking').click();
      await press(app, 'Book Facility');
      await page.getByRole('button', { name: /^Badminton/ }).click();
      await app.shot('resident-04-courts');
      await chooseCourtDay(app);
      await press(app, 'Next');
      await page.getByRole('checkbox', { disabled: false }).first().click();
      await app.shot('resident-05-times');
      await press(app, 'Next');
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      await app.shot('resident-06-summary');
      const booked = world.facilityBookings.length;
      await bookCourt(app);
      await expect(page.getByRole('alertdialog')).not.toContainText('Confirm submit');
      await app.shot('resident-07-booked');
      await page.getByRole('alertdialog').getByRole('button').first().click();
      expect(world.facilityBookings).toHaveLength(booked + 1);

      await app.open('HomeScreen');
      await tile(app, 'Inbox').click();
      await app.shot('resident-08-inbox');
      await page.getByText('Invoice INV-2051 is ready.').click();
      await app.sees('InvoiceDetailsScreen');
      await app.shot('resident-09-bill');
      await press(app, 'Back');
      await app.sees('InboxScreen');
      await press(app, 'Back');
      await tile(app, 'Billings').click();
      await expect(page.getByText('Payable Invoice List')).toBeVisible();
      await app.shot('resident-10-bills');
      await page.getByRole('button', { name: /^Payment \(/ }).click();
      await payOnline(app);
      await app.sees('BillingManagementScreen');
      await app.shot('resident-11-paid');
      await expect.poll(() => billStatus(app, 'INV-2051')).toBe('Paid');
      await press(app, 'Back');
      await app.sees('HomeScreen');
    });

    test('a resident does the same on a bad line and without one: nothing is lost, and nothing done twice', async ({
      app,
      page,
      server,
    }) => {
      const { world } = server;
      const unreached = () => reads(app, 'Server cannot be reached.');
      const loses = (path: string, kind: 'drop request' | 'drop reply' = 'drop reply') => server.faults.push({ path, kind });
      await app.startAtHome(lumo ? 'tenant' : 'resident');
      await app.cutConnection();
      await tile(app, 'Manage Visitor').click();
      await reads(app, 'No internet connection was detected.');
      await expect(page.getByText("This list couldn't be loaded.")).toBeVisible();
      await app.cutConnection(false);
      await expect(page.getByText('Amirul Hakim')).toBeVisible();
      await press(app, 'Back');

      await enterVisitor(app);
      loses('/visitor/addVisitor');
      await registerVisitor(app);
      await unreached();
      await registerVisitor(app);
      await reads(app, "We don't know if your last submission arrived.", 'NO');
      await press(app, 'Back');
      // It has arrived.
      await expect(page.getByText('Farah Aziz')).toBeVisible();
      expect(world.visits.filter(({ visitors }) => visitors[0]?.name === 'Farah Aziz')).toHaveLength(1);

      loses('/intercom/answerCall', 'drop request');
      await answerGuards(app);
      await unreached();
      await expect.poll(() => server.received.some(({ path }) => path === '/intercom/answerCall')).toBe(true);
      await page.getByText('End Call').click();
      await press(app, 'Back');

      await tile(app, 'Facility Booking').click();
      await press(app, 'Book Facility');
      await page.getByRole('button', { name: /^Badminton/ }).click();
      loses('/owner/facilityV2/unavailableSlot');
      await press(app, 'Next');
      await unreached();
      await press(app, 'Back');
      await chooseCourtDay(app);
      await app.cutConnection();
      await press(app, 'Next');
      await unreached();
      await app.cutConnection(false);
      await press(app, 'Next');
      const free = page.getByRole('checkbox', { disabled: false });
      await free.first().click();
      await free.nth(2).click();
      const refusal = page.getByText('The selected time slot should be continuous with the next one.');
      await expect(refusal).toBeVisible();
      await press(app, 'Next');
      await expect(refusal).toBeHidden({ timeout: 1000 });
      await page.getByRole('checkbox', { name: /^I accept/ }).click();
      const booked = world.facilityBookings.length;
      loses('/owner/facilityV2/submitBooking');
      await bookCourt(app);
      await unreached();
      await bookCourt(app);
      await reads(app, 'Your last try has arrived.');
      await reads(app, 'You have successfully sent facility booking request.');
      expect(world.facilityBookings).toHaveLength(booked + 1);
      await press(app, 'Back');

      // The message itself leads to the payment.
      await tile(app, 'Inbox').click();
      await page.getByText('Invoice INV-2051 is ready.').click();
      loses('/bms/getInvoice');
      await press(app, 'Payment');
      await unreached();
      await press(app, 'Payment');
      await payOnline(app);
      await app.sees('InboxScreen');
      expect(billStatus(app, 'INV-2051')).toBe('Paid');

      // The app is closed, and started without a connection.
      await app.cutConnection();
      await app.start();
      await reads(app, 'No internet connection was detected.');
      await tile(app, 'Inbox').click();
      await reads(app, 'No internet connection was detected.');
      await expect(page.getByText('Invoice INV-2051 is ready.')).toBeVisible();
      await app.cutConnection(false);
      await page.getByText('Invoice INV-2051 is ready.').click();
      await expect(page.getByText('Paid under receipt')).toBeVisible();
    });

    test('a message, a link, a shortcut and a call lead to their screen from wherever the app is, and back', async ({
      app,
      page,
    }) => {
      const unitIs = (id: string) => expect.poll(() => app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe(id);
      const message = { title: 'Defect rectified', data: { type: 'completed', project_id: '102', plan_id: '1012' } };
      const link = 'myapp://event?nophone=60123456789&usertype=guest';
      await app.signIn();

      // The app is closed.
      await app.start({ message });
      await app.sees('HomeScreen');
      await unitIs('1012');
      await app.start({ link });
      await app.sees('EventDetailsScreen');
      await app.answer('NO');
      await press(app, 'Back');
      await app.sees('HomeScreen');
      await app.start({ shortcut: 'Panic Button' });
      await app.sees('PanicButtonScreen');
      await page.goBack();
      await app.answer('YES');
      await app.sees('HomeScreen');
      await app.start({ answeredCall: guardsRing });
      await app.sees('IntercomAnswerScreen');
      await page.getByText('End Call').click();
      await app.sees('HomeScreen');

      for (const moment of ['foreground', 'background'] as const) {
        const isBehind = moment === 'background';
        /** Something happens while the app is in front, or brings it there. */
        const happens = async (act: () => Promise<void>) => {
          if (isBehind) await app.phone(({ phone }) => phone.changeAppState('background'));
          await act();
          if (isBehind) await app.phone(({ phone }) => phone.changeAppState('active'));
        };
        await app.start();
        await app.sees('HomeScreen');
        await page.getByTestId('chosen-unit').click();
        await page.getByRole('radio', { name: 'A-12-05' }).click();
        await unitIs('1001');
        await tile(app, 'Inbox').click();
        await app.sees('InboxScreen');

        await happens(() => app.phone(({ phone }, address) => phone.followLink(address), link));
        await app.sees('EventDetailsScreen');
        await app.answer('NO');
        await press(app, 'Back');
        await app.sees('InboxScreen');

        await happens(() => app.phone(({ phone }) => phone.launcher.press('Panic Button')));
        await app.sees('PanicButtonScreen');
        await page.goBack();
        await app.answer('YES');
        await app.sees('InboxScreen');

        await happens(async () => {
          const next = { ...guardsRing, uuid: `call-${moment}` };
          await app.phone(({ phone }, [data, when]) => phone.push.deliver({ data }, when), [next, moment] as const);
          await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
        });
        await app.sees('IntercomAnswerScreen');
        await page.getByText('End Call').click();
        await app.sees('InboxScreen');

        if (isBehind) await happens(() => app.phone(({ phone }, parts) => phone.push.deliver(parts, 'opened'), message));
        else {
          await app.phone(({ phone }, parts) => phone.push.deliver(parts, 'foreground'), message);
          await page.getByText('Defect rectified').click();
        }
        await app.sees('HomeScreen');
        await unitIs('1012');
      }
    });
  });
}

test.describe('the second brand', () => {
  const [width, height] = (process.env.ROAD_SIZE ?? '360x640').split('x').map(Number) as [number, number];
  test.use({ brand: 'lumo', viewport: { width, height } });
  test.setTimeout(180_000);

  const ravi = { name: 'Ravi Nair', email: 'ravi@example.com', username: 'Ravi1990' };

  async function openEvent(app: App): Promise<void> {
    await app.open('AnnouncementScreen');
    await app.page.getByTestId("page What's New").getByText('Art Week in the Lobby').click();
  }

  /** From the guest's home to the filled form of a new account. */
  async function fillSignUp(app: App): Promise<void> {
    const { page } = app;
    await press(app, 'Menu');
    await page.getByText('Account Login').click();
    await app.shot('guest-03-login');
    await page.getByText("Let's get started here !").click();
    await page.getByPlaceholder('Enter Name').fill(ravi.name);
    await page.getByPlaceholder('Enter Email Address').fill(ravi.email);
    await page.getByPlaceholder('Enter Contact Number').fill('123456789');
    await page.getByRole('checkbox').click();
    await app.shot('guest-04-sign-up');
  }

  /** From a member's home to the choice of what the merged account keeps. */
  async function proveClaim(app: App): Promise<void> {
    const { page } = app;
    await press(app, 'Menu');
    await page.getByText('Cendana Homeowner?').click();
    await page.getByPlaceholder(/^e\.g\./).fill(purchase);
    await press(app, 'Next');
    await reads(app, 'has been sent to your email address.');
    await enterCode(app, purchase);
    await page.getByRole('radio', { name: /^Email 1/ }).click();
    await page.getByRole('radio', { name: /^Contact No\. 1/ }).click();
    await app.shot('guest-07-merge');
  }

  async function merge(app: App): Promise<void> {
    await press(app, 'Continue');
    await app.answer('Continue');
  }

  async function findMembershipCode(app: App): Promise<void> {
    await press(app, 'Menu');
    await app.shot('guest-08-menu');
    await app.page.getByText('My QR').click();
    await app.shot('guest-09-code');
    await expect(app.page.getByText(app.server.world.user('ravi1990').membership_no)).toBeVisible();
  }

  test('a buyer goes the same road on a line that loses every answer, and lodges defects without one', async ({
    app,
    page,
    server,
  }) => {
    const { world } = server;
    const bought = world.unit('A-18-09');
    world.issues = world.issues.filter(({ unit_id }) => unit_id !== bought.id);
    const handKeysOver = buyHome(app);
    await enterIdentity(app);
    await press(app, 'Next');
    await enterCode(app, purchase);
    await page.getByPlaceholder('e.g. EliVance123').fill('MeiLing88');
    await insists(app, '/owner/auth/assign_username', async () => {
      await press(app, 'Confirm');
      await app.answer('Yes');
    });
    await reads(app, 'Your last try has arrived.');
    await enterCode(app, 'meiling88', 'Log In');

    await loses(app, '/owner/appointment/getSlot', async () => {
      await tile(app, 'Make Appt.').click();
      await app.answer('YES');
    });
    await press(app, 'Try again');
    await chooseHandover(app);
    await page.getByRole('checkbox', { name: /^I accept/ }).click();
    await insists(app, '/owner/appointment/makeAppointment', async () => {
      await press(app, 'Confirm');
      await reads(app, 'Do you have any representative attending?', 'NO');
      await reads(app, 'Confirm submit appointment?', 'YES');
    });
    await reads(app, 'Your last try has arrived.');
    await reads(app, 'You have successfully made an appointment.');
    expect(world.appointments.filter(({ unit_id }) => unit_id === bought.id)).toHaveLength(1);

    handKeysOver();
    await app.start();
    await expect.poll(() => app.phone(({ phone }, id) => phone.store.readData(`PLAN_UNIT_${id}`), bought.id)).toBeTruthy();
    await page.waitForLoadState('networkidle');
    await app.cutConnection();
    await tile(app, 'Add Issue').click();
    await describeDefect(app, 'Kitchen', 'Hinge is loose');
    await submit(app, 'Are you sure');
    await reads(app, 'Issue created successfully');
    // That her new home has no other defects is known.
    await expect(page.getByText('1 Issue(s)')).toBeVisible();
    await press(app, 'Add Issue');
    await describeDefect(app, 'Yard', 'Handle is missing');
    await app.start();
    await reads(app, 'No internet connection was detected.');
    await tile(app, 'Add Issue').click();
    await tapRoom(app, bought.id, 'Yard');
    await press(app, 'Next');
    await reads(app, 'You have an issue that was not submitted', 'YES');
    await submit(app, 'Are you sure');
    await reads(app, 'Issue created successfully');
    await app.shot('buyer-09-waiting');

    await app.cutConnection(false);
    await page.getByRole('tab', { name: 'Pending' }).click();
    await press(app, 'Submit Pending Issues');
    await app.answer('YES');
    await expect(page.getByText('Pending Issues submitted.')).toBeVisible({ timeout: 30_000 });
    await app.answer('OK');
    const defects = world.issues.filter(({ unit_id }) => unit_id === bought.id);
    expect(defects.map(({ remarks }) => remarks).sort()).toEqual(['Handle is missing', 'Hinge is loose']);

    const [defect] = defects;
    defect!.status = 'Close Internal';
    await app.start();
    await page.getByRole('button', { name: /^1\s+To Rate/ }).click();
    await giveStars(app);
    await insists(app, '/owner/issue/submitRating', () => press(app, 'Submit'));
    // It has arrived: the server takes no second one.
    await reads(app, 'This issue cannot be rated.');
    expect(defect!.answers).toHaveLength(3);
  });

  test('a guest is invited to an event, registers, claims a purchase and finds the membership code', async ({ app, page }) => {
    await app.start({ link: 'myapp://event?nophone=60123456789&usertype=VIP' });
    await reads(app, 'with the phone number 60123456789?', 'NO');
    await app.sees('EventDetailsScreen');
    await app.shot('guest-01-event');
    await press(app, 'Back');
    await app.sees('HomeScreen');
    await app.shot('guest-02-home');
    await fillSignUp(app);
    await press(app, 'Next');
    await reads(app, 'has been sent to your email address.');
    await enterCode(app, ravi.email);
    await chooseUsername(app, ravi.username);

    await openEvent(app);
    await press(app, 'Register Here');
    await expect(page.getByRole('textbox', { name: 'Name' })).toHaveValue(ravi.name);
    await page.getByRole('checkbox').click();
    await app.shot('guest-06-event-form');
    await press(app, 'Submit');
    await reads(app, 'You are successfully registered for event Art Week in the Lobby');
    await app.open('HomeScreen');

    await app.phone(({ phone }) => phone.enlargeTexts(2));
    await proveClaim(app);
    await merge(app);
    await reads(app, 'You have successfully registered as purchaser.');
    await page.getByPlaceholder('Username').last().fill('ravi1990');
    await press(app, 'Submit');
    await enterCode(app, 'ravi1990', 'Log In');
    await app.sees('HomeScreen');
    await expect(page.getByText('A-18-09').first()).toBeVisible();
    await findMembershipCode(app);
  });

  test('a guest gets as far on a line that loses every answer, and finds the codes without one', async ({
    app,
    page,
    server,
  }) => {
    await app.start();
    await openEvent(app);
    await press(app, 'Register Here');
    await page.getByLabel('Name').fill(ravi.name);
    await page.getByLabel('Email Address').fill(ravi.email);
    await page.getByLabel('Phone No.').fill('0123456789');
    await page.getByRole('checkbox').click();
    await insists(app, '/owner/events/registerEvent', () => press(app, 'Submit'));
    await reads(app, 'Send again?', 'YES');
    await reads(app, 'You are successfully registered for event Art Week in the Lobby');
    expect(server.world.registrations).toHaveLength(1);
    await app.open('HomeScreen');

    await fillSignUp(app);
    await insists(app, '/owner/auth/request_email_otp_public', () => press(app, 'Next'));
    await reads(app, 'has been sent to your email address.');
    await insists(app, '/owner/auth/validate_email_otp_public', () => enterCode(app, ravi.email));
    await page.getByPlaceholder('e.g. EliVance123').fill(ravi.username);
    await insists(app, '/owner/auth/public_register', async () => {
      await press(app, 'Confirm');
      await app.answer('Yes');
    });
    await reads(app, 'Your last try has arrived.');
    await enterCode(app, 'ravi1990', 'Log In');
    await app.sees('HomeScreen');

    // Whoever closes the app then finds the purchase claimed all the same.
    await proveClaim(app);
    await loses(app, '/owner/auth/validate_and_merge', () => merge(app));
    await app.start();
    await expect(page.getByTestId('chosen-unit')).toContainText('A-18-09');

    await app.cutConnection();
    await app.start();
    await reads(app, 'No internet connection was detected.');
    await findMembershipCode(app);
    await press(app, 'Close');
    await openEvent(app);
    await app.phone(({ phone }) => phone.enlargeTexts(2));
    await press(app, 'Check In');
    await expect(page.getByText('The code didn’t reach this phone.')).toBeVisible();
    await app.shot('guest-10-event-code');
  });
});
