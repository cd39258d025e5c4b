import type { HomeScreen } from './HomeScreen';

/** Selects the unit that a tapped push message names. */
export function checkNotification(_screen: HomeScreen): void {}
