import { toLowerCase } from './text';

/** What was typed into a search field, as a test of a record's texts: any of them may hold it, in capitals or not. */
export function searchFor(typed: string): (...texts: (string | null | undefined)[]) => boolean {
  const sought = typed.toLowerCase();
  return (...texts) => !sought || texts.some((text) => toLowerCase(text).includes(sought));
}
