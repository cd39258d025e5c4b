import { launch } from './launch.web';

/** Web pages open in a tab of their own, so that the app stays; the browser hands the rest to the dialler and others. */
export async function openAddress(address: string): Promise<void> {
  if (/^https?:/i.test(address)) window.open(address, '_blank', 'noopener');
  else window.location.href = address;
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
