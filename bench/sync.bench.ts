import type { Page } from '@playwright/test';
import { App } from '../e2e/app';
import { newPage, openBrowser, servePage } from './browser';
import { rounds, type Figure } from './figures';

const perUnit = rounds(100);
const photo = '/media/defects/wall-crack.jpg';

/** Runs in the page: synchronises the units without the pauses between requests. */
async function synchronise(units: { project_id: number; plan_id: number; name: string }[]): Promise<number> {
  const usual = window.setTimeout.bind(window);
  // The browser lets no timer end at once; a message arrives at once.
  const skip = (run: () => void) => {
    const { port1, port2 } = new MessageChannel();
    port1.addEventListener('message', run);
    port1.start();
    port2.postMessage('');
  };
  const hasty = (run: () => void, time?: number) => (time === 500 || time === 1000 ? skip(run) : usual(run, time));
  Object.assign(window, { setTimeout: hasty });
  const start = performance.now();
  await window.phone.sync.startSyncData({ upload: false, units, done: 'Done.' });
  const time = performance.now() - start;
  Object.assign(window, { setTimeout: usual });
  return time;
}

/** Runs in the page: fetches the same, one after another, and keeps nothing. */
async function download(requests: { address: string; body: string | null }[]): Promise<number> {
  const start = performance.now();
  for (const { address, body } of requests) {
    const reply = await fetch(address, { cache: 'no-store', ...(body && { method: 'POST', body }) });
    await reply.arrayBuffer();
  }
  return performance.now() - start;
}

/** What the page holds once all that nobody needs any more is gone. */
async function heldMemory(page: Page): Promise<number> {
  const line = await page.context().newCDPSession(page);
  await line.send('HeapProfiler.collectGarbage');
  const { usedSize } = await line.send('Runtime.getHeapUsage');
  return usedSize / 1_048_576;
}

/** Ten units with 100 issues each and three photos to an issue, against their bare downloads. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  const { world } = server;
  const units = world.projects.flatMap((project) => project.units).slice(0, 10);
  const [sample] = world.issues;
  if (!sample) throw new Error('There is no issue');
  for (const unit of units) unit.owners = ['owner'];
  world.issues = units.flatMap((unit) =>
    Array.from({ length: perUnit }, () => {
      const id = world.newId();
      const before = [1, 2, 3].map((place) => ({ ...sample.before[0]!, id: id * 3 + place, image: `${photo}?${id}-${place}` }));
      return { ...sample, id, unit_id: unit.id, before, after: [] };
    }),
  );

  const browser = await openBrowser();
  const page = await newPage(browser);
  const requests: { address: string; body: string | null }[] = [];
  page.on('request', (request) => requests.push({ address: request.url(), body: request.postData() }));
  await new App(page, server).startAtHome();
  await page.getByTestId('chosen-unit').waitFor();
  const before = await heldMemory(page);
  requests.length = 0;
  const ours = await page.evaluate(
    synchronise,
    units.map(({ id, project_id, name }) => ({ project_id, plan_id: id, name })),
  );
  const held = (await heldMemory(page)) - before;
  const fetched = requests.filter(({ address }) => address.startsWith(server.origin));
  if (fetched.length < units.length * perUnit * 3) throw new Error(`Only ${fetched.length} requests were sent`);
  const bare = await page.evaluate(download, fetched.slice());
  await browser.close();
  await server.close();
  return [
    {
      name: 'Synchronising ten units',
      ratio: ours / bare,
      meaning: 'times their bare downloads',
      aim: 'at most 1.5',
      times: [ours, bare],
    },
    { name: 'Memory that it leaves', ratio: held, meaning: 'MB', aim: 'no more for more photos', times: [held, 0], unit: 'MB' },
  ];
}
