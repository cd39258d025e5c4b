import { brands, expect, test } from './app';

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('who has no identity number at hand gets the username by phone number', async ({ app, page, server }) => {
      const retrieve = page.getByRole('button', { name: 'Retrieve' });
      await app.start();
      await app.open('LoginScreen');
      await app.open('ForgotUserScreen');
      await page.getByPlaceholder(/^Ex\./).fill('90-01-01');
      await retrieve.click();
      await expect(page.getByText('ID number entered incorrect / not found.')).toBeVisible();
      expect(server.received.at(-1)?.fields.ic_passport).toBe('900101');
      await app.answer('OK');
      await page.getByPlaceholder('Email Addreess').fill('owner@example');
      await page.keyboard.press('Enter');
      await expect(page.getByText('Email is not valid.')).toBeVisible();
      await app.answer('OK');
      await page.getByRole('button', { name: 'Email', exact: true }).click();
      await page.getByRole('button', { name: 'Contact Number', exact: true }).click();
      await page.getByPlaceholder('Contact No.').fill(`0${server.world.user('owner').contact.slice(2)}`);
      await app.shot('forgot-user');
      await retrieve.click();
      await expect(page.getByText(/Username have been sent to own\*+@\*+com\./)).toBeVisible();
      await app.answer('OK');
      await app.sees('LoginScreen');
    });

    test('a link to reset the password goes to a valid address', async ({ app, page, server }) => {
      await app.start();
      await app.open('LoginScreen');
      await app.open('ForgotScreen');
      const address = page.getByPlaceholder('Email Address');
      for (const [typed, answer] of [
        ['', 'Please do not leave the email empty.'],
        ['owner@example', 'Email is not valid.'],
        ['nobody@example.com', 'Email address not found.'],
        [server.world.user('owner').email, 'Please check your email to reset your password.'],
      ] as const) {
        await address.fill(typed);
        if (typed) await address.press('Enter');
        else await page.getByRole('button', { name: 'RESET' }).click();
        await expect(page.getByText(answer)).toBeVisible();
        await app.answer('OK');
        if (typed) await expect(address).toBeFocused();
      }
      await app.shot('forgot-password');
      await page.getByRole('button', { name: 'Back' }).click();
      await app.sees('LoginScreen');
    });
  });
}
