import { randomUUID } from 'node:crypto';
import { createContext, runInContext, type Script } from 'node:vm';
import { version } from 'react-native-nitro-modules/package.json';
import { answersFor } from './answers';
import { nativesOf, type Method } from './natives';
import { SharedObject } from './objects';
import type { Phone } from './phone';
import { Screen } from './screen';

// The app's modules are whatever they are; those who call them here know them.
type Callable = Record<string, (...values: unknown[]) => unknown>;

const nothing = () => undefined;

/** One run of the exported app, from its first line until it is closed. All its code runs; the system is played. */
export class Run {
  readonly screen = new Screen(
    (act) => void setImmediate(() => this.ended || act()),
    (details) => this.copy(details),
    (fault) => this.phone.faults.push(fault),
  );
  /** The native modules that the app has asked for. */
  private modules = new Map<string, object | null>();
  /** What the app offers to the system. */
  private callable: Record<string, () => Callable> = {};
  private timers = new Set<NodeJS.Timeout>();
  /** Timers that came due while the system held them. */
  private held: (() => void)[] = [];
  /** Messages that are being handled without a screen. */
  private tasks = 0;
  private answers: Record<string, Record<string, unknown>>;
  mounted = false;
  /** The app's world, where React Native leaves what the system calls. */
  private world?: { RN$stopSurface?(rootTag: number): void };
  private rootTag = 1;
  private ended = false;
  /** Makes a value anew in the app's world. */
  private copy: <T>(value: T) => T;

  constructor(
    script: Script,
    private phone: Phone,
  ) {
    this.answers = answersFor(phone, this);
    const context = createContext((this.world = this.globals()));
    this.copy = runInContext(copier, context) as typeof this.copy;
    script.runInContext(context);
  }

  /** Gives the app its place on the screen, the first time. */
  mount(): void {
    if (!this.mounted)
      this.call('AppRegistry', 'runApplication', 'main', { rootTag: this.rootTag, initialProps: {}, fabric: true });
    this.mounted = true;
  }

  /** Takes the app from the screen. Its code runs on. */
  unmount(): void {
    this.world?.RN$stopSurface?.(this.rootTag);
    this.rootTag += 10;
    this.mounted = false;
  }

  /** Android has the app handle something without a screen. */
  startTask(name: string, data: object): void {
    this.tasks++;
    this.resume();
    this.call('AppRegistry', 'startHeadlessTask', 1, name, data);
  }

  endTask = (): void => {
    this.tasks--;
  };

  /** An event of a React Native module, or of the Expo module that is named. */
  emit(event: string, details: unknown, module?: string): void {
    if (!module) this.call('RCTDeviceEventEmitter', 'emit', event, details);
    else (this.modules.get(module) as SharedObject | undefined)?.emit(event, this.copy(details));
  }

  /** The timers that the system held go on. */
  resume(): void {
    this.held.splice(0).forEach((act) => act());
  }

  /** Nothing that the app waits for comes any more. */
  end(): void {
    this.ended = true;
    this.timers.forEach(clearTimeout);
  }

  /** What comes from outside the phone reaches no app that was closed meanwhile. */
  unlessEnded = <T>(work: Promise<T>): Promise<T> =>
    new Promise((resolve, reject) => {
      work.then(
        (value) => this.ended || resolve(value),
        (error: Error) => this.ended || reject(error),
      );
    });

  private call(module: string, method: string, ...values: unknown[]): void {
    if (!this.ended) this.callable[module]?.()[method]?.(...this.copy(values));
  }

  /** Android holds the timers of an app that isn't in front, unless it handles a message. */
  private mayRun = (): boolean => this.phone.system === 'ios' || this.phone.state === 'active' || this.tasks > 0;

  after = (act: (...values: unknown[]) => void, milliseconds?: number, ...values: unknown[]): NodeJS.Timeout => {
    const timer = setTimeout(() => {
      if (this.mayRun()) act(...values);
      else this.held.push(() => act(...values));
    }, milliseconds);
    this.timers.add(timer);
    return timer;
  };

  private every = (act: () => void, milliseconds: number): NodeJS.Timeout => {
    const timer = setInterval(() => {
      if (this.mayRun()) act();
    }, milliseconds);
    this.timers.add(timer);
    return timer;
  };

  private nativeModule(name: string, base: object): object | null {
    const methods = nativesOf(this.phone.system).get(name);
    if (!this.modules.has(name)) this.modules.set(name, methods ? this.build(name, methods, base) : null);
    return this.modules.get(name) ?? null;
  }

  /** A native module with the methods that the installed package gives it. */
  private build(name: string, methods: Map<string, Method>, base: object): object {
    const answers = this.answers[name] ?? {};
    const module = Object.assign(base, this.copy(answers)) as Record<string, unknown>;
    for (const [method, { promise, count, made }] of methods) {
      if (made) {
        module[method] ??= class extends SharedObject {};
        continue;
      }
      const answer = answers[method] ?? (method === 'getConstants' ? {} : undefined);
      module[method] = (...values: unknown[]) => {
        this.phone.calls.push({ method: `${name}.${method}`, values });
        if (count !== undefined && count !== values.length)
          this.phone.faults.push(`${name}.${method} takes ${count} values, not ${values.length}`);
        const result: unknown = typeof answer === 'function' ? answer(...values) : answer;
        return promise ? Promise.resolve(result).then(this.copy) : this.copy(result);
      };
    }
    return module;
  }

  /** What the app finds in its world before its first line runs. */
  private globals(): object {
    const { store, faults, warnings } = this.phone;
    const warn = (...parts: unknown[]) => void warnings.push(parts.map(String).join(' '));
    const reactNative = (name: string) => this.nativeModule(name, { addListener: nothing, removeListeners: nothing });
    const keyValueStore = {
      getString: (key: string) => store.get(key),
      set: (key: string, value: string) => {
        if (this.phone.isFull) throw new Error('Failed to set value');
        store.set(key, value);
      },
      remove: (key: string) => store.delete(key),
      clearAll: () => store.clear(),
      checkContentChanged: nothing,
    };
    const storeFactory = {
      createMMKV: () => keyValueStore,
      getAppGroupDirectory: nothing,
      getBaseDirectory: nothing,
      initializeMMKV: nothing,
    };
    const globals = {
      console: { log: nothing, info: nothing, debug: nothing, assert: nothing, warn, error: warn },
      setTimeout: this.after,
      clearTimeout,
      setInterval: this.every,
      clearInterval,
      requestAnimationFrame: (act: (time: number) => void) => this.after(() => act(performance.now()), 16),
      cancelAnimationFrame: clearTimeout,
      nativePerformanceNow: () => performance.now(),
      TextEncoder,
      btoa,
      atob,
      HermesInternal: { hasPromise: () => true },
      RN$Bridgeless: true,
      RN$LegacyInterop_UIManager_getConstants: () => ({}),
      RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({}),
      RN$registerCallableModule: (name: string, get: () => Callable) => void (this.callable[name] = get),
      RN$handleException: (error: unknown) => faults.push(error),
      __nativeComponentRegistry__hasComponent: () => true,
      __turboModuleProxy: reactNative,
      nativeModuleProxy: new Proxy({}, { get: (_, name) => reactNative(String(name)) }),
      nativeFabricUIManager: this.screen.manager,
      NitroModulesProxy: { version, createHybridObject: () => storeFactory },
      __workletsModuleProxy: anything(),
      __reanimatedModuleProxy: Object.assign(anything(), { getSettledUpdates: () => [] }),
      expo: {
        EventEmitter: SharedObject,
        NativeModule: SharedObject,
        SharedObject,
        SharedRef: SharedObject,
        modules: new Proxy({}, { get: (_, name) => this.nativeModule(String(name), new SharedObject()) }),
        getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
        uuidv4: randomUUID,
      },
    };
    return Object.assign(globals, { global: globals, window: globals, self: globals });
  }
}

/** Runs in the app's world, and makes records and lists of this one anew there: the app asks whether they are its own. */
const copier = `(function copy(value) {
  if (Array.isArray(value)) return Array.from(value, copy);
  if (value?.constructor?.name !== 'Object') return value;
  return Object.fromEntries(Object.entries(value).map(([key, member]) => [key, copy(member)]));
})`;

/** Stands for the thread of the animations: whatever is asked of it is there and does nothing. */
function anything(): object {
  return new Proxy((() => undefined) as unknown as Record<string | symbol, unknown>, {
    get: (target, key) => (typeof key === 'symbol' || key === 'then' || key in target ? target[key] : (target[key] = anything())),
    apply: anything,
  });
}
