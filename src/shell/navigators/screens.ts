import { Global } from '@/core/Global';
import { openRoute, setTrails } from '@/core/navigation/openRoute';

/** The navigators with all screens but the splash. */
export let screens: typeof import('./behindSplash');

let loading: Promise<void> | undefined;

/**
 * A browser draws the splash before it has the other screens: they are a file of their own, which comes meanwhile.
 * Phones have them at once.
 */
export const loadScreens = (): Promise<void> => (loading ??= load());

async function load(): Promise<void> {
  try {
    screens = await import('./behindSplash');
    setTrails(screens.holdersOf);
    // A server may have told of its maintenance before there was a page for it.
    if (Global.MAINTENANCE_MODE) openRoute('MaintenanceScreen');
  } catch (error) {
    // The line was bad: the splash waits for a better one.
    console.warn('The screens could not be loaded', error);
    await new Promise((resolve) => setTimeout(resolve, 2000));
    return load();
  }
}
