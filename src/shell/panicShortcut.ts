import { Global } from '@/core/Global';
import { bringForward, emergencyInFront, isOpen, openRoute } from '@/core/navigation/openRoute';
import { setShortcuts, type Shortcut } from '@/platform/shortcuts';

/** The panic button that a long press on the app's icon offers. */

const panicButton: Shortcut = {
  id: 'Button',
  title: 'Panic Button',
  subtitle: 'Ask for help',
  icon: 'time',
  params: { url: 'app://PanicButtonScreen' },
};

/** For a signed-in user, until the session ends. */
export const offerPanicButton = (): void => setShortcuts([panicButton]);

/** A press on the launcher while the app runs. True before the home screen is open: the start-up road takes it along. */
export function pressShortcut(title: string): boolean {
  if (title !== panicButton.title) return false;
  Global.BLN_SHORTCUT = true;
  if (isOpen('HomeScreen')) openPanicButton();
  return Global.BLN_SHORTCUT;
}

/** Only a signed-in user has somebody to call: everybody else gets there from the sign-in. */
export function openPanicButton(): void {
  if (!Global.TOKEN) return;
  Global.BLN_SHORTCUT = false;
  if (!emergencyInFront() || !bringForward('PanicButtonScreen')) openRoute('PanicButtonScreen');
}
