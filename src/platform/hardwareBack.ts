import { BackHandler } from 'react-native';

/**
 * Listens for the phone's back button. The newest listener is asked first; one that answers true
 * ends the matter. Returns what removes the listener. In a browser, Escape does the same for what
 * `escapes`: what lies on top of a screen.
 */
export function onHardwareBack(listener: () => boolean, _escapes?: boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}
