import { send } from './http';

/** Downloads a file without keeping it and tells the seconds that took; after the limit it stops and tells the limit. */
export async function timeDownload(address: string, limit: number): Promise<number> {
  // Phones often set their clock when the connection comes back.
  const start = performance.now();
  const end = new AbortController();
  const timer = setTimeout(() => end.abort(), limit);
  try {
    // The query keeps every cache on the way out of the measurement.
    const reply = await send(`${address}${address.includes('?') ? '&' : '?'}at=${Date.now()}`, {
      signal: end.signal,
      cache: 'no-store',
    });
    if (!reply.ok) throw new Error(`The file was not there (${reply.status})`);
    await reply.arrayBuffer();
  } catch (error) {
    if (!end.signal.aborted) throw error;
    return limit / 1000;
  } finally {
    clearTimeout(timer);
  }
  // What is too quick to be timed counts as a millisecond.
  return Math.max(performance.now() - start, 1) / 1000;
}
