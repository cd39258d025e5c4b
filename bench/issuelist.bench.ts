import type { Browser, Page } from '@playwright/test';
import { App } from '../e2e/app';
import { issueRecord } from '../server/defects';
import type { IssueRecord } from '../src/core/records';
import type { StandIn } from '../server/frame';
import { newPage, openBrowser, servePage } from './browser';
import { byTurns, type Figure } from './figures';

const statuses = ['Lodged', 'New', 'W.I.P', 'Completed', 'Close Internal'];

/** A page whose phone keeps a unit's issues; it has read them before, as the home does when it shows a unit. */
async function openPage(browser: Browser, server: StandIn, count: number): Promise<Page> {
  const page = await newPage(browser);
  await new App(page, server).startAtHome();
  const samples = server.world.issues.map((issue) => issueRecord(server.world, issue));
  const issues = Array.from({ length: count }, (_, id) => ({
    ...samples[id % samples.length],
    id,
    status_external: statuses[id % statuses.length],
    created_at: `${String(28 - (id % 28)).padStart(2, '0')}/03/2025`,
  }));
  await page.evaluate((list) => {
    window.phone.store.storeRecord('ISSUES_1', list);
    window.phone.cutConnection(true);
  }, issues as IssueRecord[]);
  return page;
}

/** From the opening of the list until its groups are drawn. */
async function timeToSeeGroups(page: Page): Promise<number> {
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const start = performance.now();
        const look = () => {
          if (document.body.textContent?.includes('Issue(s)')) resolve(performance.now() - start);
          else requestAnimationFrame(look);
        };
        window.phone.open('IssueListScreen', { unit_id: 1, unit_name: 'A-1' });
        requestAnimationFrame(look);
      }),
  );
  await page.evaluate(() => window.phone.open('HomeScreen'));
  await page.waitForFunction(() => !document.body.textContent?.includes('Issue(s)'));
  return time;
}

/** Megabytes that the page holds while the list shows. */
async function memoryOf(page: Page): Promise<number> {
  await page.evaluate(() => window.phone.open('IssueListScreen', { unit_id: 1, unit_name: 'A-1' }));
  await page.getByText('Issue(s)').first().waitFor();
  const line = await page.context().newCDPSession(page);
  await line.send('HeapProfiler.collectGarbage');
  const { usedSize } = await line.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

/** A list of 2,000 issues that the phone keeps, against one of 20. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  const browser = await openBrowser();
  const [long, short] = [await openPage(browser, server, 2000), await openPage(browser, server, 20)];
  const times = await byTurns(
    15,
    () => timeToSeeGroups(long),
    () => timeToSeeGroups(short),
  );
  const memory: [number, number] = [await memoryOf(long), await memoryOf(short)];
  await browser.close();
  await server.close();
  const figure = { meaning: 'times that of 20', aim: 'at most 1.5' };
  return [
    { ...figure, name: 'Groups of 2,000 issues', ratio: times[0] / times[1], times },
    { ...figure, name: 'Memory of 2,000 issues', aim: 'at most 2', ratio: memory[0] / memory[1], times: memory, unit: 'MB' },
  ];
}
