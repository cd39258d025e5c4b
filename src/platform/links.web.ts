import { openURL } from 'expo-linking';
import { launch } from './launch.web';

export async function openAddress(address: string): Promise<void> {
  await openURL(address);
}

/** The page's own address is no deep link. */
export const initialLink = async (): Promise<string | null> => launch.link ?? null;

const listeners = new Set<(link: string) => void>();

export function onLink(listener: (link: string) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** A deep link reaches the running app. */
export const followLink = (link: string): void => listeners.forEach((listener) => listener(link));

/** A page can't open the browser's settings. */
export async function openSystemSettings(): Promise<void> {}
