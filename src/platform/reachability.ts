import * as Network from 'expo-network';

/** What the phone knows of its connection; reachability that isn't known yet counts as given. */
const isOnline = (state: Network.NetworkState): boolean => state.isConnected === true && state.isInternetReachable !== false;

export async function readReachability(): Promise<boolean> {
  return isOnline(await Network.getNetworkStateAsync());
}

export function onReachability(listener: (online: boolean) => void): () => void {
  const subscription = Network.addNetworkStateListener((state) => listener(isOnline(state)));
  return () => subscription.remove();
}
