/** The name at the end of a path or an address. */
export const fileName = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

let last = 0;

/** A name that no photo had before: digits alone, in the order in which the photos were kept. */
export function newPhotoName(ending: string): string {
  last = Math.max(last + 1, Date.now());
  return `${last}${Math.floor(Math.random() * 1000)}.${ending}`;
}

/** The addresses of photos with such a name that a record holds, as JSON. Long texts in it take no time. */
export const photoAddressesIn = (json: string): string[] => [
  ...new Set(Array.from(json.matchAll(/"([^"]*\/\d{14,16}\.\w+)"/g), ([, address = '']) => address)),
];

/** How long ago a photo got its name, in milliseconds. */
export const photoAge = (name: string): number => Date.now() - Number(name.slice(0, 13));

/** A local file as the address that pictures and requests take, whether or not the path came with its scheme. */
export const toUri = (path: string): string => (path.startsWith('/') ? `file://${path}` : path);

/** The bare path of a local file. A browser's addresses stay what they are. */
export const toPath = (uri: string): string => uri.replace(/^file:\/\//, '');

/**
 * An address as every system takes it: those of the server may hold blanks, have some around them, or begin with "Https", as
 * phones write it. What is encoded already stays as it is.
 */
export const encodeAddress = (address: string): string =>
  encodeURI(address.trim())
    .replace(/%25([\da-f]{2})/gi, '%$1')
    .replace(/^https?:/i, (scheme) => scheme.toLowerCase());

/** A title of the server as the name of a file, which leads nowhere else and has no sign that a system refuses. */
export function safeFileName(title: string): string {
  const name = title
    .split(/[/\\]/)
    .filter((part) => !/^\.*$/.test(part.trim()))
    .join('-')
    // oxlint-disable-next-line no-control-regex
    .replace(/[\u0000-\u001f\u007f-\u009f:*?"<>|#%[\]]/g, '')
    .trim();
  // An ending alone would make a hidden file.
  return name || 'file';
}
