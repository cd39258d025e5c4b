/** The browser's own word, unless a test has cut the line. The cut outlives a reload of the page. */
const key = 'connection cut';
const listeners = new Set<(online: boolean) => void>();

export const connectionIsCut = (): boolean => sessionStorage.getItem(key) !== null;

const isOnline = (): boolean => navigator.onLine && !connectionIsCut();

const tell = () => listeners.forEach((listener) => listener(isOnline()));

export function cutConnection(cut: boolean): void {
  if (cut) sessionStorage.setItem(key, 'yes');
  else sessionStorage.removeItem(key);
  tell();
}

window.addEventListener('online', tell);
window.addEventListener('offline', tell);

export async function readReachability(): Promise<boolean> {
  return isOnline();
}

export function onReachability(listener: (online: boolean) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
