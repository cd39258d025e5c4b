import { AppState, BackHandler, Platform } from 'react-native';

export const appState = (): string => AppState.currentState;

export function onAppState(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

/** Ends the app where the system allows it: iOS and browsers keep it open. */
export function endApp(): void {
  if (Platform.OS === 'android') BackHandler.exitApp();
}
