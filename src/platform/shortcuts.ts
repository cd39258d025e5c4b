import { addListener, initial, setItems, type Action } from 'expo-quick-actions';

/** What a long press on the app's icon offers. */
export type Shortcut = Action;

export function setShortcuts(shortcuts: Shortcut[]): void {
  setItems(shortcuts).catch((error: unknown) => console.warn('The shortcuts were not set', error));
}

/** The shortcut that started the app. */
export const initialShortcut = (): Shortcut | undefined => initial;

export function onShortcut(listener: (shortcut: Shortcut) => void): () => void {
  const subscription = addListener(listener);
  return () => subscription.remove();
}
