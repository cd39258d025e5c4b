import { createMMKV } from 'react-native-mmkv';

/**
 * A persistent store of texts. Every operation is done when it returns, so they take effect in their order. What it has no
 * room for lasts as long as the app runs, where there is a place for that.
 */
function openStore(id: string, unstored?: Map<string, string>) {
  // A file that the phone has damaged keeps what can still be read of it.
  const store = createMMKV({ id, recoveryStrategy: 'recover-on-error' });
  return {
    get: (key: string): string | null => unstored?.get(key) ?? store.getString(key) ?? null,
    /** Failures, such as a full disk, are logged and lose only this entry: then the answer is false. */
    set(key: string, value: string): boolean {
      unstored?.delete(key);
      try {
        store.set(key, value);
        return true;
      } catch (error) {
        console.warn(`The entry ${key} was not stored`, error);
        unstored?.set(key, value);
        return false;
      }
    },
    remove(key: string): void {
      unstored?.delete(key);
      store.remove(key);
    },
    clear(): void {
      unstored?.clear();
      store.clearAll();
    },
  };
}

/** On a full phone, too, its user can sign in. */
export const keyValueStore = openStore('app', new Map());
/** What concerns the phone and not its user: no logout clears it. */
export const phoneStore = openStore('phone');
