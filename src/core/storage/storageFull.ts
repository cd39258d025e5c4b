/** How SQLite, the file systems of the phones and browsers say that there is no room left. */
const signs = /is full|quota|no space|not enough space|out of space|write blobs/i;

/** What the user is told when something could not be kept: a full storage is named, as nobody else can mend it. */
export function whyNotKept(error: unknown, otherwise: string): string {
  const text = error instanceof Error ? `${error.name} ${error.message}` : String(error);
  return signs.test(text) ? 'The storage of this phone is full. Please free some space and try again.' : otherwise;
}
