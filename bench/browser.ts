import { chromium, type Browser, type Page } from '@playwright/test';
import { execSync } from 'node:child_process';
import { join } from 'node:path';
import { findBrowser } from '../e2e/browser';
import { endpoints } from '../server/endpoints';
import { startStandIn, type StandIn } from '../server/frame';

const root = join(__dirname, '..');

/** Exports a project's page, and serves it with the stand-in server. */
export function servePage(project: string, folder: string): Promise<StandIn> {
  const page = join(root, folder);
  const env = { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  execSync(`npx expo export --platform web --output-dir "${page}"`, { cwd: join(root, project), env, stdio: 'ignore' });
  return startStandIn({ brand: 'tenvara', endpoints, page });
}

/** A page in a fresh profile, as large as a phone. */
export async function newPage(browser: Browser): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  // The compiler marks the names of functions, also of those that run inside the page.
  await page.addInitScript('globalThis.__name = (it) => it');
  return page;
}

export const openBrowser = (): Promise<Browser> => chromium.launch({ executablePath: findBrowser() });

/** What the empty page of the same framework draws. */
export const firstScreen = '[data-testid="first screen"]';

/** From the opening of a page to the moment when the selected element is drawn. */
export async function timeToSee(page: Page, address: string, selector: string): Promise<number> {
  await page.addInitScript((wanted) => {
    const look = () => {
      const box = document.querySelector(wanted)?.getBoundingClientRect();
      if (box?.width) document.documentElement.dataset.seen = String(performance.now());
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  }, selector);
  await page.goto(address);
  const seen = await page.waitForFunction(() => document.documentElement.dataset.seen);
  return Number(await seen.jsonValue());
}
