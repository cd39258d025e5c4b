import type { Page } from '@playwright/test';
import { App } from '../e2e/app';
import { firstScreen, newPage, openBrowser, servePage, timeToSee } from './browser';
import { byTurns, median, type Figure } from './figures';

const frame = 1000 / 60;

/** From the tap on a unit in the picker until its name and tiles are drawn. */
async function timeOfPick(page: Page, unit: string): Promise<number> {
  await page.getByTestId('chosen-unit').click();
  const row = page.getByRole('radio').filter({ hasText: unit });
  await row.waitFor();
  // The sheet has come to rest.
  await page.waitForTimeout(400);
  return row.evaluate(
    (element, name) =>
      new Promise<number>((resolve) => {
        const start = performance.now();
        const watch = new MutationObserver(() => {
          if (!document.querySelector('[data-testid="chosen-unit"]')?.textContent?.includes(name)) return;
          watch.disconnect();
          resolve(performance.now() - start);
        });
        watch.observe(document.body, { subtree: true, childList: true, characterData: true });
        (element as HTMLElement).click();
      }),
    unit,
  );
}

/** The home of an owner whose data the phone keeps. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  server.world.popups = false;
  const empty = await servePage('bench/empty', 'dist-bench-empty');
  const browser = await openBrowser();
  const [page, emptyPage] = [await newPage(browser), await newPage(browser)];
  const app = new App(page, server);
  await app.startAtHome('many');
  const tile = '[aria-label="Add Issue"]';
  await page.locator(tile).waitFor();

  const times = await byTurns(
    9,
    () => timeToSee(page, server.origin, tile),
    () => timeToSee(emptyPage, empty.origin, firstScreen),
  );
  const picks: number[] = [];
  for (let turn = 0; turn < 10; turn++) picks.push(await timeOfPick(page, turn % 2 ? 'A-30-01' : 'No. 14'));
  const pick = median(picks);
  await browser.close();
  await Promise.all([server.close(), empty.close()]);
  return [
    { name: 'Stored session to its home', ratio: times[0] / times[1], meaning: 'times an empty page', aim: 'at most 1.5', times },
    { name: "Another unit's tiles", ratio: pick / frame, meaning: 'of a frame', aim: 'at most 1', times: [pick, frame] },
  ];
}
