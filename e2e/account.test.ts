import { join } from 'node:path';
import { brands, expect, test, type App } from './app';
import { reads, says } from './hand';

/** The user's own account, and the household of the unit. */

const photo = join(__dirname, '../server/media/people/many.png');

/** Chooses a picture from the browser's own dialog, which stands for the photo library. */
async function choosePicture({ page }: App) {
  await page.getByRole('button', { name: 'Profile picture' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose From Library' }).click();
  await (await chooser).setFiles(photo);
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });
    const lumo = brand === 'lumo';

    test('name and picture change, and return when the server refuses them', async ({ app, page, server }) => {
      await app.startAtHome('single');
      const user = server.world.user('single');
      await app.open('ProfileScreen');
      await expect(page.getByText(user.email)).toBeVisible();
      await app.shot('profile');

      const name = page.getByLabel(lumo ? 'Name' : 'Display name', { exact: true });
      const edit = () => page.getByRole('button', { name: lumo ? 'Edit details' : 'Edit Display Name' }).click();
      const rename = async (text: string) => {
        await edit();
        await name.fill(text);
        if (lumo) await page.getByRole('button', { name: 'Update' }).click();
        else await name.press('Enter');
      };
      await edit();
      await app.shot('profile-edit');
      await page.getByRole('button', { name: lumo ? 'Close' : 'Cancel' }).click();
      await rename('Lim W. J.');
      await reads(app, 'The information was updated successfully.');
      await expect(page.getByText('Lim W. J.').first()).toBeVisible();
      expect(user).toMatchObject({ name: 'Lim W. J.', email: 'single.' + brand + '@example.com' });

      server.faults.push({ path: '/owner/auth/editUser', kind: 'refuse', message: 'The picture is too large.' });
      await choosePicture(app);
      await reads(app, 'The picture is too large.');
      expect(user.avatar).toBe('');
      await choosePicture(app);
      await reads(app, 'The information was updated successfully.');
      expect(user.avatar).not.toBe('');
      await app.shot('profile-picture');
      await rename('Lim Wei Jie');
      await reads(app, 'The information was updated successfully.');
      expect(user).toMatchObject({ name: 'Lim Wei Jie', avatar: expect.stringMatching(/./) });

      server.faults.push({ path: '/owner/auth/editUser', kind: 'drop reply' });
      await rename('Lim');
      await reads(app, 'Server cannot be reached.');
      await expect(page.getByText('Lim', { exact: true }).first()).toBeVisible();

      await page.getByRole('button', { name: 'Profile picture' }).click();
      await page.getByRole('button', { name: 'Remove Image' }).click();
      await app.answer('OK');
      expect(user.avatar).toBe('');
      const sent = server.received
        .filter(({ path }) => path === '/owner/auth/editUser')
        .map(({ fields }) => fields.remove_avatar);
      expect(sent.map(String)).toEqual(['0', '0', '0', '0', '0', '1']);
      expect(await app.phone(({ phone }) => phone.Global.SIDEMENU_IMAGE)).toBe('');

      // The session goes on after the next start.
      await app.start();
      await app.sees('HomeScreen');
    });

    test('a picture that goes slowly locks nothing, and the account’s end is told elsewhere', async ({ app, page, server }) => {
      const button = (name: string) => page.getByRole('button', { name, exact: true });
      await app.startAtHome('owner');
      await app.open('ProfileScreen');
      server.faults.push({ path: '/owner/auth/editUser', kind: 'slow', milliseconds: 5000 });
      await button('Profile picture').click();
      await button('Remove Image').click();
      await button('Log Out').click();
      await app.answer('NO');
      await button(lumo ? 'Edit details' : 'Edit Display Name').click();
      await page.getByLabel(lumo ? 'Name' : 'Display name', { exact: true }).fill('Nur A.');
      await button('Update').click();
      // That of the picture, and that of the name.
      for (let answer = 0; answer < 2; answer++) await reads(app, 'The information was updated successfully.');
      await expect(page.getByText('Nur A.').first()).toBeVisible();
      const changes = server.received.filter(({ path }) => path === '/owner/auth/editUser');
      expect(changes.map(({ fields }) => String(fields.remove_avatar))).toEqual(['1', '0']);
      expect(server.world.user('owner')).toMatchObject({ name: 'Nur A.', avatar: '' });

      server.faults.push({ path: '/owner/auth/accDeleteRequest', kind: 'slow', milliseconds: 2000 });
      await button('Request Delete Account').click();
      await app.answer('Confirm');
      await app.open('HomeScreen');
      await reads(app, 'Delete Account Request Submitted');
      await app.sees('LoginScreen');
    });

    test('who logs out comes to the sign-in, and leaves nothing of what was entered', async ({ app, page }) => {
      await app.startAtHome('single');
      await app.open('NotificationScreen');
      await app.open('MedicalNomineeAddScreen', { unit_id: 1001 });
      await page.getByLabel('Full Name as per NRIC').fill('Zainab binti Ismail');
      await app.open('ProfileScreen');
      await page.getByRole('button', { name: 'Log Out' }).click();
      await app.answer('YES');
      await app.sees('LoginScreen');
      const isOpen = () =>
        page.evaluate(() => [...document.querySelectorAll('input')].some(({ value }) => value.startsWith('Zainab')));
      await expect.poll(isOpen).toBe(false);
      await expect(page.getByText('Lim Wei Jie')).toHaveCount(0);
      await app.shot('logged-out');
    });

    test('a household user is added with dates, changed and removed', async ({ app, page, server }) => {
      await app.startAtHome();
      await app.open('EusersMainScreen');
      await expect(page.getByText('Hafiz bin Rahman')).toBeVisible();
      await app.shot('eusers');
      const residents = page.getByRole('button', { name: /^Resident/ });
      await residents.click();
      await expect(page.getByText('Hafiz bin Rahman')).toBeHidden();
      await app.shot('eusers-folded');
      await residents.click();
      await page.getByRole('button', { name: 'Add User' }).click();
      await page.getByRole('button', { name: 'Tenant', exact: true }).click();
      const field = page.getByLabel('NRIC or Passport Number');
      await field.fill('A 1234567');
      await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();
      await field.press('Enter');
      await expect(field).toBeFocused();
      await field.fill('A12345678');
      await app.shot('eusers-check');
      await field.press('Enter');
      await page.getByRole('button', { name: /^Start/ }).click();
      await page.getByRole('button', { name: /Next month/ }).click();
      await page.getByRole('button', { name: /, 15 / }).click();
      await page.getByRole('button', { name: /^End/ }).click();
      await page.getByRole('button', { name: /, 20 / }).click();
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, 'Please do not leave the name empty.');
      await app.shot('eusers-missing');
      await page.getByLabel('Name', { exact: true }).press('N');
      await page.keyboard.press('Backspace');
      await expect(page.getByText('Please do not leave the name empty.')).toBeVisible();
      // The mark that is there again takes nobody out of the field.
      await page.keyboard.type('Mei Ling');
      await page.getByLabel('Email', { exact: true }).fill('mei@example.com');
      await page.getByRole('checkbox').click();
      await app.shot('eusers-add');
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, 'You have successfully added a new tenant.');
      const added = server.world.household.find(({ ic_no }) => ic_no === 'A12345678');
      expect(added).toMatchObject({ name: 'Mei Ling', role_name: 'Tenant' });
      expect([added?.tenancy_start_date, added?.tenancy_end_date].map((day) => day?.slice(-2))).toEqual(['15', '20']);

      await page.getByText('Mei Ling').click();
      await page.getByRole('switch').click();
      await page.getByPlaceholder('Phone No.').fill('125550199');
      await app.shot('eusers-edit');
      await page.getByRole('button', { name: 'Update' }).click();
      await app.sees('EusersMainScreen');
      expect(added).toMatchObject({ status: 'Inactive', contact: '125550199', tenancy_start_date: added?.tenancy_start_date });

      await page.getByText('Mei Ling').click();
      await page.getByRole('button', { name: 'Remove user' }).click();
      await app.answer('YES');
      await expect(page.getByText('Hafiz bin Rahman')).toBeVisible();
      await expect(page.getByText('Mei Ling')).toBeHidden();
    });

    test('the first sign-in changes the password, and leads home after the next', async ({ app, page, server }) => {
      const user = server.world.user('first');
      await app.startAtHome('first');
      await reads(app, 'Please change your password to continue.');
      await app.sees('ChangePasswordScreen');
      await expect(page.getByRole('button', { name: 'Back' })).toBeHidden();
      if (lumo) {
        await app.phone(({ phone }) => phone.followLink('lumo://open?page=myservices'));
        await reads(app, 'Please change your password to continue.');
        await app.sees('ChangePasswordScreen');
      }
      const fill = async (old: string, password: string, again: string) => {
        await page.getByPlaceholder('Old Password').fill(old);
        await page.getByPlaceholder('New Password').fill(password);
        await page.getByPlaceholder('Confirm Password').fill(again);
        await page.getByRole('button', { name: 'SAVE' }).click();
      };
      await fill('wrong', 'short', 'short');
      await reads(app, 'Password must be at least 6-20 characters long.');
      await fill('wrong', 'Harbour27', 'Harbour28');
      await reads(app, 'Confirmed password does not match');
      await fill('wrong', 'Harbour27', 'Harbour27');
      await reads(app, 'The old password is not correct.');
      await app.shot('password');
      await fill(server.world.firstPassword, ' Harbour27 ', 'Harbour27');
      await reads(app, 'Your password has been changed successfully.');
      await app.sees(lumo ? 'HomeScreen' : 'LoginScreen');
      expect(server.world.passwords.get('first')).toBe('Harbour27');
      expect(user.firstTime).toBe(false);
      await app.startAtHome('first');
      await expect(page.getByTestId('chosen-unit')).toContainText('B-21-03');
    });

    test('a first password whose answer was lost can be left by a new sign-in', async ({ app, page, server }) => {
      await app.startAtHome('first');
      await reads(app, 'Please change your password to continue.');
      const change = async () => {
        await page.getByPlaceholder('Old Password').fill(server.world.firstPassword);
        await page.getByPlaceholder('New Password').fill('Harbour27');
        await page.getByPlaceholder('Confirm Password').fill('Harbour27');
        await page.getByRole('button', { name: 'SAVE' }).click();
      };
      server.faults.push({ path: '/owner/auth/changePassword', kind: 'drop reply' });
      await change();
      await reads(app, 'Server cannot be reached.');
      await reads(app, 'may have been changed already', 'Not Now');
      // The app remembers it over its next start, but no password.
      await app.start();
      await reads(app, 'Please change your password to continue.');
      await change();
      await reads(app, 'The old password is not correct.');
      expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('Harbour27');
      await reads(app, 'may have been changed already', 'Log In');
      await app.sees('LoginScreen');
      await page.getByPlaceholder('Username').fill('first');
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect.poll(() => server.world.codes.get('first')).toBeTruthy();
      await page.getByLabel('One-time code').fill(server.world.codes.get('first')!);
      await page.getByRole('button', { name: 'Log In' }).click();
      await expect(page.getByTestId('chosen-unit')).toContainText('B-21-03');
    });

    test('whoever closes the app over the change of the first password gets on', async ({ app, page, server }) => {
      const change = async (old: string) => {
        await page.getByPlaceholder('Old Password').fill(old);
        await page.getByPlaceholder('New Password').fill('Harbour27');
        await page.getByPlaceholder('Confirm Password').fill('Harbour27');
        await page.getByRole('button', { name: 'SAVE' }).click();
      };
      await app.startAtHome('first');
      await reads(app, 'Please change your password to continue.');
      // Before the answer is there.
      server.faults.push({ path: '/owner/auth/changePassword', kind: 'slow', milliseconds: 1500 });
      const sent = page.waitForRequest(/changePassword/);
      await change(server.world.firstPassword);
      await sent;
      await app.start();
      await expect.poll(() => server.world.passwords.get('first')).toBe('Harbour27');
      await reads(app, 'Please change your password to continue.');
      await change(server.world.firstPassword);
      await reads(app, 'The old password is not correct.');
      await reads(app, 'may have been changed already', 'Not Now');
      // And before anybody has read it.
      await change('Harbour27');
      await says(app, 'Your password has been changed successfully.');
      await app.start();
      await expect(page.getByTestId('chosen-unit')).toContainText('B-21-03');
      await expect(page.getByRole('alertdialog')).toBeHidden();
    });

    test('help that is asked for during a maintenance leads back to the form that was begun', async ({ app, page, server }) => {
      await app.startAtHome();
      await app.open('CheckIdScreen', { type: 'Tenant' });
      await page.getByLabel('NRIC or Passport Number').fill('A12345678');
      server.world.maintenance = true;
      await page.getByRole('button', { name: 'Next' }).click();
      await app.sees('MaintenanceScreen');
      await page.getByRole('button', { name: 'Contact Us' }).click();
      await app.sees('SupportScreen');
      await page.getByRole('button', { name: 'Back', exact: true }).click();
      await app.sees('MaintenanceScreen');
      await page.getByRole('button', { name: 'Contact Us' }).click();
      await app.sees('SupportScreen');
      server.world.maintenance = false;
      await page.getByRole('button', { name: 'Back', exact: true }).click();
      await app.sees('CheckIdScreen');
      await expect(page.getByLabel('NRIC or Passport Number')).toHaveValue('A12345678');
    });

    test('the help turns its pages, and the account ends at its user’s wish', async ({ app, page, server }) => {
      await app.startAtHome('single');
      await app.open('SupportScreen');
      const help = page.frameLocator('iframe');
      await help.getByText('Booking your handover').click();
      await expect(help.getByText('clearance letter')).toBeVisible();
      await app.shot('help');
      await page.getByRole('button', { name: 'Start page' }).click();
      await expect(help.getByText('How can we help?')).toBeVisible();
      await page.getByRole('button', { name: 'Back', exact: true }).click();
      await app.sees('HomeScreen');

      await app.open('ProfileScreen');
      await page.getByRole('button', { name: 'Request Delete Account' }).click();
      await app.answer('Confirm');
      await reads(app, 'Delete Account Request Submitted');
      await app.sees('LoginScreen');
      expect(server.world.user('single').blocked).toBe(true);
    });
  });
}

test('a new photo that waited for its turn is told of where its user is by then', async ({ app, page, server }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await app.startAtHome('owner');
  await app.open('ProfileScreen');
  server.faults.push({ path: '/owner/auth/editUser', kind: 'slow', milliseconds: 3000 });
  await button('Profile picture').click();
  await button('Remove Image').click();
  await choosePicture(app);
  await app.open('HomeScreen');
  server.faults.push({ path: '/owner/auth/editUser', kind: 'refuse', message: 'The picture is too large.' });
  await reads(app, 'The information was updated successfully.');
  await reads(app, 'The picture is too large.');
});

test('the server’s picture for users without one asks nothing on the way home; a plain success shows what has changed', async ({
  app,
  page,
  server,
}) => {
  const user = server.world.user('single');
  user.avatar = '/media/people/no_image.png';
  await app.startAtHome('single');
  await app.open('ProfileScreen');
  await page.route('**/auth/editUser*', async (route) => {
    await route.fetch();
    await route.fulfill({ json: { AppData: { status: 'success' } } });
  });
  await choosePicture(app);
  await reads(app, 'The information was updated successfully.');
  const picture = page.getByRole('button', { name: 'Profile picture' });
  await expect(picture.locator(`img[src$="${user.avatar}"]`)).toBeVisible();
  await page.getByRole('button', { name: 'Edit Display Name' }).click();
  await page.getByLabel('Display name', { exact: true }).fill('Lim W. J.');
  await page.keyboard.press('Enter');
  await reads(app, 'The information was updated successfully.');
  await expect(page.getByText('Lim W. J.').first()).toBeVisible();
  user.avatar = '/media/people/no_image.png';
  await app.start();
  await app.open('ProfileScreen');
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await app.sees('HomeScreen');
});

test.describe('the second brand', () => {
  test.use({ brand: 'lumo' });

  test('what a refusal leaves of the details is there for the next try; the rest follows the profile', async ({
    app,
    page,
    server,
  }) => {
    await app.startAtHome('single');
    const user = server.world.user('single');
    server.faults.push({ path: '/owner/auth/user', kind: 'slow', milliseconds: 1500 });
    Object.assign(user, { contact: '60125550177' });
    await app.open('ProfileScreen');
    await page.getByRole('button', { name: 'Edit details' }).click();
    await page.getByLabel('Name', { exact: true }).fill('Somebody');
    await page.getByLabel('Email', { exact: true }).fill('wrong');
    await expect(page.getByLabel('Contact No.')).toHaveValue(user.contact);
    await page.getByRole('button', { name: 'Update' }).click();
    await reads(app, 'The email must be a valid email address.');
    await page.getByRole('button', { name: 'Edit details' }).click();
    await expect(page.getByLabel('Name', { exact: true })).toHaveValue(user.name);
    await expect(page.getByLabel('Email', { exact: true })).toHaveValue('wrong');
    await page.getByLabel('Email', { exact: true }).fill('lim@example.com');
    await page.getByRole('button', { name: 'Update' }).click();
    await reads(app, 'The information was updated successfully.');
    expect(user).toMatchObject({ email: 'lim@example.com', contact: '60125550177' });
    await page.getByRole('button', { name: 'Edit details' }).click();
    await page.getByLabel('Contact No.').fill('');
    await page.getByRole('button', { name: 'Update' }).click();
    await reads(app, 'The information was updated successfully.');
    await page.getByRole('button', { name: 'Edit details' }).click();
    await expect(page.getByLabel('Contact No.')).toHaveValue('');
  });

  test('the way home takes away no picture that was set on another phone', async ({ app, page, server }) => {
    await app.startAtHome('single');
    await app.open('ProfileScreen');
    await expect(page.getByText(server.world.user('single').email)).toBeVisible();
    await page.waitForLoadState('networkidle');
    server.world.user('single').avatar = '/media/people/many.png';
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await reads(app, 'Are you sure want to remove');
    await app.sees('HomeScreen');
    await expect.poll(() => server.received.filter(({ path }) => path === '/owner/auth/editUser')).toHaveLength(1);
    expect(server.world.user('single').avatar).toBe('/media/people/many.png');
  });

  test('a link opens the services of the open profile, whose list and filter stay', async ({ app, page, server }) => {
    await app.startAtHome('single');
    await app.open('ProfileScreen');
    await app.phone(({ phone }) => phone.followLink('lumo://open?page=myservices'));
    await page.getByRole('button', { name: 'All', exact: true }).click();
    await page.getByRole('radio', { name: 'Rejected' }).click();
    await page.getByRole('tab', { name: 'Account' }).click();
    const asked = () => server.received.filter(({ path }) => path === '/service/listing').length;
    const before = asked();
    await page.getByRole('tab', { name: 'Service List' }).click();
    await expect(page.getByRole('button', { name: 'Rejected' })).toBeVisible();
    expect(asked()).toBe(before);
  });
});
