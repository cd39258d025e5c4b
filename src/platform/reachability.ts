import * as Network from 'expo-network';
import { onAppState } from './appLife';

/** What the phone knows of its connection; reachability that isn't known yet counts as given. */
const isOnline = (state: Network.NetworkState): boolean => state.isConnected === true && state.isInternetReachable !== false;

const listeners = new Set<(online: boolean) => void>();
let follows = false;
/** What the listeners were told last. */
let told: boolean | undefined;
/** What anybody was told last. */
let known: boolean | undefined;

function tell(state: Network.NetworkState): void {
  const online = isOnline(state);
  // Android says the same again at each change of the signal.
  if (online === told) return;
  told = known = online;
  listeners.forEach((listener) => listener(online));
}

export async function readReachability(): Promise<boolean> {
  const online = (known = isOnline(await Network.getNetworkStateAsync()));
  // Whoever asked goes by another answer than the listeners: what the phone says next counts for all.
  if (online !== told) told = undefined;
  return online;
}

/** Phones keep the connection from an app in the background, and don't say so when it has it again. */
async function lookAnew(): Promise<void> {
  const state = await Network.getNetworkStateAsync();
  if (isOnline(state) !== known) tell(state);
}

/** Tells when the connection is lost and when it is back. */
export function onReachability(listener: (online: boolean) => void): () => void {
  if (!follows) {
    Network.addNetworkStateListener(tell);
    onAppState((state) => state === 'active' && void lookAnew());
  }
  follows = true;
  listeners.add(listener);
  return () => listeners.delete(listener);
}
