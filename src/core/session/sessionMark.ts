/**
 * Counts the sessions of this run. A request notes the count when it goes out; when its reply finds
 * another count, its session has ended and the reply must change nothing.
 */
let sessions = 0;

export const sessionMark = (): number => sessions;

/** Something that lives as long as the process, but belongs to a session: with the next one it begins anew. */
export function ofSession<T>(begin: () => T): () => T {
  let of = -1;
  let held: T;
  return () => {
    if (of !== sessions) held = begin();
    of = sessions;
    return held;
  };
}

export function nextSession(): void {
  sessions += 1;
}
