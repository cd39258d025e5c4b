/** What a reply holds, if anything: the server sends an empty list in place of nothing. */
export const given = <T extends object>(data: T | never[] | undefined): T | undefined =>
  data && !(Array.isArray(data) && !data.length) ? (data as T) : undefined;
