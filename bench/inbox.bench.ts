import type { Browser, Page } from '@playwright/test';
import { App } from '../e2e/app';
import type { StandIn } from '../server/frame';
import { newPage, openBrowser, servePage } from './browser';
import { byTurns, type Figure } from './figures';

/** The page of a user whose only unit has so many messages. */
async function openPage(browser: Browser, server: StandIn, username: string, unit_id: number, count: number): Promise<Page> {
  const [sample] = server.world.notifications;
  if (!sample) throw new Error('The sample data has no message');
  const messages = Array.from({ length: count }, (_, id) => ({
    ...sample,
    unit_id,
    id,
    message: `Message ${id} of the office.`,
  }));
  server.world.notifications.push(...messages);
  const page = await newPage(browser);
  await new App(page, server).startAtHome(username);
  await page.waitForLoadState('networkidle');
  return page;
}

/** From the press that opens the inbox until its first messages are drawn. */
async function timeToSeeMessages(page: Page): Promise<number> {
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        // As on the first look: nothing of it is kept yet.
        window.phone.store.removeData('NOTIFICATION');
        const start = performance.now();
        const look = () => {
          if (document.body.textContent?.includes('Message 1 of')) resolve(performance.now() - start);
          else requestAnimationFrame(look);
        };
        window.phone.open('InboxScreen');
        look();
      }),
  );
  await page.evaluate(() => window.phone.open('HomeScreen'));
  await page.waitForFunction(() => !document.body.textContent?.includes('Message 1 of'));
  return time;
}

/** An inbox of 500 messages against one of 20. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  const browser = await openBrowser();
  const long = await openPage(browser, server, 'single', 1004, 500);
  const short = await openPage(browser, server, 'joint', 1001, 20);
  const times = await byTurns(
    15,
    () => timeToSeeMessages(long),
    () => timeToSeeMessages(short),
  );
  await browser.close();
  await server.close();
  return [{ name: 'Inbox of 500 messages', ratio: times[0] / times[1], meaning: 'times that of 20', aim: 'at most 1.5', times }];
}
