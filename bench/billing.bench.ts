import type { Browser, Page } from '@playwright/test';
import { App } from '../e2e/app';
import { day } from '../server/data/dates';
import type { StandIn } from '../server/frame';
import { newPage, openBrowser, servePage } from './browser';
import { byTurns, type Figure } from './figures';

/** Gives a unit so many bills to pay, and opens a page for its owner. */
async function openPage(browser: Browser, server: StandIn, unit_id: number, count: number): Promise<Page> {
  const [sample] = server.world.bills;
  if (!sample) throw new Error('The sample data has no bill');
  const bills = Array.from({ length: count }, (_, id) => ({
    ...sample,
    unit_id,
    invoice_number: `INV-${unit_id}-${id}`,
    invoice_date: day(-(id % 300)),
    due_date: day(30 - (id % 100)),
  }));
  server.world.bills = [...server.world.bills.filter((bill) => bill.unit_id !== unit_id), ...bills];
  const page = await newPage(browser);
  await new App(page, server).startAtHome();
  await page.waitForLoadState('networkidle');
  return page;
}

/** From the moment when the reply has arrived until its bills are drawn. */
async function timeToSeeBills(page: Page, unit_id: number, project_id: number): Promise<number> {
  const time = await page.evaluate(
    (unit) =>
      new Promise<number>((resolve) => {
        performance.clearResourceTimings();
        const replies = () => performance.getEntriesByType('resource') as PerformanceResourceTiming[];
        const look = () => {
          const reply = replies().find(({ name }) => name.includes('getInvoice'));
          if (reply && document.body.textContent?.includes(`#INV-${unit.unit_id}`))
            resolve(performance.now() - reply.responseEnd);
          else requestAnimationFrame(look);
        };
        window.phone.open('BillingManagementScreen', unit);
        requestAnimationFrame(look);
      }),
    { unit_id, project_id },
  );
  await page.evaluate(() => window.phone.open('HomeScreen'));
  await page.waitForFunction((id) => !document.body.textContent?.includes(`#INV-${id}`), unit_id);
  return time;
}

/** A unit with 1,000 bills to pay, against one with 20. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  // The screen has opened by then, whatever the size of the reply.
  server.faults.push({ path: '/bms/getInvoice', kind: 'slow', milliseconds: 600, times: Infinity });
  const browser = await openBrowser();
  const [long, short] = [await openPage(browser, server, 1001, 1000), await openPage(browser, server, 1012, 20)];
  const times = await byTurns(
    15,
    () => timeToSeeBills(long, 1001, 101),
    () => timeToSeeBills(short, 1012, 102),
  );
  await browser.close();
  await server.close();
  return [{ name: '1,000 bills to pay', ratio: times[0] / times[1], meaning: 'times that of 20', aim: 'at most 1.5', times }];
}
