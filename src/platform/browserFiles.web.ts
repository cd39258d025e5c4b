import { fileName } from './fileNames';

/** Files that the browser keeps for good: its database holds their contents by folder and name. */

type Folder = 'photos' | 'pictures';

let opened: Promise<IDBDatabase> | undefined;

const settled = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.addEventListener('success', () => resolve(request.result));
    request.addEventListener('error', () => reject(request.error as Error));
  });

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('files', 1);
  request.addEventListener('upgradeneeded', () => {
    for (const folder of ['photos', 'pictures'] satisfies Folder[]) request.result.createObjectStore(folder);
  });
  // Without this word the browser may drop the files when the disk is full.
  void navigator.storage?.persist?.();
  return settled(request);
}

async function folderOf(folder: Folder, mode: IDBTransactionMode): Promise<IDBObjectStore> {
  return (await (opened ??= open())).transaction(folder, mode).objectStore(folder);
}

/** Addresses of the files that were shown, so that one isn't taken into memory twice. */
const addresses = new Map<string, string>();
const key = (folder: Folder, name: string) => `${folder}/${name}`;

export async function writeFile(folder: Folder, name: string, content: Blob): Promise<void> {
  const store = await folderOf(folder, 'readwrite');
  store.put(content, name);
  // The request succeeds before there is room for the file.
  await new Promise((resolve, reject) => {
    store.transaction.addEventListener('complete', resolve);
    store.transaction.addEventListener('abort', () => reject(store.transaction.error as Error));
  });
  forgetAddress(folder, name);
}

/** An address for pictures and requests. It holds until the page is left; only the name at its end stays the same. */
export async function readFile(folder: Folder, name: string): Promise<string | undefined> {
  const known = addresses.get(key(folder, name));
  if (known) return known;
  const content = (await settled((await folderOf(folder, 'readonly')).get(name))) as Blob | undefined;
  return content && addressOf(folder, name, content);
}

export async function fileNames(folder: Folder): Promise<string[]> {
  return (await settled((await folderOf(folder, 'readonly')).getAllKeys())) as string[];
}

export async function deleteFile(folder: Folder, name: string): Promise<void> {
  await settled((await folderOf(folder, 'readwrite')).delete(name));
  forgetAddress(folder, name);
}

function addressOf(folder: Folder, name: string, content: Blob): string {
  const address = `${URL.createObjectURL(content)}#/${fileName(name)}`;
  addresses.set(key(folder, name), address);
  return address;
}

function forgetAddress(folder: Folder, name: string): void {
  const address = addresses.get(key(folder, name));
  if (address) URL.revokeObjectURL(address.split('#')[0] ?? '');
  addresses.delete(key(folder, name));
}
