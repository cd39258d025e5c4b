import { day } from '../server/data/dates';
import { expect, test, type App } from './app';
import { startInUnit, unit } from './onPlan';

/** What works with the keyboard alone works with a screen reader too. */

test('a room is chosen on the plan by its name, and alerts keep the focus until they are answered', async ({ app, page }) => {
  await startInUnit(app);
  await app.open('PlanScreen', unit);
  await page.getByRole('button', { name: 'Kitchen' }).press('Enter');
  await expect(page.getByTestId('pin')).toBeVisible();
  await expect(page.getByText('Kitchen', { exact: true })).toBeVisible();

  const bath = page.getByRole('button', { name: 'Master Bath' });
  await bath.press('Enter');
  const alert = page.getByRole('alertdialog', { name: 'Out Of Range' });
  await expect(alert).toBeFocused();
  await expect(bath).toBeHidden();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Tab');
  await expect(alert.getByRole('button', { name: 'OK' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(bath).toBeFocused();
});

test('a sheet closes with Escape, which never leaves the screen', async ({ app, page }) => {
  await app.startAtHome();
  const unitOfHome = page.getByTestId('chosen-unit');
  await unitOfHome.press('Enter');
  const sheet = page.getByRole('dialog', { name: 'Select Property' });
  await expect(sheet).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(sheet.getByRole('button', { name: 'Close' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  await expect(unitOfHome).toBeFocused();
  await page.keyboard.press('Escape');
  await app.sees('HomeScreen');
});

test('a new page begins at its head, and the way back leads to what was pressed', async ({ app, page }) => {
  await startInUnit(app);
  await page.getByRole('button', { name: 'My Issue List' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Issue Management' })).toBeFocused();
  await expect(page).toHaveTitle('Issue Management – TenVara');
  await page
    .getByRole('button', { name: /Issue\(s\)/ })
    .first()
    .press(' ');
  const issue = page.getByTestId('issue').first();
  await issue.press('Enter');
  await app.sees('IssueDetailsScreen');
  await expect(page.getByRole('heading', { name: 'Issue Details' })).toBeFocused();
  await expect(page).toHaveTitle('Issue Details – TenVara');
  await page.goBack();
  await expect(issue).toBeFocused();
});

test('a form that is being sent is out of reach, and the wait is said', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('ChangePasswordScreen');
  const fields = page.locator('input');
  for (const field of await fields.all()) await field.fill('Secret-2027');
  server.faults.push({ path: '/owner/auth/changePassword', kind: 'slow' });
  await page.getByRole('button', { name: 'Save' }).press('Enter');
  await expect(page.getByRole('progressbar', { name: 'Please Wait' })).toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.type('changed meanwhile');
  await expect(fields.first()).toHaveValue('Secret-2027');
  await expect(page.getByRole('alertdialog')).toBeFocused();
});

test('a wait is said, and can be given up as soon as it lasts: by its button, by Escape and by the back button', async ({
  app,
  page,
  server,
}) => {
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
  await app.open('InboxScreen');
  const message = page.getByRole('button', { name: /clearance letter/i }).first();
  const cancel = page.getByRole('button', { name: 'Cancel' });
  const ways = [() => page.keyboard.press('Enter'), () => page.keyboard.press('Escape'), () => page.goBack()];
  for (const giveUp of ways) {
    server.faults.push({ path: '/owner/project/listProject', kind: 'slow', milliseconds: 20_000 });
    await message.press('Enter');
    await expect(page.getByRole('progressbar', { name: 'Please Wait' })).toBeFocused();
    await expect(cancel).toBeVisible();
    await page.keyboard.press('Tab');
    await expect(cancel).toBeFocused();
    await app.shot('wait');
    await giveUp();
    await expect(cancel).toBeHidden();
    await expect(message).toBeFocused();
    await app.sees('InboxScreen');
  }
});

/** Somebody with the keyboard alone, who hears what a screen reader says: the kind of a thing, its name and its state. */
function blindUser(app: App) {
  const { page } = app;
  const heard = async (): Promise<string> => {
    const inFrame = await page.evaluate(() => document.activeElement?.tagName === 'IFRAME');
    const focused = (inFrame ? page.frameLocator('iframe') : page).locator(':focus');
    return (await focused.count()) ? (await focused.ariaSnapshot()).split('\n')[0]!.replace(/^- /, '') : '';
  };
  const hears = (...parts: string[]) =>
    expect(async () => {
      const words = await heard();
      parts.forEach((part) => expect(words).toContain(part));
    }).toPass({ timeout: 15_000 });
  /** Goes on with Tab until something is called so, and presses a key there. */
  const presses = async (name: string, key = ' '): Promise<void> => {
    await expect(async () => {
      for (let steps = 0; steps < 60 && !(await heard()).includes(name); steps++) await page.keyboard.press('Tab');
      expect(await heard()).toContain(name);
    }).toPass({ timeout: 20_000 });
    await page.keyboard.press(key);
  };
  const types = async (name: string, text: string) => {
    await presses(name, 'End');
    await page.keyboard.type(text);
  };
  return { hears, presses, types };
}

test.describe('with the keyboard alone', () => {
  test.setTimeout(120_000);

  test('an owner signs in and lodges a defect with a photo', async ({ app, page, server }) => {
    const { codes, issues } = server.world;
    const { hears, presses, types } = blindUser(app);
    await app.start();
    await app.sees('LoginScreen');
    await types('textbox "Username"', 'owner');
    await presses('button "Submit"');
    await expect.poll(() => codes.get('owner')).toBeTruthy();
    await types('textbox "One-time code"', codes.get('owner')!);
    await presses('button "Log In"', 'Enter');
    await hears('main "Home"');

    const before = issues.length;
    await presses('button "Add Issue"');
    await hears('heading "Add Issue"');
    await presses('button "Kitchen"');
    await hears('button "Kitchen" [pressed]');
    await presses('button "Next"');
    await presses('button "Category');
    for (const choice of ['Built-in Cabinet', 'Kitchen Cabinet', 'Door misaligned']) {
      await hears('dialog');
      await presses(`button "${choice}"`);
    }
    await presses('button "Upload Image"', 'Enter');
    const chooser = page.waitForEvent('filechooser');
    await presses('button "Choose From Library"');
    await (await chooser).setFiles('server/media/plans/type-a.png');
    await hears('main "Draw on the photo"');
    await presses('button "SAVE"');
    await hears('button "Upload Image"');
    await expect(page.getByText('1 photo', { exact: true })).toBeVisible();
    await presses('button "Submit"');
    await hears('alertdialog');
    await presses('button "YES"');
    await hears('alertdialog', 'success');
    await presses('button "OK"');
    await hears('heading "Issue Management"');
    expect(issues).toHaveLength(before + 1);
  });

  test('a resident books a court, pays the bills and expects a visitor', async ({ app, server }) => {
    const { facilityBookings, bills, visits } = server.world;
    const { hears, presses, types } = blindUser(app);
    await app.startAtHome();
    const of = { unit_id: 1001, unit_name: 'A-12-05', project_id: 101, project_name: 'Residensi Teratai Biru' };
    const booked = facilityBookings.length;
    await app.open('FacilityBookingScreen', of);
    await hears('heading "Facility Booking"');
    await presses('button "Book Facility"');
    await presses('button "Tennis Court');
    await presses('radio "Court 1"');
    await hears('radio "Court 1" [checked]');
    await presses('button "Next"');
    const date = new Date(`${day(4)}T00:00`);
    if (date.getMonth() !== new Date().getMonth()) await presses('button "Next month"');
    await presses(`, ${date.toLocaleDateString('en-GB', { day: 'numeric', month: 'long', year: 'numeric' })}`);
    await hears('[pressed]');
    await presses('button "Next"');
    await presses('checkbox "9:00 AM - 10:00 AM"');
    await hears('checkbox "9:00 AM - 10:00 AM" [checked]');
    await presses('button "Next"');
    await presses('checkbox "I accept');
    await hears('checkbox', '[checked]');
    await presses('button "Confirm"');
    await hears('alertdialog', 'Confirm submit this facility booking request?');
    await presses('button "Yes"');
    await hears('alertdialog');
    expect(facilityBookings).toHaveLength(booked + 1);
    await presses('button "OK"');

    const unpaid = () => bills.filter(({ invoice_number, status }) => /20(51|38|17)$/.test(invoice_number) && status !== 'Paid');
    await app.open('BillingManagementScreen', of);
    await hears('heading "Billings"');
    await presses('button "Payment (');
    await hears('dialog');
    await presses('button "Online Payment"');
    await presses('button "Confirm"');
    await presses('button "Pay now"');
    await expect.poll(unpaid).toEqual([]);

    const expected = visits.length;
    await app.open('VisitorManagementScreen', of);
    await hears('heading "Visitor Management"');
    await presses('button "Add Visitor"');
    await presses('Register New Visitor');
    await types('textbox "Name"', 'Farah Aziz');
    await types('textbox "Enter Vehicle Plate No."', 'WXY 123');
    await presses('- Select Date -');
    await hears('dialog');
    await presses('button "Next month"');
    await presses(', 12 ');
    await presses('button "Submit"');
    await presses('button "YES"');
    await hears('alertdialog', 'You have successfully submitted your visitor registration.');
    expect(visits).toHaveLength(expected + 1);
  });

  test('a call is answered, and help is called', async ({ app, page, server }) => {
    const { hears, presses } = blindUser(app);
    await app.startAtHome();
    const unitCalled = { project_id: '101', drawing_plan_id: '1001' };
    const call = { type: 'intercom', uuid: 'call-1', caller_name: 'Guard House', session_id: 'audio-1', ...unitCalled };
    await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'foreground'), call);
    await presses('button "Answer"');
    await app.sees('IntercomAnswerScreen');
    await hears('heading');
    await presses('button "End Call"');
    await app.sees('HomeScreen');

    await app.open('PanicButtonScreen');
    await hears('heading "Security Alert"');
    await presses('button "Panic Button"');
    await expect(page.getByText(/Calling in \ds/)).toBeVisible();
    await expect.poll(() => server.received.some(({ path }) => path === '/panic/panicAlert'), { timeout: 8000 }).toBe(true);
    await presses('button "Confirm Arrival"');
    await hears('alertdialog');
  });
});
