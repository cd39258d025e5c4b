import type { Browser, Page } from '@playwright/test';
import { App } from '../e2e/app';
import { day } from '../server/data/dates';
import type { StandIn } from '../server/frame';
import { newPage, openBrowser, servePage } from './browser';
import { byTurns, type Figure } from './figures';

/** A page with a unit that expects so many visits. */
async function openPage(browser: Browser, server: StandIn, unit_id: number, count: number): Promise<Page> {
  const [sample] = server.world.visits;
  if (!sample) throw new Error('The sample data has no visit');
  const visits = Array.from({ length: count }, (_, id) => ({ ...sample, unit_id, id, expected_arrival_date: day(id % 300) }));
  server.world.visits = [...server.world.visits.filter((visit) => visit.unit_id !== unit_id), ...visits];
  const page = await newPage(browser);
  const app = new App(page, server);
  await app.startAtHome();
  await page.waitForLoadState('networkidle');
  await app.phone(({ phone }, id) => void (phone.Global.UNIT_ID = String(id)), unit_id);
  return page;
}

/** From the moment when the reply has arrived until its rows are drawn. */
async function timeToSeeRows(page: Page): Promise<number> {
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        performance.clearResourceTimings();
        const replies = () => performance.getEntriesByType('resource') as PerformanceResourceTiming[];
        const look = () => {
          const reply = replies().find(({ name }) => name.includes('upcomingVisitor'));
          if (reply && document.body.textContent?.includes('Registered On')) resolve(performance.now() - reply.responseEnd);
          else requestAnimationFrame(look);
        };
        window.phone.open('VisitorManagementScreen', {});
        requestAnimationFrame(look);
      }),
  );
  await page.evaluate(() => window.phone.open('HomeScreen'));
  await page.waitForFunction(() => !document.body.textContent?.includes('Registered On'));
  return time;
}

/** A list of 2,000 records from the server, against one of 20. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  // The screen has opened by then, whatever the size of the reply.
  server.faults.push({ path: '/visitor/upcomingVisitor', kind: 'slow', milliseconds: 600, times: Infinity });
  const browser = await openBrowser();
  const [long, short] = [await openPage(browser, server, 1001, 2000), await openPage(browser, server, 1011, 20)];
  const times = await byTurns(
    15,
    () => timeToSeeRows(long),
    () => timeToSeeRows(short),
  );
  await browser.close();
  await server.close();
  return [{ name: 'Rows of 2,000 records', ratio: times[0] / times[1], meaning: 'times that of 20', aim: 'at most 1.5', times }];
}
