import { randomBytes } from 'node:crypto';
import Module from 'node:module';

/** What parts of the app need of a phone, for Node. */
const standIns: Record<string, () => unknown> = {
  '@/platform/sqlite': () => require('../src/testing/sqlite'),
  '@/platform/keyValueStore': () => ({ keyValueStore: { get: () => null }, phoneStore: { get: () => null } }),
  '@/platform/buildSettings': () => ({ readSettings: () => ({}) }),
  '@react-navigation/native': () => ({ createNavigationContainerRef: () => ({ isReady: () => false }) }),
  'expo-crypto': () => ({ getRandomBytes: randomBytes }),
};

/** Loads modules of the app that need no screen. */
export function inNode<T>(load: () => T): T {
  const modules = Module as unknown as { _load: (name: string, ...more: unknown[]) => unknown };
  const usual = modules._load;
  modules._load = (name, ...more) => standIns[name]?.() ?? usual.call(modules, name, ...more);
  try {
    return load();
  } finally {
    modules._load = usual;
  }
}
