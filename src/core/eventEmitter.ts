type AppEvent = 'toggleDebugModal' | 'toggleQRCode' | 'maintenanceOver';

const listeners = new Map<AppEvent, Set<() => void>>();

/** The channel on which screens reach the root component, and those that they don't know. */
export const eventEmitter = {
  emit(event: AppEvent): void {
    listeners.get(event)?.forEach((listener) => listener());
  },
  on(event: AppEvent, listener: () => void): () => void {
    const all = listeners.get(event) ?? new Set();
    listeners.set(event, all.add(listener));
    return () => all.delete(listener);
  },
};
