import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';
import { onReachability, readReachability } from '../reachability';

jest.mock('expo-network', () => ({ addNetworkStateListener: jest.fn(), getNetworkStateAsync: jest.fn() }));

test('a phone that reports each change of its signal tells of the connection only when it is lost or back', async () => {
  const heard: boolean[] = [];
  onReachability((online) => heard.push(online));
  const report = (...states: boolean[]) =>
    states.forEach((isConnected) => jest.mocked(addNetworkStateListener).mock.lastCall?.[0]({ isConnected }));
  report(true, true, false, false, true, true);
  expect(heard).toEqual([true, false, true]);

  // Somebody who asked was told otherwise, and must not stay with that.
  jest.mocked(getNetworkStateAsync).mockResolvedValue({ isConnected: false } as NetworkState);
  expect(await readReachability()).toBe(false);
  report(true, true);
  expect(heard).toEqual([true, false, true, true]);
});
