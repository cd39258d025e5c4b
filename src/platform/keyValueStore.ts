import { createMMKV } from 'react-native-mmkv';

/** A persistent store of texts. Every operation is done when it returns, so they take effect in their order. */
function openStore(id: string) {
  // A file that the phone has damaged keeps what can still be read of it.
  const store = createMMKV({ id, recoveryStrategy: 'recover-on-error' });
  return {
    get: (key: string): string | null => store.getString(key) ?? null,
    /** Failures, such as a full disk, are logged and lose only this entry: then the answer is false. */
    set(key: string, value: string): boolean {
      try {
        store.set(key, value);
        return true;
      } catch (error) {
        console.warn(`The entry ${key} was not stored`, error);
        return false;
      }
    },
    remove(key: string): void {
      store.remove(key);
    },
    clear(): void {
      store.clearAll();
    },
  };
}

export const keyValueStore = openStore('app');
/** What concerns the phone and not its user: no logout clears it. */
export const phoneStore = openStore('phone');
