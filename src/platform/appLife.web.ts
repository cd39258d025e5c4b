let state = document.visibilityState === 'hidden' ? 'background' : 'active';
const listeners = new Set<(state: string) => void>();

/** The page's tab goes to the back or to the front; a test does the same by hand. */
export function changeAppState(next: string): void {
  state = next;
  listeners.forEach((listener) => listener(next));
}

document.addEventListener('visibilitychange', () =>
  changeAppState(document.visibilityState === 'hidden' ? 'background' : 'active'),
);

export const appState = (): string => state;

export function onAppState(listener: (state: string) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** A page can't close itself: the app stays as it is. */
export function endApp(): void {}
