/** Opens and closes each file of expo-sqlite's folder until that succeeds; browsers allow it in workers only. */
const attempts = `(async () => {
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

/**
 * A page that was reloaded in the middle of a write still holds the database files for a moment. Opening
 * them too early would fail for as long as the new page is open, so it waits until they are free.
 */
async function waitForFiles(): Promise<void> {
  const address = URL.createObjectURL(new Blob([attempts], { type: 'text/javascript' }));
  const worker = new Worker(address);
  const failure = await new Promise<string>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<string>) => resolve(data);
    worker.onerror = ({ message }) => resolve(message);
  });
  worker.terminate();
  URL.revokeObjectURL(address);
  if (failure) throw new Error(failure);
}

let free: Promise<void> | undefined;

/** Waits once; after a failure the next use tries again. */
export function databaseFilesFree(): Promise<void> {
  free ??= waitForFiles().catch((error: unknown) => {
    free = undefined;
    throw error;
  });
  return free;
}
