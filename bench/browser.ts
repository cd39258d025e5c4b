import { chromium, type Browser, type Page } from '@playwright/test';
import { execSync } from 'node:child_process';
import { join } from 'node:path';
import { findBrowser } from '../scripts/browser';
import { endpoints } from '../server/endpoints';
import { startStandIn, type Brand, type StandIn } from '../server/frame';

const root = join(__dirname, '..');

/** Pages that are there already: `test:all` names the app's own in APP_PAGE. */
const exported = new Set(process.env.APP_PAGE && [join(root, process.env.APP_PAGE)]);

/** Exports a project's page, once for all benchmarks, and serves it with the stand-in server. */
export function servePage(project: string, folder: string, brand: Brand = 'tenvara'): Promise<StandIn> {
  const page = join(root, (project === '.' && process.env.APP_PAGE) || folder);
  const env = { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  if (!exported.has(page))
    execSync(`npx expo export --platform web --output-dir "${page}"`, { cwd: join(root, project), env, stdio: 'ignore' });
  exported.add(page);
  return startStandIn({ brand, endpoints, page });
}

/** A page in a fresh profile, as large as a phone. */
export async function newPage(browser: Browser): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  // The compiler marks the names of functions, also of those that run inside the page.
  await page.addInitScript('globalThis.__name = (it) => it');
  return page;
}

/** Phones run the app without compiling it to machine code; a browser can be told to do the same. */
export const openBrowser = (likePhone = false): Promise<Browser> =>
  chromium.launch({ executablePath: findBrowser(), args: likePhone ? ['--js-flags=--jitless'] : [] });

/** What the empty page of the same framework shows. */
export const firstScreen = '[data-testid="first screen"]';

/** From the opening of a page to the moment when the selected element is drawn. */
export async function timeToSee(page: Page, address: string, selector: string): Promise<number> {
  // The end of the page before it belongs to no start.
  await page.goto('about:blank');
  await page.goto(address, { waitUntil: 'commit' });
  return page.evaluate(
    (wanted) =>
      new Promise<number>((resolve) => {
        const look = () => {
          if (document.querySelector(wanted)?.getBoundingClientRect().width) resolve(performance.now());
          else requestAnimationFrame(look);
        };
        look();
      }),
    selector,
  );
}
