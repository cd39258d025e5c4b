import { firstScreen, newPage, openBrowser, servePage, timeToSee } from './browser';
import { byTurns, type Figure } from './figures';

/** The splash picture stays this long before the sign-in screen opens. */
const prescribedWait = 1200;

/** The start of the app until its first screen, the sign-in screen, against an empty page of the same framework. */
export async function measure(): Promise<Figure[]> {
  const app = await servePage('.', 'dist-bench');
  const empty = await servePage('bench/empty', 'dist-bench-empty');
  const browser = await openBrowser();
  const timeOfStart = async (address: string, selector: string) => {
    const page = await newPage(browser);
    const time = await timeToSee(page, address, selector);
    await page.close();
    return time;
  };
  const times = await byTurns(
    9,
    async () => (await timeOfStart(app.origin, 'input')) - prescribedWait,
    () => timeOfStart(empty.origin, firstScreen),
  );
  await browser.close();
  await Promise.all([app.close(), empty.close()]);
  return [
    { name: 'Start to first screen', ratio: times[0] / times[1], meaning: 'times an empty page', aim: 'at most 1.5', times },
  ];
}
