import { send } from './http.web';

/** The browser's own store for what it fetched. */
const store = () => caches.open('pictures');

/** Addresses of the pictures that were shown, so that one isn't taken into memory twice. */
const addresses = new Map<string, string>();

export async function cachePicture(url: string): Promise<void> {
  const reply = await send(url, { cache: 'no-store' });
  if (!reply.ok) throw new Error(`The picture was not there (${reply.status})`);
  await (await store()).put(url, reply);
  forgetAddress(url);
}

export async function cachedPicture(url: string): Promise<string | undefined> {
  const known = addresses.get(url);
  if (known) return known;
  const kept = await (await store()).match(url);
  if (!kept) return undefined;
  const address = URL.createObjectURL(await kept.blob());
  addresses.set(url, address);
  return address;
}

export async function forgetPicture(url: string): Promise<void> {
  await (await store()).delete(url);
  forgetAddress(url);
}

export async function forgetAllPictures(): Promise<void> {
  await caches.delete('pictures');
  [...addresses.keys()].forEach(forgetAddress);
}

function forgetAddress(url: string): void {
  URL.revokeObjectURL(addresses.get(url) ?? '');
  addresses.delete(url);
}
