import * as Linking from 'expo-linking';

/** Opens an address in the app that serves it: the browser, a store, the dialler. Fails when none does. */
export async function openAddress(address: string): Promise<void> {
  await Linking.openURL(address);
}

/** The link that started the app. */
export const initialLink = (): Promise<string | null> => Linking.getInitialURL();

export function onLink(listener: (link: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}
