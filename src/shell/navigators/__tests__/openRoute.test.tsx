import { NavigationContainer, type NavigationState } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { Global, resetGlobal } from '@/core/Global';
import { Navigators } from '../Navigators';
import { holdersOf } from '../tree';
import { closeScreen, closeSideMenu, navigationRef, openNamed, openSideMenu, setTrails } from '@/core/navigation/openRoute';

// Empty screens: which one opens is all that counts here. The main stack gets the listed ones.
jest.mock('../../routes', () => {
  const screen = () => () => null;
  const main = {
    HomeScreen: screen,
    LoginScreen: screen,
    ForgotUsernameScreen: screen,
    MaintenanceScreen: screen,
    PlanScreen: screen,
    IssueListScreen: screen,
    IssueDetailsScreen: () => Object.assign(() => null, { sameFor: ({ id }: { id?: number }) => id }),
    IntercomListScreen: screen,
    IntercomAnswerScreen: screen,
  };
  return { routes: new Proxy<Record<string, () => unknown>>(main, { get: (known, name: string) => known[name] ?? screen }) };
});
// Jest loads no files later on.
jest.mock('../screens', () => ({ screens: jest.requireActual('../behindSplash') }));
jest.mock('../../SplashScreen', () => ({ SplashScreen: () => null }));
jest.mock('../../menu/SideMenu', () => ({ SideMenu: () => null }));
jest.mock('../BrokenPage', () => ({ BrokenPage: () => null }));

/** The navigators down to the screen in front, as in "DisplayContent Home PlanScreen". */
function front(): string {
  const names: string[] = [];
  let state = navigationRef.getRootState() as NavigationState | undefined;
  while (state?.routes) {
    const route = state.routes[state.index]!;
    names.push(route.name);
    state = route.state as NavigationState | undefined;
  }
  return names.join(' ');
}

const open = (name: string, params?: object) => act(async () => void openNamed(name, params));
const back = () => act(async () => closeScreen(navigationRef.getCurrentRoute()!.key));

// With a real clock, animations of one test would end in the middle of another.
jest.useFakeTimers();

setTrails(holdersOf);

beforeEach(async () => {
  resetGlobal();
  Global.TOKEN = 'token';
  render(
    <NavigationContainer ref={navigationRef}>
      <Navigators />
    </NavigationContainer>,
  );
  await act(async () => undefined);
});

test.each([
  { from: [], to: 'HomeScreen', opens: 'DisplayContent Home HomeScreen' },
  { from: [], to: 'MaintenanceScreen', opens: 'Login MaintenanceScreen' },
  { from: ['LoginScreen'], to: 'MaintenanceScreen', opens: 'Login MaintenanceScreen' },
  { from: ['LoginScreen'], to: 'ForgotUsernameScreen', opens: 'DisplayContent Home ForgotUsernameScreen' },
  { from: ['LoginScreen', 'ForgotUsernameScreen'], to: 'LoginScreen', opens: 'DisplayContent Home LoginScreen' },
  { from: ['HomeScreen'], to: 'MaintenanceScreen', opens: 'DisplayContent Home MaintenanceScreen' },
  { from: ['HomeScreen'], to: 'SupportScreen', opens: 'DisplayContent Support SupportScreen' },
  { from: ['HomeScreen', 'SupportScreen'], to: 'MaintenanceScreen', opens: 'DisplayContent Support MaintenanceScreen' },
  { from: ['HomeScreen', 'SupportScreen'], to: 'PlanScreen', opens: 'DisplayContent Home PlanScreen' },
  { from: ['HomeScreen', 'PlanScreen'], to: 'Splash', opens: 'Splash SplashScreen' },
])('from $from, $to opens in its own navigator or the nearest one around', async ({ from, to, opens }) => {
  for (const name of from) await open(name);
  await open(to);
  expect(front()).toBe(opens);
});

test('an open screen comes back with merged parameters, and those above it close', async () => {
  const list: number[] = [1];
  await open('IssueListScreen', { list, unit: 1 });
  await open('IssueDetailsScreen');
  await open('IssueListScreen', { unit: 2 });
  expect(front()).toBe('DisplayContent Home IssueListScreen');
  const params = navigationRef.getCurrentRoute()?.params as { list: number[]; unit: number };
  expect(params.unit).toBe(2);
  expect(params.list).toBe(list);
  // The home screen lies under whatever opened first.
  await back();
  expect(front()).toBe('DisplayContent Home HomeScreen');
});

test('opened for another record a screen begins anew, and the way back leads to the first', async () => {
  const shown = () => navigationRef.getCurrentRoute()?.params;
  await open('IssueDetailsScreen', { id: 1, tab: 'photos' });
  await open('IssueDetailsScreen', { id: 2 });
  expect(shown()).toEqual({ id: 2 });
  await open('IssueDetailsScreen', { refreshing: true });
  expect(shown()).toEqual({ id: 2, refreshing: true });
  await back();
  expect(shown()).toEqual({ id: 1, tab: 'photos' });
});

test('maintenance at the start has no sign-in screen under it, which would choose another server', async () => {
  await open('MaintenanceScreen');
  await back();
  expect(front()).toBe('Splash SplashScreen');
});

test('the shared record knows whether the side menu is open', async () => {
  await open('HomeScreen');
  await act(async () => openSideMenu());
  expect(Global.DRAWER).toBe(true);
  await act(async () => closeSideMenu());
  expect(Global.DRAWER).toBe(false);
});
