import { fileName, newPhotoName } from './fileNames';

/** The browser keeps the photos in its database, for good. Their addresses change with each visit, their names stay. */

const folder = 'photos';

let opened: Promise<IDBDatabase> | undefined;

const settled = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.addEventListener('success', () => resolve(request.result));
    request.addEventListener('error', () => reject(request.error as Error));
  });

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('files', 1);
  request.addEventListener('upgradeneeded', () => request.result.createObjectStore(folder));
  // Without this word the browser may drop the files when the disk is full.
  void navigator.storage?.persist?.();
  return settled(request);
}

async function photos(mode: IDBTransactionMode): Promise<IDBObjectStore> {
  return (await (opened ??= open())).transaction(folder, mode).objectStore(folder);
}

/** The photos that were shown, by their names, so that one isn't taken into memory twice. */
const shown = new Map<string, { address: string; content: Blob }>();

/** What lies at the address of a photo. Requests take it from here: fetching the address would copy it. */
export function photoAt(address: string): Blob | undefined {
  const photo = shown.get(fileName(address));
  return photo?.address === address ? photo.content : undefined;
}

export async function keepPhoto(uri: string): Promise<string> {
  const kept = await findPhoto(uri);
  if (kept) return kept;
  const content = await (await fetch(uri)).blob();
  const name = newPhotoName(content.type === 'image/png' ? 'png' : 'jpg');
  const store = await photos('readwrite');
  store.put(content, name);
  // The request succeeds before there is room for the file.
  await new Promise((resolve, reject) => {
    store.transaction.addEventListener('complete', resolve);
    store.transaction.addEventListener('abort', () => reject(store.transaction.error as Error));
  });
  return addressOf(name, content);
}

/** An address for pictures and requests. It holds until the page is left; only the name at its end stays the same. */
export async function findPhoto(pathOrName: string): Promise<string | undefined> {
  const name = fileName(pathOrName);
  const known = shown.get(name);
  if (known) return known.address;
  const content = (await settled((await photos('readonly')).get(name))) as Blob | undefined;
  return content && addressOf(name, content);
}

/** What the file dialog handed over. */
export const removePicked = (uri: string): void => URL.revokeObjectURL(uri);

export async function photoNames(): Promise<string[]> {
  return (await settled((await photos('readonly')).getAllKeys())) as string[];
}

export async function removePhoto(pathOrName: string): Promise<void> {
  const name = fileName(pathOrName);
  await settled((await photos('readwrite')).delete(name));
  URL.revokeObjectURL(shown.get(name)?.address.split('#')[0] ?? '');
  shown.delete(name);
}

function addressOf(name: string, content: Blob): string {
  const address = `${URL.createObjectURL(content)}#/${name}`;
  shown.set(name, { address, content });
  return address;
}
