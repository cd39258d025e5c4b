import type { HomeTile, TileKey } from '../src/core/records';
import { type App, expect, test } from './app';
import { reads } from './hand';

const entry = (key: TileKey, name_sidemenu: string, screen: HomeTile['screen'], icon_sidemenu: string): HomeTile => ({
  id: 0,
  key,
  name: name_sidemenu,
  name_sidemenu,
  icon: '',
  icon_sidemenu,
  screen,
});

const unitModules = [
  entry('inbox', 'Inbox', 'InboxScreen', 'mail'),
  entry('property', 'My Property', 'MyPropertyScreen', 'building'),
  entry('issues', 'Issue Management', 'IssueListScreen', 'list'),
  entry('appointment', 'My Appointment', 'AppointmentViewMoreScreen', 'calendar'),
  entry('visitors', 'Visitor Management', 'VisitorManagementScreen', 'car'),
  entry('notices', 'Community Notice', 'CommunityNoticeScreen', 'announcement'),
  entry('billings', 'Billings', 'BillingManagementScreen', 'bill'),
  entry('eForm', 'e-Form', 'EformMainScreen', 'form'),
  entry('thirdParty', '3rd Party Link', 'ThirdPartyScreen', 'link'),
  entry('medical', 'Medical', 'MedicalMainScreen', 'medical'),
];

const unit = { PROJECT_NAME: 'Cendana Residences', PROJECT_ID: 7, UNIT_NAME: 'A-12-03', UNIT_ID: 31 };

/** The menu reads the shared record at each opening. */
async function openMenu(app: App, state: object = {}) {
  // The home screen has loaded: it would write its own lists over these.
  await expect(app.page.getByLabel('Refreshing')).toBeHidden();
  await app.page.waitForLoadState('networkidle');
  await app.phone(({ phone }, values) => Object.assign(phone.Global, values), { PROJECT_MODULE: unitModules, ...unit, ...state });
  await app.page.getByRole('button', { name: 'Menu' }).filter({ visible: true }).click();
  await expect(app.page.getByText(/^Version \d/)).toBeInViewport();
}

/** The labels of the menu's rows, from top to bottom. */
const rows = (app: App) => app.page.getByTestId('menu row').allInnerTexts();

async function tap(app: App, row: string) {
  await app.page.getByTestId('menu row').getByText(row, { exact: true }).click();
}

const front = (app: App) =>
  app.phone(({ phone }) => ({ route: phone.routeInFront(), params: phone.paramsInFront(), page: phone.Global.CURRENT_PAGE }));

const notHandedOver = 'Unit is not handed over yet';

test.describe('default brand', () => {
  test('before and after the handover', async ({ app, page }) => {
    await app.startAtHome();
    await openMenu(app, { HANDED_OVER: '' });
    await app.shot('menu-early');
    expect(await rows(app)).toEqual(['Home', 'Inbox', 'My Property', 'My Appointment', 'Community Notice', 'Contact Us']);
    await tap(app, 'Inbox');
    await expect.poll(() => front(app)).toMatchObject({ route: 'InboxScreen', page: 'INBOX' });
    await expect(page.getByText(/^Version/)).toBeHidden();

    await app.open('HomeScreen');
    await openMenu(app, { HANDED_OVER: 'handed over' });
    await app.shot('menu');
    await page.goBack();
    await expect(page.getByText(/^Version/)).toBeHidden();
    await openMenu(app);
    const all = unitModules.map(({ name }) => name).filter((name) => name !== 'Medical');
    expect(await rows(app)).toEqual(['Home', ...all, 'Contact Us']);
    await tap(app, 'Issue Management');
    const params = { type: 'internal', unit_id: 31, unit_name: 'A-12-03', project_id: 7, backPage: 'Issue List' };
    await expect.poll(() => front(app)).toMatchObject({ route: 'IssueListScreen', params });
  });

  test('the keyboard goes through the open menu and no further, and back to where it was', async ({ app, page }) => {
    await app.startAtHome();
    const button = page.getByRole('button', { name: 'Menu' });
    await button.focus();
    await page.keyboard.press('Enter');
    await expect(page.getByRole('navigation')).toBeFocused();
    await page.keyboard.press('Shift+Tab');
    await expect(page.locator('main :focus, [data-testid="page Home"] :focus')).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(button).toBeFocused();
  });

  test('logout asks first', async ({ app, page }) => {
    await app.startAtHome();
    await openMenu(app);
    await page.getByRole('button', { name: 'Logout' }).click();
    await expect(page.getByText('Are you sure you want to logout?')).toBeVisible();
    await app.shot('logout');
    await app.answer('NO');
    await page.getByRole('button', { name: 'Logout' }).click();
    await app.answer('YES');
    await expect.poll(() => front(app)).toMatchObject({ route: 'LoginScreen' });
    await expect(page.getByRole('button', { name: 'Logout' })).toHaveCount(0);

    // Whoever signs in next isn't logged out by the question to the last user.
    await app.startAtHome();
    await openMenu(app);
    await page.getByRole('button', { name: 'Logout' }).click();
    await app.phone(({ phone }) => phone.logout());
    await app.sees('LoginScreen');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });
});

test.describe('second brand', () => {
  test.use({ brand: 'lumo' });

  test('an owner finds the unit in a card that folds', async ({ app, page }) => {
    await app.startAtHome();
    const modules = [...unitModules, entry('users', 'eUsers', 'EusersMainScreen', 'users')];
    for (const [key, name] of [
      ['facilities', 'Facility Booking'],
      ['intercom', 'Intercom'],
    ] as const)
      modules.push(entry(key, name, 'HomeScreen', 'list'));
    await openMenu(app, { HANDED_OVER: '', PROJECT_MODULE: modules });
    await app.shot('menu-owner');
    expect(await rows(app)).not.toContain('eUsers');
    const card = page.getByRole('button', { name: 'LUMO Centre' });
    await card.click();
    await expect(page.getByTestId('menu row').getByText('Inbox')).toBeHidden();
    await card.click();
    // A row that this brand has no action for leaves the menu open.
    await tap(app, '3rd Party Link');
    for (const row of ['Billings', 'Facility Booking', 'e-Form', 'Intercom']) {
      await tap(app, row);
      await reads(app, notHandedOver);
      await openMenu(app, { PROJECT_MODULE: modules });
    }
    await tap(app, 'Issue Management');
    await expect.poll(() => front(app)).toMatchObject({ route: 'IssueListScreen' });
  });

  test('a resident can claim a purchase, a guest can sign in', async ({ app, page }) => {
    await app.startAtHome('resident');
    await openMenu(app);
    await app.shot('menu-resident');
    await expect(page.getByText('LUMO Centre')).toBeHidden();
    await page.getByText('Cendana Homeowner?').click();
    await expect.poll(() => front(app)).toMatchObject({ route: 'ClaimAccount' });

    await app.open('HomeScreen');
    await openMenu(app);
    await page.getByRole('button', { name: 'Logout' }).click();
    await app.answer('YES');
    await openMenu(app);
    await app.shot('menu-guest');
    await expect(page.getByRole('button', { name: 'Logout' })).toBeHidden();
    await page.getByText('Account Login').click();
    await expect.poll(() => front(app)).toMatchObject({ route: 'LoginScreen' });
  });

  test('the tabs show which screen is in front', async ({ app, page }) => {
    await app.startAtHome();
    const tab = (name: string) => page.getByRole('tab', { name }).filter({ visible: true });
    await expect(tab('Home')).toHaveAttribute('aria-selected', 'true');
    await app.shot('tabs');
    await tab('Facilities').click();
    await expect.poll(() => front(app)).toMatchObject({ route: 'FacilityScreen' });
    await page.goBack();
    await expect(tab('Home')).toHaveAttribute('aria-selected', 'true');
    await expect(tab('Facilities')).toHaveAttribute('aria-selected', 'false');
  });
});
