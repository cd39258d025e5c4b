import { AppState, BackHandler, Platform } from 'react-native';

export const appState = (): string => AppState.currentState;

export function onAppState(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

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

/** Ends the app where the system allows it: iOS and browsers keep it open. */
export function endApp(): void {
  if (Platform.OS === 'android') BackHandler.exitApp();
}
