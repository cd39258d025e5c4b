/**
 * Counts the sessions of this run. A request notes the count when it goes out; when its reply finds
 * another count, its session has ended and the reply must change nothing.
 */
let sessions = 0;

export const sessionMark = (): number => sessions;

export function nextSession(): void {
  sessions += 1;
}
