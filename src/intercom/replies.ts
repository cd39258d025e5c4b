import type { Loaded } from '@/kit';

/** What a reply holds, if anything: the server sends an empty list in place of nothing. */
export const given = <T extends object>(data: T | never[] | undefined): T | undefined =>
  data && !(Array.isArray(data) && !data.length) ? (data as T) : undefined;

/** What a list shows after a reply that holds none: the rows that it had. */
export const keptRows = <T>(shown: Loaded<T> | undefined, isAnswered: boolean): Loaded<T> =>
  Array.isArray(shown) ? shown : isAnswered ? [] : 'failed';
