import { onFirstUse } from '@/core/onFirstUse';
import { DatabaseInUse } from './database';

/**
 * A tab that opens the databases while something else has their files fails, and can't try again until
 * it is loaded anew. So it first makes sure that it will succeed: it takes a lock that keeps other tabs
 * away until it is closed, and waits until the files are free, which a page that was reloaded in the
 * middle of a write may still hold for a moment.
 */
let patience = 3000;

export const takeDatabases = onFirstUse(async () => {
  const signal = AbortSignal.timeout(patience);
  // Whoever was refused once is told at once from then on.
  patience = 50;
  let release: () => void = () => undefined;
  await new Promise<void>((resolve, reject) => {
    const hold = () => {
      resolve();
      return new Promise<void>((end) => (release = end));
    };
    navigator.locks
      .request('databases', { signal }, hold)
      .catch(() => reject(new DatabaseInUse('Another tab has the databases')));
  });
  await filesAreFree().catch((error: unknown) => {
    release();
    throw error;
  });
});

/** Opens and closes each file of expo-sqlite's folder until that succeeds; browsers allow it in workers only. */
const probe = `(async () => {
  const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('expo-sqlite', { create: true });
  for (let attempt = 0; ; attempt++) {
    try {
      for await (const file of folder.values()) (await file.createSyncAccessHandle()).close();
      return postMessage('');
    } catch (error) {
      if (attempt > 100) return postMessage(String(error));
      await new Promise((resolve) => setTimeout(resolve, 30));
    }
  }
})().catch((error) => postMessage(String(error)))`;

async function filesAreFree(): Promise<void> {
  const address = URL.createObjectURL(new Blob([probe], { type: 'text/javascript' }));
  const worker = new Worker(address);
  const failure = await new Promise<string>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<string>) => resolve(data);
    worker.onerror = ({ message }) => resolve(message);
  });
  worker.terminate();
  URL.revokeObjectURL(address);
  if (failure) throw new Error(failure);
}
