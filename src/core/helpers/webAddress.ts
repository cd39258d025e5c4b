import { openAddress } from '@/platform/links';
import { isServiceCode } from './phoneNumbers';
import { trimText } from './text';

/** Whether an address leads to a web page or file, and not into another app or onto the phone itself. */
export const isWebAddress = (address?: string): address is string => /^https?:\/\/[^/\s]/i.test(trimText(address));

/** Opens an address that the server gave in the browser; anything but a web address is ignored. */
export function openWebAddress(address?: string): void {
  if (isWebAddress(address)) openIfServed(address.trim());
}

/** Opens an address of any kind. What no app on the phone serves changes nothing, unless something else is named for that. */
export function openIfServed(address: string, otherwise?: () => void): void {
  if (isServiceCode(address)) return;
  openAddress(address).catch((error: unknown) => {
    console.warn('The address did not open', error);
    otherwise?.();
  });
}

/**
 * The link of a page, as the phone opens it. Pages for Android, those of payments above all, write one into another app as
 * `intent://pay?id=7#Intent;scheme=bank;package=com.bank;end`, which means `bank://pay?id=7`. They may name a page for
 * phones without that app; else its store has it.
 */
export function readLink(link: string): { address: string; otherwise?: string } {
  const [, rest, details = ''] = /^intent:(.*)#Intent(;.*)$/i.exec(link) ?? [];
  if (rest === undefined) return { address: link };
  const named = (name: string) => decoded(details.split(`;${name}=`)[1]?.split(';')[0]);
  const [page, app] = [named('S.browser_fallback_url'), named('package')];
  const otherwise = isWebAddress(page) ? page : app && `market://details?id=${app}`;
  const scheme = named('scheme');
  return { address: scheme && `${scheme}:${rest}`, otherwise };
}

/** Without its escapes, where they can be read. */
export function decoded(text = ''): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
