import { setItems, type Action } from 'expo-quick-actions';

/** Sets what a long press on the app's icon offers. */
export function setShortcuts(shortcuts: Action[]): void {
  setItems(shortcuts).catch((error: unknown) => console.warn('The shortcuts were not set', error));
}
