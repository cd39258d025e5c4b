import { pressAlert, takeAlerts } from '@/testing/alerts';
import { checkBandwidth, connectivityMonitor } from '../connectivity';
import { Global, resetGlobal } from '../../Global';

/** Speed of the next measurements; none: the download fails. */
let mockSpeed: number | undefined;
const mockMeasure = jest.fn();
jest.mock('@/platform/timeDownload', () => ({
  timeDownload: async (_address: string, limit: number) => {
    const isOver = new Promise((resolve) => setTimeout(() => resolve('over'), limit));
    if ((await Promise.race([mockMeasure(), isOver])) === 'over') return limit / 1000;
    if (mockSpeed === undefined) throw new Error('No file');
    return 12_000_000 / 1_048_576 / mockSpeed;
  },
}));
const mockPhone = { state: 'active', tell: (_online: boolean) => undefined as void };
const mockStates = new Set<(state: string) => void>();
jest.mock('@/platform/appLife', () => ({
  appState: () => mockPhone.state,
  onAppState: (listener: (state: string) => void) => {
    mockStates.add(listener);
    return () => mockStates.delete(listener);
  },
}));
const changeState = (state: string) => {
  mockPhone.state = state;
  mockStates.forEach((listener) => listener(state));
};
jest.mock('@/platform/reachability', () => ({
  onReachability: (listener: (online: boolean) => void) => {
    mockPhone.tell = listener;
    return () => undefined;
  },
}));

beforeEach(() => {
  jest.useFakeTimers();
  resetGlobal();
  takeAlerts();
  mockMeasure.mockClear();
});
afterEach(() => connectivityMonitor.stop());

/** Lets the monitor measure a speed, and tells the mode afterwards. */
async function measure(speed?: number): Promise<'online' | 'offline'> {
  mockSpeed = speed;
  await jest.advanceTimersByTimeAsync(Global.NET_CHECK_INTERVAL_MS);
  return Global.OFFLINE_MODE ? 'offline' : 'online';
}

async function start(speed: number) {
  mockSpeed = speed;
  connectivityMonitor.start();
  await jest.advanceTimersByTimeAsync(0);
}

test('the mode changes at different speeds there and back, and an alert comes every two minutes at most', async () => {
  const modes: boolean[] = [];
  const unsubscribe = connectivityMonitor.subscribe(({ offlineMode }) => modes.push(offlineMode));
  await start(0.5);
  expect(Global.OFFLINE_MODE).toBe(false);
  await pressAlert('OK');
  expect(Global.OFFLINE_MODE).toBe(true);
  expect([await measure(2), await measure(3), await measure(1), await measure(0.9)]).toEqual([
    'offline',
    'online',
    'online',
    'offline',
  ]);
  expect(takeAlerts()).toEqual([]);
  expect([await measure(5), await measure(5), await measure(0.5)]).toEqual(['online', 'online', 'online']);
  await pressAlert('OK');
  expect(modes).toEqual([true, false, true, false, true]);
  unsubscribe();
});

test('without a connection the app is offline at once and measures nothing; nor does it in the background', async () => {
  await start(5);
  mockPhone.tell(false);
  expect(Global.OFFLINE_MODE).toBe(true);
  expect(await measure(5)).toBe('offline');
  mockPhone.state = 'background';
  mockPhone.tell(true);
  expect(await measure(5)).toBe('offline');
  expect(mockMeasure).toHaveBeenCalledTimes(1);
  mockPhone.state = 'active';
  expect(await measure(5)).toBe('online');
  // A connection that comes back under the user's eyes is measured at once.
  mockPhone.tell(false);
  mockPhone.tell(true);
  await jest.advanceTimersByTimeAsync(0);
  expect(Global.OFFLINE_MODE).toBe(false);

  // So is one that breaks for a moment while it is measured.
  let breakOff: (error: Error) => void = () => undefined;
  mockMeasure.mockReturnValueOnce(new Promise((_, reject) => (breakOff = reject)));
  await measure(5);
  mockPhone.tell(false);
  mockPhone.tell(true);
  breakOff(new Error('The line broke'));
  await jest.advanceTimersByTimeAsync(0);
  expect(Global.OFFLINE_MODE).toBe(false);
  expect(await measure(undefined)).toBe('offline');

  // What was measured of one that has gone since brings nobody back.
  mockMeasure.mockImplementationOnce(() => mockPhone.tell(false));
  expect(await measure(5)).toBe('offline');
  expect(takeAlerts()).toEqual([]);
});

test('a line that died while the phone still shows bars is found out before the next measurement', async () => {
  await start(5);
  mockMeasure.mockReturnValueOnce(new Promise(() => undefined));
  await measure();
  await jest.advanceTimersByTimeAsync(12_000);
  await pressAlert('OK');
  expect(Global.OFFLINE_MODE).toBe(true);
});

test('a measurement during which the phone slept is made anew', async () => {
  await start(5);
  let wake: () => void = () => undefined;
  mockMeasure.mockReturnValueOnce(new Promise<void>((resolve) => (wake = resolve)));
  await measure(0.1);
  changeState('background');
  wake();
  await jest.advanceTimersByTimeAsync(0);
  mockSpeed = 5;
  changeState('active');
  await jest.advanceTimersByTimeAsync(0);
  expect(Global.OFFLINE_MODE).toBe(false);
  expect(takeAlerts()).toEqual([]);
  expect(mockMeasure).toHaveBeenCalledTimes(3);
});

test("a screen's own check returns earlier, and a failed one changes nothing", async () => {
  const screen = { forceUpdate: jest.fn() };
  const check = async (speed?: number) => {
    mockSpeed = speed;
    void checkBandwidth(screen);
    await jest.advanceTimersByTimeAsync(0);
    return Global.OFFLINE_MODE;
  };
  expect(await check(undefined)).toBe(false);
  expect([await check(0.9), await check(0.9)]).toEqual([false, false]);
  await pressAlert('OK');
  expect(takeAlerts()).toEqual([]);
  await jest.advanceTimersByTimeAsync(0);
  expect([await check(0.9), await check(undefined), await check(1.5)]).toEqual([true, true, false]);
  expect(screen.forceUpdate).toHaveBeenCalledTimes(3);
});
