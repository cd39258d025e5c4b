import * as Network from 'expo-network';

/** What the phone knows of its connection; reachability that isn't known yet counts as given. */
const isOnline = (state: Network.NetworkState): boolean => state.isConnected === true && state.isInternetReachable !== false;

const listeners = new Set<(online: boolean) => void>();
let follows = false;
/** What the listeners were told last. */
let told: boolean | undefined;

function tell(state: Network.NetworkState): void {
  const online = isOnline(state);
  // Android says the same again at each change of the signal.
  if (online === told) return;
  told = online;
  listeners.forEach((listener) => listener(online));
}

export async function readReachability(): Promise<boolean> {
  const online = isOnline(await Network.getNetworkStateAsync());
  // Whoever asked goes by another answer than the listeners: what the phone says next counts for all.
  if (online !== told) told = undefined;
  return online;
}

/** Tells when the connection is lost and when it is back. */
export function onReachability(listener: (online: boolean) => void): () => void {
  if (!follows) Network.addNetworkStateListener(tell);
  follows = true;
  listeners.add(listener);
  return () => listeners.delete(listener);
}
