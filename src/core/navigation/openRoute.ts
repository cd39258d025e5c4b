import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  StackActions,
  type NavigationState,
  type PartialState,
} from '@react-navigation/native';
import type { RouteName, RouteParams } from './routeTable';
import { Global, isLumo } from '../Global';

/** The navigation of the whole app. The screen in front is where every route name is looked up from. */
export const navigationRef = createNavigationContainerRef<Record<string, object | undefined>>();

/** Whoever calls for help or talks to the guards: neither a fingerprint nor a notice comes between. */
export const emergencies: RouteName[] = ['PanicButtonScreen', 'IntercomAnswerScreen', 'IntercomCallScreen'];

export type State = NavigationState | PartialState<NavigationState>;

/** Finds the way down from one of the given routes to a route name; the navigators give it when they are built. */
let findTrail: (name: string, among: string[]) => string[] | undefined = () => undefined;

export function setTrails(find: typeof findTrail): void {
  findTrail = find;
}

/** A screen, as far as the navigation and its dialogs know it. */
export interface MountedScreen {
  /** It was left. */
  readonly gone: boolean;
  isInFront(): boolean;
  /** It is opened again while in front. */
  refocus(): void;
  /** Asks whether what was entered may be lost; without it there is nothing to ask. */
  mayLeave?(): Promise<boolean>;
  mayBeLeft?(): Promise<boolean>;
  /** What it is a part of, where several ask the same: only the last one does. */
  readonly partOf?: string;
  /** What it sends, until the answer has been read. */
  sending?(): Promise<void> | undefined;
  /** Runs what nobody has asked for: its failures are not told. */
  byItself?(run: () => unknown): void;
}

/** By the key of their route, the latest last. */
export const openScreens = new Map<string, MountedScreen>();

export function watchScreen(routeKey: string, screen: MountedScreen): () => void {
  openScreens.set(routeKey, screen);
  return () => openScreens.delete(routeKey);
}

export const screenInFront = (): MountedScreen | undefined =>
  navigationRef.isReady() ? openScreens.get(navigationRef.getCurrentRoute()?.key ?? '') : undefined;

/** Tells the screen of that route that it is in front, if it still is. */
export function tellFocus(routeKey: string): void {
  if (navigationRef.isReady() && navigationRef.getCurrentRoute()?.key === routeKey) openScreens.get(routeKey)?.refocus();
}

/** The navigators from the outermost to the one that shows the screen in front. */
function path(): { route: string; state: NavigationState }[] {
  const found: { route: string; state: NavigationState }[] = [];
  let state: State | undefined = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  let route = '';
  while (state?.key && state.routes.length) {
    found.push({ route, state: state as NavigationState });
    const front: { name: string; state?: State } | undefined = state.routes[state.index ?? 0];
    route = front?.name ?? '';
    state = front?.state;
  }
  return found;
}

/**
 * Opens a screen by its route name. The navigator in front is searched first, then each one around
 * it with the navigators that it holds. A screen that is already open there comes back to the front:
 * those above it close, its parameters are merged, and it is told that it has focus again.
 */
export function openRoute<Name extends RouteName>(name: Name, params?: RouteParams<Name>): void {
  openNamed(name, params);
}

/** Opens a screen whose name comes as data, as `openRoute` does. False when no route is called so. */
export function openNamed(name: string, params?: object): boolean {
  const around = path();
  if (!around.length) return false;
  const before = navigationRef.getCurrentRoute()?.key;
  for (const { state } of around.slice().reverse()) {
    const trail = state.routeNames.includes(name) ? [name] : findTrail(name, state.routeNames);
    if (!trail) continue;
    navigateAlong(state, trail, params);
    const front = navigationRef.getCurrentRoute();
    // Its new parameters reach it with the next drawing.
    if (front && front.key === before && front.name === name) setTimeout(() => tellFocus(front.key));
    return true;
  }
  return false;
}

/**
 * Closes all screens of a session that has ended: their forms hold names, addresses and numbers. The sign-in takes
 * their place, or the second brand's home, which begins anew for a guest.
 */
export function closeSession(): void {
  const state = path()[0]?.state;
  const session = state?.routes.find(({ name }) => name === 'DisplayContent');
  if (!state || !session) return;
  const splash = state.routes.filter(({ name }) => name === 'Splash');
  const routes = [...splash, { name: isLumo() ? session.name : 'Login', key: `after ${session.key}` }];
  navigationRef.dispatch(CommonActions.reset({ ...state, routes, index: routes.length - 1 }));
}

/** Walks down the navigators on the trail; those that are not mounted yet get the rest of it as parameters. */
function navigateAlong(state: NavigationState, trail: string[], params?: object): void {
  const [name = '', ...rest] = trail;
  const mounted = state.routes.find((route) => route.name === name)?.state as NavigationState | undefined;
  const act = (target: object | undefined) =>
    navigationRef.dispatch({ ...CommonActions.navigate(name, target, { merge: true, pop: true }), target: state.key });
  if (!rest.length) return act(params);
  // Whoever may see the home screen finds it under what opens first; the sign-in screen lies under nothing.
  if (!mounted?.key) return act(nested(rest, name === 'Login' || (!Global.TOKEN && !isLumo()), params));
  act(undefined);
  navigateAlong(mounted, rest, params);
}

function nested([screen = '', ...rest]: string[], initial: boolean, params?: object): object {
  return { screen, initial, params: rest.length ? nested(rest, initial, params) : params };
}

/** The navigator that holds a screen. */
function holderOf(routeKey: string): State | undefined {
  const holderIn = (state: State | undefined): State | undefined =>
    state?.routes.some(({ key }) => key === routeKey)
      ? state
      : state?.routes.map((route) => holderIn(route.state)).find((holder) => holder !== undefined);
  return navigationRef.isReady() ? holderIn(navigationRef.getRootState()) : undefined;
}

/** What lies below a screen in its stack, from the first one up. */
export function routesBelow(routeKey: string): { key?: string; name: string }[] {
  const routes = holderOf(routeKey)?.routes ?? [];
  return routes.slice(
    0,
    routes.findIndex(({ key }) => key === routeKey),
  );
}

/**
 * Closes one screen, wherever it lies: those above it stay. The first of a stack can't be taken out of it: from there
 * the way leads back to the stack before.
 */
export function closeScreen(routeKey: string): void {
  const holder = holderOf(routeKey);
  if (!holder?.key) return;
  if (holder.routes[0]?.key !== routeKey) navigationRef.dispatch({ ...StackActions.pop(), source: routeKey, target: holder.key });
  else if (navigationRef.getCurrentRoute()?.key === routeKey && navigationRef.canGoBack()) navigationRef.goBack();
}

/** Brings an open screen to the front, and those above it stay open, as a call that goes on. */
export function bringForward(name: RouteName): boolean {
  const holder = path().find(({ state }) => state.routes.some((route) => route.name === name))?.state;
  const route = holder?.routes.find((each) => each.name === name);
  if (!holder || !route) return false;
  const routes = [...holder.routes.filter((each) => each !== route), route];
  navigationRef.dispatch({ ...CommonActions.reset({ ...holder, routes, index: routes.length - 1 }), target: holder.key });
  return true;
}

/** The name of the screen in front. */
export const routeInFront = (): string | undefined =>
  navigationRef.isReady() ? navigationRef.getCurrentRoute()?.name : undefined;

export const emergencyInFront = (): boolean => emergencies.some((name) => name === routeInFront());

/** Whether a screen of that name is open anywhere. */
export function isOpen(name: string): boolean {
  const search = (state: State | undefined): boolean =>
    !!state?.routes.some((route) => route.name === name || search(route.state));
  return navigationRef.isReady() && search(navigationRef.getRootState());
}

export const openSideMenu = (): void => navigationRef.dispatch(DrawerActions.openDrawer());
export const closeSideMenu = (): void => navigationRef.dispatch(DrawerActions.closeDrawer());
