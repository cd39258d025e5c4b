import { requireOptionalNativeModule } from 'expo';
import { addListener, setItems, type Action } from 'expo-quick-actions';

/** What a long press on the app's icon offers. */
export type Shortcut = Action;

export function setShortcuts(shortcuts: Shortcut[]): void {
  setItems(shortcuts).catch((error: unknown) => console.warn('The shortcuts were not set', error));
}

/** Our patch adds it: a message may have started the app's code long before the user opens it. */
const native = requireOptionalNativeModule<{ getInitial: () => Shortcut | null }>('ExpoQuickActions');

/** The shortcut that opened the app. */
export const initialShortcut = (): Shortcut | undefined => native?.getInitial() ?? undefined;

export function onShortcut(listener: (shortcut: Shortcut) => void): () => void {
  const subscription = addListener(listener);
  return () => subscription.remove();
}
