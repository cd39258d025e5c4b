import { expect, test } from './app';
import { reads } from './hand';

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
  // The answer gets lost, and nobody can say whether the link is gone.
  const removal = async () => {
    await page.getByRole('button', { name: 'Delete Link' }).click();
    await app.answer('Confirm');
  };
  server.faults.push({ path: '/third-party/auth/update', kind: 'drop reply' });
  await removal();
  await reads(app, 'Server cannot be reached.');
  server.faults.push({ path: '/third-party/auth/listCode', kind: 'drop request' });
  await removal();
  await reads(app, 'Server cannot be reached.');
  await reads(app, "We couldn't find out whether your last try has arrived.", 'YES');
  await app.sees('ThirdPartyScreen');
  await expect(page.getByText('There is no inbox')).toBeVisible();
  expect(server.world.links).toEqual([]);
});

test('an old link of the same name isn’t taken for a new one that never arrived', async ({ app, page, server }) => {
  const { links } = server.world;
  links.push({ id: 1, username: 'owner', unit_id: 1001, title: 'Painter', url_code: 'L1', created_at: '09-03-2025', status: 0 });
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');
  await app.phone(({ phone }) => phone.store.storeData('HAS_SEEN_3RD_PARTY_TUTORIAL', '1'));
  server.faults.push({ path: '/third-party/auth/listCode', kind: 'drop reply' });
  await app.open('ThirdPartyScreen');
  await reads(app, 'Server cannot be reached');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await page.getByPlaceholder('Enter Link Name').fill('Painter');
  server.faults.push({ path: '/third-party/auth/generateCode', kind: 'drop request' });
  await page.getByRole('button', { name: 'Create' }).click();
  await reads(app, 'Server cannot be reached');
  await page.getByRole('button', { name: 'Create' }).click();
  await reads(app, "We couldn't find out whether your last try has arrived.", 'YES');
  await reads(app, '3rd party link has been successfully created.');
  expect(links).toHaveLength(2);
});
