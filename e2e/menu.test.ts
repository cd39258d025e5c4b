import type { HomeTile } from '../src/core/records';
import { type App, expect, test } from './app';

const entry = (name_sidemenu: string, screen: string, icon_sidemenu: string, name = name_sidemenu): HomeTile => ({
  id: 0,
  name,
  name_sidemenu,
  icon: '',
  icon_sidemenu,
  screen,
});

const unitModules = [
  entry('Inbox', 'InboxScreen', 'mail'),
  entry('My Property', 'MyPropertyScreen', 'building'),
  entry('Issue Management', 'IssueListScreen', 'list'),
  entry('My Appointment', 'AppointmentViewMoreScreen', 'calendar'),
  entry('Visitor Management', 'VisitorManagementScreen', 'car'),
  entry('Community Notice', 'CommunityNoticeScreen', 'announcement'),
  entry('Billings', 'BillingManagementScreen', 'bill'),
  entry('e-Form', 'EformMainScreen', 'form'),
  entry('', '', '', 'Add Issue'),
];

const clientModules = [
  entry('', '', '', 'Banner'),
  entry('', 'AnnouncementScreen', 'whatsNew', "What's New"),
  entry('', 'FeaturedPropertiesScreen', 'building', 'Property Listing'),
  entry('', 'RetailsScreen', 'shopping', 'Marketora'),
  entry('', 'ThirdServicesScreen', 'services', 'Servigo'),
];

const chosen = { PROJECT_NAME: 'Cendana Residences', PROJECT_ID: 7, UNIT_NAME: 'A-12-03', UNIT_ID: 31 };

/** The menu reads the shared record at each opening. */
async function openMenu(app: App, state: object) {
  await app.phone(({ phone }, values) => Object.assign(phone.Global, values), {
    PROJECT_MODULE: unitModules,
    CLIENT_MODULE: clientModules,
    ...chosen,
    ...state,
  });
  await app.page.getByRole('button', { name: 'Menu' }).click();
  await expect(app.page.getByText(/^Version \d/)).toBeInViewport();
}

test.describe('default brand', () => {
  test('the menu follows the handover', async ({ app, page }) => {
    await app.signIn();
    await app.start();
    await app.open('HomeScreen');
    await openMenu(app, { HANDED_OVER: '' });
    await app.shot('menu-before-handover');
    await openMenu(app, { HANDED_OVER: 'handed over' });
    await app.shot('menu');
    await expect(page.getByText('Home')).toBeVisible();
  });
});

test.describe('second brand', () => {
  test.use({ brand: 'lumo' });
  test('x', async ({ app }) => {
    await app.signIn();
    await app.start();
    await app.open('HomeScreen');
    await openMenu(app, { HANDED_OVER: 'handed over' });
    await app.shot('menu-owner');
  });
  test('y', async ({ app }) => {
    await app.signIn('resident');
    await app.start();
    await app.open('HomeScreen');
    await openMenu(app, { HANDED_OVER: 'handed over', LOGINDETECTED: true, ROLE_USER: 'Resident' });
    await app.shot('menu-resident');
  });
  test('z', async ({ app }) => {
    await app.start();
    await app.open('HomeScreen');
    await openMenu(app, { HANDED_OVER: 'handed over' });
    await app.shot('menu-guest');
  });
});
