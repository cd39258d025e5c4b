import { appState, onAppState } from './appLife';

/** Settles when the app is in front, at once if it is. */
export async function inFront(): Promise<void> {
  if (appState() === 'active') return;
  await new Promise<void>((resolve) => {
    const release = onAppState((state) => {
      if (state !== 'active') return;
      release();
      resolve();
    });
  });
}
