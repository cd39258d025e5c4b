import type { Browser, Page } from '@playwright/test';
import { App } from '../e2e/app';
import type { StandIn } from '../server/frame';
import { firstScreen, newPage, openBrowser, servePage, timeToSee } from './browser';
import { byTurns, median, rounds, type Figure } from './figures';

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

const tile = '[aria-label="Add Issue"]';

async function openHome(browser: Browser, server: StandIn): Promise<Page> {
  const page = await newPage(browser);
  await new App(page, server).startAtHome('many');
  await page.locator(tile).waitFor();
  return page;
}

/** From a stored session to the home, against an empty page. */
async function timesOfStart(browser: Browser, server: StandIn, empty: StandIn): Promise<[number, number]> {
  const [page, emptyPage] = [await openHome(browser, server), await newPage(browser)];
  return byTurns(
    15,
    () => timeToSee(page, server.origin, tile),
    () => timeToSee(emptyPage, empty.origin, firstScreen),
  );
}

/** The home of an owner whose data the phone keeps, 500 issues of the unit among them. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  const { world } = server;
  world.popups = false;
  const samples = world.issues.filter(({ unit_id }) => unit_id === 1006);
  world.issues = Array.from({ length: 500 }, (_, index) => ({ ...samples[index % samples.length]!, id: 10_000 + index }));
  const empty = await servePage('bench/empty', 'dist-bench-empty');
  const [browser, phone] = [await openBrowser(), await openBrowser(true)];

  const times = await timesOfStart(browser, server, empty);
  const timesOfPhone = await timesOfStart(phone, server, empty);
  const page = await openHome(browser, server);
  const picks: number[] = [];
  for (let turn = 0; turn < rounds(10); turn++) picks.push(await timeOfPick(page, turn % 2 ? 'A-30-01' : 'No. 14'));
  const pick = median(picks);
  await Promise.all([browser, phone, server, empty].map((each) => each.close()));
  const figure = { meaning: 'times an empty page', aim: 'at most 1.5' };
  return [
    { ...figure, name: 'Stored session to its home', ratio: times[0] / times[1], times },
    { ...figure, name: 'The same without a compiler', ratio: timesOfPhone[0] / timesOfPhone[1], times: timesOfPhone },
    { name: "Another unit's tiles", ratio: pick / frame, meaning: 'of a frame', aim: 'at most 1', times: [pick, frame] },
  ];
}
