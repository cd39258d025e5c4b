import type { Browser } from '@playwright/test';
import { newPage, openBrowser, servePage } from './browser';
import { byTurns, type Figure } from './figures';

/** The splash picture stays this long before the sign-in screen opens. */
const prescribedWait = 1200;

/** From the opening of a page to the moment when the selected element is drawn. */
async function timeToSee(browser: Browser, address: string, selector: string): Promise<number> {
  const page = await newPage(browser);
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
  const time = Number(await seen.jsonValue());
  await page.close();
  return time;
}

/** The start of the app until its first screen, the sign-in screen, against an empty page of the same framework. */
export async function measure(): Promise<Figure[]> {
  const app = await servePage('.', 'dist-bench');
  const empty = await servePage('bench/empty', 'dist-bench-empty');
  const browser = await openBrowser();
  const times = await byTurns(
    9,
    async () => (await timeToSee(browser, app.origin, 'input')) - prescribedWait,
    () => timeToSee(browser, empty.origin, '[data-testid="first screen"]'),
  );
  await browser.close();
  await Promise.all([app.close(), empty.close()]);
  return [
    { name: 'Start to first screen', ratio: times[0] / times[1], meaning: 'times an empty page', aim: 'at most 1.5', times },
  ];
}
