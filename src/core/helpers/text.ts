/** Small helpers for texts of the server: one may be missing, and where it is all digits it may come as a number. */

type Text = string | number | null | undefined;

export const asText = (value: unknown): string => (value == null ? '' : String(value as string));

/** Keyboards of some languages type digits of their own: what they mean, as 0 to 9. */
export const plainDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06F0-\u06F9\uFF10-\uFF19]/g, (digit) => String(digit.charCodeAt(0) & 15));

export const trimText = (value: Text): string => asText(value).trim();
export const toLowerCase = (text: Text): string => asText(text).toLowerCase();
export const toUpperCase = (text: Text): string => asText(text).toUpperCase();

export function capitalizeFirstLetter(text: Text): string {
  const all = asText(text);
  return all.charAt(0).toUpperCase() + all.slice(1);
}
export const firstletterUppercase = capitalizeFirstLetter;

/** "ImEmPTy" is what some forms of the server write for nothing. */
export const isMissing = (name: string | undefined): boolean => !name || name === 'ImEmPTy';

/** The value for display: a dash where there is none. */
export function getText(value: Text): string {
  const text = asText(value);
  return text === '' || text === ' ' ? '-' : text;
}

export const findAndReplace = (text: Text, search: string, replacement: string): string =>
  search ? asText(text).split(search).join(replacement) : asText(text);

export function isValidEmail(value: Text): boolean {
  const text = trimText(value);
  return text.length > 1 && text.includes('@') && text.includes('.');
}

export const sameEmail = (one: Text, other: Text): boolean =>
  !!trimText(one) && toLowerCase(trimText(one)) === toLowerCase(trimText(other));

/** Whether a text holds a letter. */
export const checkLetter = (text: string | undefined): boolean => /[a-z]/.test(text?.toLowerCase() ?? '');

/** Servers and keyboards write blanks and line ends in their own ways. */
export const words = (text: Text): string => asText(text).replace(/\s+/g, ' ').trim();

/** Whether two entries say the same, as a person would compare them. */
export const sameWords = (a: unknown, b: unknown): boolean => {
  const plain = (_name: string, value: unknown) => (typeof value === 'string' ? words(value) : value);
  return JSON.stringify(a, plain) === JSON.stringify(b, plain);
};
