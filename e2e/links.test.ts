import { expect, test } from './app';
import { press, reads } from './hand';

/** Links that give somebody else the issues of one unit. */

test('a link is made, shared, blocked, opened again, renamed and deleted', async ({ app, page, server }) => {
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
  const asked = page.waitForRequest('**/third-party/auth/listCode*');
  await page.getByTestId('tiles').getByRole('button', { name: '3rd Party Link' }).click();
  expect((await asked).headers()).toMatchObject({ accept: 'application/json', 'content-type': 'application/json' });
  await app.sees('ThirdPartyTutorialScreen');
  await app.shot('links-tutorial');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await app.shot('links-tutorial-last');
  await page.getByRole('button', { name: 'OK' }).click();
  await app.sees('ThirdPartyScreen');

  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await page.getByPlaceholder('Enter Link Name').fill('Painter');
  await app.shot('links-add');
  await page.getByRole('button', { name: 'Create' }).click();
  await reads(app, '3rd party link has been successfully created.');
  expect(server.world.links).toMatchObject([{ title: 'Painter', unit_id: 1001 }]);
  await page.getByText('Painter').click();
  await app.shot('links-details');

  await page.getByRole('button', { name: 'Copy Link' }).click();
  await expect(page.getByRole('status')).toContainText('Link copied to clipboard!');
  await page.getByRole('button', { name: 'Share' }).click();
  await app.shot('links-share');
  await page.getByRole('button', { name: 'Cancel' }).click();

  const details = page.getByTestId('page Manage 3rd Party Link');
  const access = details.getByRole('switch');
  await access.click();
  await expect(details.getByText('Blocked')).toBeVisible();
  expect(server.world.links[0]?.status).toBe(0);
  await access.click();
  await expect(details.getByText('Active')).toBeVisible();

  await page.getByRole('button', { name: 'Change Link Name' }).click();
  await page.getByPlaceholder('Enter Link Name').fill(' Painter and plumber ');
  await page.getByRole('button', { name: 'Update' }).click();
  await app.answer('OK');
  await expect(details.getByText('Painter and plumber')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('Painter and plumber')).toBeVisible();

  await page.getByText('Painter and plumber').click();
  await page.getByRole('button', { name: 'Delete Link' }).click();
  await app.answer('Confirm');
  await app.sees('ThirdPartyScreen');
  await expect(page.getByText('There is no inbox')).toBeVisible();
  expect(server.world.links).toEqual([]);
});

test('a new link stands on top of a search; what was typed and asked belongs to the open sheet', async ({
  app,
  page,
  server,
}) => {
  const link = { username: 'owner', unit_id: 1001, url_code: 'L1', created_at: '09-03-2025', status: 1 as const };
  server.world.links.push({ ...link, id: 1, title: 'Painter' }, { ...link, id: 2, title: 'Plumber' });
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
  await app.phone(({ phone }) => phone.store.storeData('HAS_SEEN_3RD_PARTY_TUTORIAL', '1'));
  await app.open('ThirdPartyScreen');
  await page.getByPlaceholder('Search name').fill('plumb');
  const rows = page.getByTestId('page 3rd Party Link').getByRole('button', { name: /Active/ });
  await expect(rows).toHaveText([/Plumber/]);

  await press(app, 'Add');
  const name = page.getByPlaceholder('Enter Link Name');
  await name.fill('Tiler');
  // Beside the sheet a tap only hides the keyboard; the back button closes it and keeps the name, "Cancel" forgets it.
  await page.getByTestId('layer-ground').click({ position: { x: 20, y: 20 } });
  await expect(name).toHaveValue('Tiler');
  server.faults.push({ path: '/third-party/auth/generateCode', kind: 'drop request' });
  await press(app, 'Create');
  await reads(app, 'Server cannot be reached');
  await page.keyboard.press('Escape');
  await press(app, 'Add');
  await expect(name).toHaveValue('Tiler');
  const answers = '**/third-party/auth/generateCode*';
  const later = { AppData: { status: 'success', message: 'Your link comes by e-mail.' } };
  await page.route(answers, (route) => route.fulfill({ json: later }), { times: 1 });
  await press(app, 'Create');
  await reads(app, 'Your link comes by e-mail.');
  await press(app, 'Create');
  await reads(app, 'Sending again may submit it twice.', 'YES');
  await reads(app, '3rd party link has been successfully created.');
  await expect(rows).toHaveText([/Tiler/, /Plumber/]);
  await press(app, 'Add');
  await expect(name).toHaveValue('');
  await press(app, 'Cancel');

  // Deleted on another phone.
  await rows.last().click();
  server.world.links = server.world.links.filter(({ id }) => id !== 2);
  await page.getByRole('switch').click();
  await reads(app, 'Link not found.');
  await app.sees('ThirdPartyScreen');
  await expect(rows).toHaveText([/Tiler/, /Painter/]);
});
