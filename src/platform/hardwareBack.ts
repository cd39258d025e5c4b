import { BackHandler } from 'react-native';

/**
 * Listens for the phone's back button. The newest listener is asked first; one that answers true
 * ends the matter. Returns what removes the listener.
 */
export function onHardwareBack(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}
