import { expect, test } from './app';

const sent = (server: { received: { path: string; token: string | null; fields: object }[] }) =>
  server.received.filter(({ path }) => path === '/feedback/addFeedback');

test('an owner sends an enquiry once; what fails loses nothing', async ({ app, page, server }) => {
  await app.startAtHome();
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByText('Contact Us').click();
  await expect(page.getByPlaceholder('Full Name')).toHaveValue('Nur Aisyah binti Rahman');
  await app.shot('enquiry');
  await page.getByText('- Please select-').click();
  await page.getByText('Customer Care').click();
  await page.getByPlaceholder('Please fill in your remark').fill('When do the lifts work again?\nThank you.');
  await page.getByRole('checkbox').click();
  await page.getByPlaceholder('Email Address').fill('');
  await page.getByText('Submit', { exact: true }).click();
  await expect(page.getByText('Please do not leave the email empty.')).toBeVisible();
  await app.answer('OK');
  await expect(page.getByRole('alert')).toBeInViewport();
  await app.shot('enquiry-wrong');
  await page.getByPlaceholder('Email Address').fill('aisyah@mail.example');
  const message = { title: 'Defect rectified', data: { type: 'completed', project_id: '102', plan_id: '1012' } };
  await app.phone(({ phone }, parts) => phone.push.deliver(parts, 'foreground'), message);
  await page.getByText('Defect rectified').click();
  await app.answer('NO');
  await app.sees('ContactUsScreen');
  await app.cutConnection();
  await page.getByText('Submit', { exact: true }).click();
  await app.answer('OK');
  await app.cutConnection(false);
  server.faults.push({ path: '/feedback/addFeedback', kind: 'slow', milliseconds: 1500 });
  await page.getByText('Submit', { exact: true }).dblclick();
  // What is on its way can't be discarded: a message that is tapped meanwhile is followed after the answer.
  await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'opened'), message.data);
  await expect(page.getByRole('alertdialog')).toContainText('You have successfully submitted an enquiry.');
  await app.shot('enquiry-sent');
  await app.answer('OK');
  await app.sees('HomeScreen');
  await expect.poll(() => app.phone(({ phone }) => String(phone.Global.UNIT_ID))).toBe('1012');
  expect(sent(server)).toMatchObject([
    {
      token: null,
      fields: {
        email: 'aisyah@mail.example',
        enquiry_type: 'Customer Care',
        remarks: 'When do the lifts work again?\nThank you.',
        project_id: '101',
      },
    },
  ]);
});

test.describe('lumo', () => {
  test.use({ brand: 'lumo' });

  test('a guest sends an enquiry without email and phone number', async ({ app, page, server }) => {
    await app.start();
    await app.open('ContactUsScreen');
    await page.getByPlaceholder('Full Name').fill('Daniel Ong');
    await page.getByText('- Please select-').click();
    await page.getByText('Sales and Marketing').click();
    await page.getByPlaceholder('Please fill in your remark').fill('Is there a show unit?');
    await page.getByText('Submit', { exact: true }).click();
    await expect(page.getByText('Please do not leave the check box empty.')).toBeVisible();
    await app.answer('OK');
    await page.getByRole('checkbox').click();
    await app.shot('enquiry');
    await page.getByText('Submit', { exact: true }).click();
    await app.answer('OK');
    await app.sees('HomeScreen');
    expect(sent(server)).toMatchObject([
      { fields: { name: 'Daniel Ong', email: '', contact: '', client_id: '3', project_id: '' } },
    ]);
  });
});
