/**
 * What servers send and what the phone has kept of it passes here before anything else sees it. Servers write `null`
 * wherever they have nothing. Behind this border a member that is `null` is missing, and lists hold only what is
 * there: so every member of a record is optional, and none is ever `null`.
 */

/** Members whose `null` says something: a later period that was never agreed isn't one that nobody knows of. */
const telling = new Set(['dlp_extend_date', 'dlp_post_end_date', 'owner_add_issue_dlp', 'owner_add_issue_post_dlp']);

/** Takes the `null`s out of a value in place, at any depth. It is quick: lists have thousands of records. */
export function withoutNulls<T>(value: T): T {
  if (Array.isArray(value)) return tidyList(value) as T;
  if (typeof value !== 'object' || !value) return value;
  const record = value as Record<string, unknown>;
  for (const name in record) {
    const member = record[name];
    if (member === null) {
      if (!telling.has(name)) delete record[name];
    } else if (typeof member === 'object') record[name] = withoutNulls(member);
  }
  return value;
}

function tidyList(list: unknown[]): unknown[] {
  const members = list.includes(null) ? list.filter((member) => member !== null) : list;
  for (const [place, member] of members.entries()) if (typeof member === 'object') members[place] = withoutNulls(member);
  return members;
}

/**
 * A list of a reply: an empty one where the server sent none, and nothing where something else stands in its place.
 * Then nobody knows, which is not the same: bills that can't be read aren't "no bills".
 */
export const knownList = <T>(value: T[] | string | undefined): T[] | undefined =>
  Array.isArray(value) ? value : value === undefined || value === '' ? [] : undefined;

/** What a reply holds, if anything: servers send an empty list in place of nothing. */
export const given = <T extends object>(data: T | never[] | undefined): T | undefined =>
  data && !(Array.isArray(data) && !data.length) ? (data as T) : undefined;
