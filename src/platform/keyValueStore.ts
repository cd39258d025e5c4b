import { createMMKV } from 'react-native-mmkv';

/** The phone's persistent store of texts. Every operation is done when it returns, so they take effect in their order. */
const store = createMMKV({ id: 'app' });

export const keyValueStore = {
  get: (key: string): string | null => store.getString(key) ?? null,
  /** Failures, such as a full disk, are logged and lose only this entry. */
  set(key: string, value: string): void {
    try {
      store.set(key, value);
    } catch (error) {
      console.warn(`The entry ${key} was not stored`, error);
    }
  },
  remove(key: string): void {
    store.remove(key);
  },
  clear(): void {
    store.clearAll();
  },
};
