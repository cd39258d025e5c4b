import { useSyncExternalStore } from 'react';
import { appState } from '@/platform/appLife';
import { inFront } from '@/platform/inFront';
import { canRecogniseOwner, recogniseOwner } from '@/platform/biometrics';
import { Global } from '../Global';

/**
 * The gate before a stored session: whoever starts the app shows that the phone is theirs. Whether it is shut at all,
 * shell/SplashScreen.tsx decides: when the user asked for that. The app itself runs behind it;
 * shell/navigators/FingerprintCover.tsx asks for the fingerprint and keeps its screens covered until then.
 */
let shut = false;
const watchers = new Set<() => void>();

function setGate(next: boolean): void {
  shut = next;
  watchers.forEach((watcher) => watcher());
}

export const shutGate = (): void => setGate(true);

/** For who was recognised, has signed in or has no session to guard. */
export const openGate = (): void => setGate(false);

function watchGate(watcher: () => void): () => void {
  watchers.add(watcher);
  return () => watchers.delete(watcher);
}

/** Whether the gate is shut, for what is drawn before it and behind it. */
export const useGateShut = (): boolean => useSyncExternalStore(watchGate, () => shut);

/** Whether the phone can recognise its owner. */
export const findBiometry = async (): Promise<boolean> => (Global.BIOMETRY = await canRecogniseOwner().catch(() => false));

let asking: Promise<boolean> | undefined;

/** Asks for the fingerprint, once for all who wait for it. A phone that can't tell its owner lets everybody pass. */
export const checkBiometry = (): Promise<boolean> => (asking ??= ask().finally(() => (asking = undefined)));

async function ask(): Promise<boolean> {
  const allowed = !(await findBiometry()) || (await recogniseOwner().catch(() => false));
  if (allowed) openGate();
  else if (appState() === 'background') {
    // The system took the question away with the app: nobody has answered it.
    await inFront();
    return ask();
  }
  return allowed;
}
