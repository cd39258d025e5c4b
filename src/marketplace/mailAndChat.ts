import { asText } from '@/core/helpers/text';
import { openIfServed } from '@/core/helpers/webAddress';

/** The ways to somebody who sells or offers something, each in the app that serves it. */

export const writeMail = (address?: string): void => openIfServed(`mailto:${address ?? ''}`);

/** A number as chats take it: with the code of its country, which is Malaysia where none is written. */
export function formatPhoneNumber(number?: string): string {
  const digits = asText(number).replace(/\D/g, '');
  if (digits.startsWith('60')) return `+${digits}`;
  return digits.startsWith('0') ? `+60${digits.slice(1)}` : digits;
}

export const openChat = (number?: string): void => openIfServed(`https://wa.me/${formatPhoneNumber(number)}`);

/** Opens a chat whose whole address the server gave. What leads to none changes nothing. */
export function openChatAddress(address?: string): void {
  if (address && /^(https?|whatsapp):/i.test(address)) openIfServed(address);
}
