import { asText } from './text';

/** Phone numbers: those of guests who register for something, as the server takes them, and those that may be dialled. */

/** An address such as `tel:*21*…#`, which has all calls of the phone go to somebody else. Nobody's listing may dial one. */
export const isServiceCode = (address: string): boolean => /^tel:.*[*#%]/i.test(address);

/** The second brand takes numbers of Malaysia and Singapore, however they begin; nothing comes of any other. */
export function checkedNumber(text: string): string | undefined {
  const typed = text.trim();
  const number = typed.startsWith('+') ? typed.slice(1) : typed.replace(/^0/, '60');
  return /^(60\d{9,10}|65\d{8})$/.test(number) ? `+${number}` : undefined;
}

/** The default brand takes any number. One without its country is a Malaysian one, which begins with 0. */
export function completedNumber(text: string): string {
  const typed = text.trim();
  if (typed.includes('+')) return typed;
  return (/^6[05]/.test(typed) ? '+' : '+6') + typed;
}

/** Whether two numbers are the same one, however they are written, with the code of their country or without. */
export function samePhone(one: unknown, other: unknown): boolean {
  const [short = '', long = ''] = [one, other]
    .map((number) => asText(number).replace(/\D/g, '').replace(/^0+/, ''))
    .sort((a, b) => a.length - b.length);
  return short.length > 6 && long.endsWith(short);
}
