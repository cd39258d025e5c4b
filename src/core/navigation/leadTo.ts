import { dialogsHere } from '../dialogs';
import { Global } from '../Global';
import { sessionMark } from '../session/sessionMark';
import { emergencies, isOpen, navigationRef, openNamed, openRoute, openScreens, type State } from './openRoute';
import type { RouteName, RouteParams } from './routeTable';

/** The routes that lie over a screen of that name where it is open, from the front down. */
function routesOver(name: string, state: State | undefined): { key?: string; name: string }[] {
  const holds = (route: { name: string; state?: State }): boolean => route.name === name || !!route.state?.routes.some(holds);
  const place = state?.routes.findLastIndex(holds) ?? -1;
  const holder: { state?: State } | undefined = state?.routes[place];
  if (!state || !holder) return [];
  const over = state.type === 'stack' ? state.routes.slice(place + 1).reverse() : [];
  return [...over, ...routesOver(name, holder.state)];
}

/** Asks the forms that close when a screen of that name opens. They come to the front for their questions. */
async function mayOpen(name: RouteName): Promise<boolean> {
  const asked = new Set<string>();
  for (const route of routesOver(name, navigationRef.getRootState())) {
    const form = openScreens.get(route.key ?? '');
    if (!form?.mayLeave || asked.has(form.partOf ?? '')) continue;
    if (form.partOf) asked.add(form.partOf);
    if (!form.isInFront()) openNamed(route.name);
    // What is on its way can't be called off any more, and may close the form by itself.
    const sent = form.sending?.();
    const session = sessionMark();
    if (sent) return sent.then(() => session === sessionMark() && mayOpen(name));
    if (!(await form.mayBeLeft?.())) return false;
  }
  return true;
}

/** Done when nobody talks to the guards or calls for help. */
const afterEmergency = (): Promise<void> =>
  new Promise((resolve) => {
    const look = () => {
      if (emergencies.some(isOpen)) return;
      release();
      resolve();
    };
    const release = navigationRef.addListener('state', look);
    look();
  });

/**
 * Opens a screen for a tapped message, a link or whatever else leads there from outside; with `from` over that one, where
 * its way back leads. A call and a call for help go on before that, and users of forms that would close are asked whether
 * they want to leave them: false when they stay. Whoever has to change their password first is led nowhere else.
 */
export async function leadTo<Name extends RouteName>(name: Name, params?: RouteParams<Name>, from?: RouteName): Promise<boolean> {
  if (Global.FTL === 'YES') {
    dialogsHere().alertDialog('First Time Login', 'Please change your password to continue.');
    return true;
  }
  const session = sessionMark();
  await afterEmergency();
  if (!(await mayOpen(from ?? name))) return false;
  // The phone may have rung meanwhile.
  await afterEmergency();
  if (session !== sessionMark()) return true;
  if (from) {
    openRoute(from);
    // It never comes to the front, and what opens over it asks where back leads.
    Global.CURRENT_PAGE = 'HOME';
  }
  openRoute(name, params);
  return true;
}
