interface Tracker {
  enablePromiseRejectionTracker?(options: { allRejections: boolean; onUnhandled: (id: number, error: unknown) => void }): void;
}

/**
 * Hears of errors that nobody caught: in handlers, in timers and in promises. Without a listener the system would end
 * the app. A development build keeps its own handlers, which show them.
 */
export function onFault(listener: (error: unknown) => void): void {
  if (__DEV__) return;
  ErrorUtils.setGlobalHandler((error: unknown) => listener(error));
  const { HermesInternal } = globalThis as { HermesInternal?: Tracker };
  HermesInternal?.enablePromiseRejectionTracker?.({ allRejections: true, onUnhandled: (_id, error) => listener(error) });
}
