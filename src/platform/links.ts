import * as Linking from 'expo-linking';
import { Platform } from 'react-native';

/** Opens an address in the app that serves it: the browser, a store, the dialler. Fails when none does. */
export async function openAddress(address: string): Promise<void> {
  await Linking.openURL(address);
}

/**
 * The link that started the app. On iOS a push may have started it just before, and React Native then knows of none:
 * there it is the last one that came.
 */
export const initialLink = async (): Promise<string | null> =>
  Platform.OS === 'ios' ? Linking.getLinkingURL() : Linking.getInitialURL();

export function onLink(listener: (link: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}
