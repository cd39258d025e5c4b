import { readSettings } from './buildSettings.web';
import { version } from '../../package.json';

/** The browser plays an Android phone; the brand comes from the settings. */
export const applicationName = (): string => (readSettings() as { displayName?: string }).displayName ?? 'tenvara';

export const installedVersion = (): string => version;

export const systemCode = (): 'AND' | 'IOS' => 'AND';

export async function uniqueId(): Promise<string> {
  const key = 'device id';
  // Pages without a secure address have no crypto.randomUUID.
  const id =
    localStorage.getItem(key) ?? Array.from(crypto.getRandomValues(new Uint32Array(4)), (part) => part.toString(16)).join('-');
  localStorage.setItem(key, id);
  return id;
}

export const model = (): string => 'Browser';

export const systemVersion = (): string => '35';

export const isTablet = (): boolean => Math.min(window.innerWidth, window.innerHeight) >= 600;

export const statusBarHeight = (): number => 0;
