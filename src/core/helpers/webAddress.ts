import { openAddress } from '@/platform/links';
import { isServiceCode } from './phoneNumbers';
import { trimText } from './text';

/** Whether an address leads to a web page or file, and not into another app or onto the phone itself. */
export const isWebAddress = (address?: string): address is string => /^https?:\/\/[^/\s]/i.test(trimText(address));

/** Opens an address that the server gave in the browser; anything but a web address is ignored. */
export function openWebAddress(address?: string): void {
  if (isWebAddress(address)) openIfServed(address.trim());
}

/** Opens an address of any kind. What no app on the phone serves changes nothing. */
export function openIfServed(address: string): void {
  if (isServiceCode(address)) return;
  openAddress(address).catch((error: unknown) => console.warn('The address did not open', error));
}
