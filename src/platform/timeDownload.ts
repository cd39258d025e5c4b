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
    // Piece by piece. A buffer of it all would stay in the phone's memory for minutes, with those of the next measurements,
    // until Android ends the app; and when the line breaks, Android gives out what has come as if it were all.
    const reader = reply.body?.getReader();
    // Where the line broke before the first piece was asked for, an iPhone says nothing more: all later measurements would wait.
    end.signal.addEventListener('abort', () => void reader?.cancel().catch(() => undefined));
    while (reader && !(await reader.read()).done) continue;
  } catch (error) {
    if (!end.signal.aborted) throw error;
  } finally {
    clearTimeout(timer);
  }
  // What is too quick to be timed counts as a millisecond.
  return (end.signal.aborted ? limit : Math.max(performance.now() - start, 1)) / 1000;
}
