import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Script } from 'node:vm';
import type { Database, SqlJsStatic } from 'sql.js';
import { encipher, storedSession } from '../e2e/storedSession';
import type { StandIn } from '../server/frame';
import type { User } from '../server/world';
import type { Shortcut } from '../src/platform/shortcuts';
import type { RouteName, RouteParams } from '../src/core/navigation/routeTable';
import { CallScreen } from './callScreen';
import type { System } from './natives';
import { Pushes } from './pushes';
import { Run } from './run';
import { textOf, type View } from './screen';

/** A push message as Firebase's package hands it to the app. */
export interface Message {
  data: Record<string, string>;
  notification?: { title: string; body: string };
}

/** Things on the screen go by their accessible name, their test id or their text. */
type Name = string | RegExp;

/** A phone with the app on it, in the hands of its user and of a tester. What the app keeps outlives each of its runs. */
export class Phone {
  /** The calls of native methods, as in "RNCallKeep.endCall". */
  readonly calls: { method: string; values: unknown[] }[] = [];
  /** What no app may do: calls that a phone refuses, errors that React Native reports. They fail the test. */
  readonly faults: unknown[] = [];
  /** What the app warned of on its console. */
  readonly warnings: string[] = [];

  readonly folder = mkdtempSync(join(tmpdir(), 'phone-'));
  readonly store = new Map<string, string>();
  readonly databases = new Map<string, Database>();
  /** What the app holds to be played. Some of it goes on by itself when the user comes back to the app. */
  readonly sounds = new Set<object>();
  readonly callScreen = new CallScreen(this);
  readonly pushes = new Pushes(this);
  isOnline = true;
  /** When the files that it downloads are there. */
  downloads = Promise.resolve();
  /** When Expo's part of it takes the next call. */
  isFree = Promise.resolve();
  /** How long it takes to shrink a photo, in milliseconds. */
  shrinkTime = 100;
  /** How many it has shrunk. */
  shrunk = 0;
  /** Its storage has no room left. */
  isFull = false;
  /** Android closes the app to make room for the camera. */
  isShortOfMemory = false;
  /** The camera has taken a photo for an app that was closed meanwhile. */
  hasPendingPhoto = false;
  /** The user lets the app use the microphone. */
  mayRecord = true;
  /** What the app may know its owner by. Whoever takes Face ID away from it in iOS's settings leaves the passcode. */
  lock: 'finger' | 'passcode' | 'none' = 'finger';
  /** Whether it lies in its owner's hands. */
  isOwners = true;
  /** What opened the app. */
  shortcut?: Shortcut;
  link?: string;
  /** Whether the app is in front, in React Native's words. */
  state: 'active' | 'background' = 'background';
  private run?: Run;

  constructor(
    readonly system: System,
    readonly server: StandIn,
    readonly SQL: SqlJsStatic,
    private script: Script,
  ) {
    // Phones give every app these two folders.
    for (const name of ['documents', 'cache']) mkdirSync(join(this.folder, name));
  }

  /** Whether the app has its place on the screen, be it behind others. */
  get isShown(): boolean {
    return !!this.run?.mounted;
  }

  /** Stores a session of a sample user, so that the app starts signed in. */
  signIn(username = 'owner'): User {
    const { user, entries } = storedSession(this.server, username);
    for (const [key, value] of Object.entries(entries)) this.store.set(key, value);
    return user;
  }

  /** Writes entries of the app's store, enciphered as the app does it. */
  prepareStore(entries: Record<string, string>): void {
    for (const [key, text] of Object.entries(entries)) this.store.set(key, encipher(key, text));
  }

  /** Brings the app to the front, as a tap on its icon does. */
  async start(): Promise<void> {
    this.changeState('active');
    this.run ??= new Run(this.script, this);
    this.run.mount();
    await this.until('a screen', () => this.run?.screen.front());
  }

  /** Starts with the session of a sample user and waits for the home screen. */
  async startAtHome(username?: string): Promise<void> {
    this.signIn(username);
    await this.start();
    await this.shows('Menu');
  }

  /** The system or the user ends the app. */
  close(): void {
    this.run?.end();
    this.run = undefined;
    this.state = 'background';
    this.shortcut = undefined;
    this.link = undefined;
    this.callScreen.appClosed();
    this.pushes.appClosed();
  }

  /** The user swipes the app away while Android still needs it, as for a call or a panic alert: its code runs on. */
  swipeAway(): void {
    this.changeState('background');
    this.run?.unmount();
  }

  /** Another app comes to the front, or this one again. */
  changeState(state: Phone['state']): void {
    this.state = state;
    this.run?.resume();
    this.emit('appStateDidChange', { app_state: state });
  }

  cutConnection(cut = true): void {
    this.isOnline = !cut;
    this.run?.emit('onNetworkStateChanged', { isConnected: !cut }, 'ExpoNetwork');
  }

  /** A push message arrives, in whatever state it finds the app. One that was closed is started in the background. */
  receive(message: Message): void {
    if (this.state === 'active') return this.pushes.tell('messaging_message_received', message);
    this.run ??= new Run(this.script, this);
    if (this.system === 'android') return this.run.startTask('ReactNativeFirebaseMessagingHeadlessTask', message);
    this.run.mount();
    this.pushes.tell('messaging_message_received_background', message);
  }

  /** The user taps the notification of a message, which brings the app to the front. */
  async tap(message: Message): Promise<void> {
    this.pushes.tap(message);
    await this.start();
  }

  /** A call arrives on iOS's own push channel, which starts the app in the background if it was closed. */
  receiveCall(call: Parameters<CallScreen['push']>[0]): void {
    this.callScreen.push(call);
    this.run ??= new Run(this.script, this);
    this.run.mount();
  }

  /** The user presses a shortcut that the app has put on its icon. */
  async pressShortcut(title: string): Promise<void> {
    const [offered] = this.calls.findLast(({ method }) => method === 'ExpoQuickActions.setItems')?.values ?? [];
    const shortcut = (offered as Shortcut[] | undefined)?.find((each) => each.title === title);
    if (!shortcut) throw new Error(`The app offers no ${title}`);
    if (this.isShown) this.run?.emit('onQuickAction', shortcut, 'ExpoQuickActions');
    this.shortcut = shortcut;
    await this.start();
  }

  /** The user opens a link to the app, from a message or a page. */
  async openLink(link: string): Promise<void> {
    this.link = link;
    if (this.isShown) this.emit('url', { url: link });
    await this.start();
  }

  /** Opens any screen with parameters. */
  open<Route extends RouteName>(route: Route, params?: RouteParams<Route>): void {
    this.run?.screen.front()?.open(route, params);
  }

  /** Waits until the screen of that route is in front. */
  async sees(route: RouteName): Promise<void> {
    await this.until(route, () => this.run?.screen.front()?.props.route.name === route);
  }

  /** Waits until something is on the screen. */
  shows = (name: Name): Promise<View> => this.until(String(name), () => this.find(name));

  /** What is on the screen under that name now. */
  find = (name: Name): View | undefined => this.run?.screen.find(name);

  /** Presses one after another, each as soon as it is there and takes a press. */
  async press(...names: Name[]): Promise<void> {
    for (const name of names) {
      this.run?.screen.press(await this.until(`${name}, to be pressed`, () => this.run?.screen.find(name, true)));
      // No finger is there again before the app has drawn what the press changed.
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }

  /** The last press opens the camera, and the system closes the app to make room for it. The photo waits for the next run. */
  async closeForCamera(...names: Name[]): Promise<void> {
    this.isShortOfMemory = true;
    await this.press(...names);
    await this.until('the end of the app', () => !this.isShown);
    this.isShortOfMemory = false;
  }

  async fill(field: Name, text: string): Promise<void> {
    this.run?.screen.fill(await this.shows(field), text);
  }

  /**
   * Calls a handler of the nearest component around something on the screen: gestures are recognised by the
   * phone, not by the app, and aren't played. `details` may be worked out from that component's properties.
   */
  async gesture<T>(name: Name, handler: string, details: (properties: T) => object): Promise<void> {
    const view = await this.shows(name);
    this.run?.screen.handle(view, handler, details);
  }

  /** What a native method was given, as soon as it has been called. */
  called = (method: string): Promise<unknown[]> =>
    this.until(`a call of ${method}`, () => this.calls.find((call) => call.method === method)?.values);

  /** An event of a native module. */
  emit(event: string, details: unknown): void {
    this.run?.emit(event, details);
  }

  /** All texts on the screen, from back to front. */
  texts(): string[] {
    return (this.run?.screen.all() ?? []).flatMap((view) => (view.kind === 'RCTText' ? textOf(view) : []));
  }

  /** What the app has sent the phone's screen reader to, one after the other: by accessible name, test id or text. */
  reads = () => (this.run?.screen.read ?? []).map((view) => view.props.accessibilityLabel ?? view.props.testID ?? textOf(view));

  /** What the app has told its native views to do, such as a web page. */
  commands = () => this.run?.screen.commands;

  /** Whether a screen reader finds something of that accessible name. */
  hears = (name: string): boolean => !!this.run?.screen.heard().some(({ props }) => props.accessibilityLabel === name);

  /** Ends the app and clears the phone. */
  discard(): void {
    this.close();
    rmSync(this.folder, { recursive: true });
  }

  private async until<T>(what: string, look: () => T | undefined | false): Promise<T> {
    for (const end = Date.now() + 10_000; Date.now() < end; await new Promise((resolve) => setTimeout(resolve, 20))) {
      const seen = look();
      if (seen) return seen;
    }
    throw new Error(`Not there: ${what}`);
  }
}
