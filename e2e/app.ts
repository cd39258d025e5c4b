import { expect, test as base, type Locator, type Page } from '@playwright/test';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { endpoints } from '../server/endpoints';
import { startStandIn, type Brand, type StandIn } from '../server/frame';
import type { User } from '../server/world';
import type { phone } from '../src/shell/testPhone.web';
import type { RouteName } from '../src/core/navigation/routeTable';
import { obstacles } from './access';
import type { Launch } from '../src/platform/launch.web';
import { encipher, storedSession } from './storedSession';

/** The exported page under test: `dist`, or the folder that APP_PAGE names. */
const pageFolder = join(__dirname, '..', process.env.APP_PAGE ?? 'dist');

interface Fixtures {
  /** Set it with `test.use({ brand: 'lumo' })`. */
  brand: Brand;
  /** A stand-in server of the test's own, with fresh sample data. */
  server: StandIn;
  app: App;
}

/** The app in the browser, as a user and as a tester's hand on the phone. */
export class App {
  constructor(
    readonly page: Page,
    readonly server: StandIn,
  ) {}

  /**
   * Stores a session of a sample user, so that `start` opens the app signed in:
   * `await app.signIn('resident'); await app.start();`
   */
  async signIn(username = 'owner'): Promise<User> {
    const { user, entries } = storedSession(this.server, username);
    await this.prepareStore(entries, false);
    return user;
  }

  /** Writes entries of the phone's store before the app starts. */
  async prepareStore(entries: Record<string, string>, enciphered = true): Promise<void> {
    // A file of the same origin: its page has the store, but runs no app.
    await this.page.goto(`${this.server.origin}/settings.json`);
    const values = Object.entries(entries).map(
      ([key, text]) => [`app\\${key}`, enciphered ? encipher(key, text) : text] as const,
    );
    await this.page.evaluate((all) => all.forEach(([key, value]) => localStorage.setItem(key, value)), values);
  }

  /** Opens the page and waits until the app runs. It may have been started by a link, a shortcut, a message or a call. */
  async start(launch?: Launch): Promise<void> {
    await this.page.goto(this.server.origin + (launch ? `/?launch=${encodeURIComponent(JSON.stringify(launch))}` : ''));
    await this.page.waitForFunction(() => 'phone' in window && window.phone.isReady());
  }

  /** Starts with the session of a sample user and waits for the home screen. */
  async startAtHome(username?: string): Promise<void> {
    await this.signIn(username);
    await this.start();
    // An alert may already hide it from others.
    await this.page.getByLabel('Menu', { exact: true }).waitFor();
  }

  /** Runs something on the phone's side; see src/shell/testPhone.web.ts. */
  phone<T, A = undefined>(act: (window: { phone: typeof phone }, argument: A) => T, argument?: A): Promise<T> {
    return this.page.evaluate(`(${act.toString()})(window, ${JSON.stringify(argument) ?? 'undefined'})`);
  }

  /** Opens any screen with parameters, once the app has found its way from the splash. */
  async open(route: RouteName, params?: object): Promise<void> {
    await this.page.waitForFunction(
      () => 'phone' in window && !['SplashScreen', undefined].includes(window.phone.routeInFront()),
    );
    await this.phone(({ phone }, [name, values]) => phone.open(name, values ?? undefined), [route, params] as const);
  }

  /** Waits until the screen of that route is in front. */
  async sees(route: RouteName): Promise<void> {
    await expect.poll(() => this.phone(({ phone }) => phone.routeInFront())).toBe(route);
  }

  async cutConnection(cut = true): Promise<void> {
    await this.phone(({ phone }, value) => phone.cutConnection(value), cut);
  }

  /** Presses the button of the alert in front. */
  async answer(button: string): Promise<void> {
    await this.page.getByRole('alertdialog').getByRole('button', { name: button, exact: true }).click();
  }

  /** Keeps the app from leading out of itself, to the dialler, a chat or a web page, and tells the addresses that it wanted to open. */
  async addressesOpened(): Promise<() => Promise<string[]>> {
    const addresses = await this.page.evaluateHandle(() => {
      const seen: string[] = [];
      window.navigation.addEventListener('navigate', (event) => {
        if (new URL(event.destination.url).origin === window.location.origin) return;
        event.preventDefault();
        seen.push(event.destination.url);
      });
      window.open = (url) => {
        seen.push(String(url));
        return null;
      };
      return seen;
    });
    return () => addresses.jsonValue();
  }

  /** Fingers on the screen: each is a line from where it lands to where it leaves. */
  async fingers(...lines: { from: [x: number, y: number]; to: [x: number, y: number] }[]): Promise<void> {
    const line = await this.page.context().newCDPSession(this.page);
    const steps = 10;
    for (let step = 0; step <= steps; step++) {
      const touchPoints = lines.map(({ from, to }, id) => ({
        id,
        x: from[0] + ((to[0] - from[0]) * step) / steps,
        y: from[1] + ((to[1] - from[1]) * step) / steps,
      }));
      await line.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
      await this.page.waitForTimeout(16);
    }
    await line.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }

  /** Pulls a list down, from one of the things in it, to refresh it. */
  async pull(inList: Locator): Promise<void> {
    const box = await inList.boundingBox();
    if (!box) throw new Error('There is nothing to pull');
    const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
    await this.fingers({ from: [x, y], to: [x, y + 160] });
  }

  /** Fails when somebody with a screen reader, a keyboard or a large thumb couldn't use what is in front. */
  async checkAccess(): Promise<void> {
    await expect.poll(() => this.page.evaluate(obstacles)).toEqual([]);
  }

  /** Checks that everybody can use the page, and keeps a picture of it when SHOTS names a folder, to be looked at. */
  async shot(name: string): Promise<void> {
    await this.checkAccess();
    const folder = process.env.SHOTS;
    if (!folder) return;
    mkdirSync(folder, { recursive: true });
    // Lets animations and pictures come to rest.
    await this.page.waitForTimeout(400);
    await this.page.screenshot({ path: join(folder, `${this.server.brand}-${name}.png`) });
  }
}

export const test = base.extend<Fixtures>({
  brand: ['tenvara', { option: true }],
  server: async ({ brand }, use) => {
    const server = await startStandIn({ brand, endpoints, page: pageFolder });
    server.world.popups = false;
    await use(server);
    await server.close();
  },
  app: async ({ page, server }, use) => {
    const failures: Error[] = [];
    page.on('pageerror', (error) => failures.push(error));
    await use(new App(page, server));
    if (failures.length) throw failures[0];
  },
});

export { expect };
export const brands: Brand[] = ['tenvara', 'lumo'];
