import { test as base, type Page } from '@playwright/test';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { endpoints } from '../server/endpoints';
import { startStandIn, type Brand, type StandIn } from '../server/frame';
import type { phone } from '../src/core/testPhone.web';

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

  /** Opens the page and waits until the app runs. */
  async start(): Promise<void> {
    await this.page.goto(this.server.origin);
    await this.page.waitForFunction(() => 'phone' in window);
  }

  /** Runs something on the phone's side; see src/core/testPhone.web.ts. */
  phone<T, A = undefined>(act: (window: { phone: typeof phone }, argument: A) => T, argument?: A): Promise<T> {
    return this.page.evaluate(`(${act.toString()})(window, ${JSON.stringify(argument) ?? 'undefined'})`);
  }

  /** Opens any screen with parameters. */
  async open(route: string, params?: object): Promise<void> {
    await this.phone(({ phone }, [name, values]) => phone.open(name, values), [route, params] as const);
  }

  async cutConnection(cut = true): Promise<void> {
    await this.phone(({ phone }, value) => phone.cutConnection(value), cut);
  }

  /** Presses the button of the alert in front. */
  async answer(button: string): Promise<void> {
    await this.page.getByRole('alertdialog').getByRole('button', { name: button, exact: true }).click();
  }

  /** Keeps a picture of the page when SHOTS names a folder, for whoever wants to look at it. */
  async shot(name: string): Promise<void> {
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

export { expect } from '@playwright/test';
export const brands: Brand[] = ['tenvara', 'lumo'];
