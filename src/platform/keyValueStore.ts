import { createMMKV } from 'react-native-mmkv';

/** The phone's persistent store of texts. Every operation is done when it returns, so they take effect in their order. */
const store = createMMKV({ id: 'app' });

export const keyValueStore = {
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
