import { App } from '../e2e/app';
import { newPage, openBrowser, servePage } from './browser';
import { median, type Figure } from './figures';

const rows = 100;
const photos = ['1.jpg', '2.jpg', '3.jpg'];

/** Runs in the page: queues the defects with their photos. */
async function queue({ count, names, plan_id }: { count: number; names: string[]; plan_id: number }) {
  const { phone } = window;
  const database = await new Promise<IDBDatabase>((resolve) => {
    const request = indexedDB.open('files', 1);
    request.addEventListener('upgradeneeded', () =>
      ['photos', 'pictures'].forEach((folder) => request.result.createObjectStore(folder)),
    );
    request.addEventListener('success', () => resolve(request.result));
  });
  const folder = database.transaction('photos', 'readwrite').objectStore('photos');
  const lists = Array.from({ length: count }, (_, row) => names.map((name) => `${row}-${name}`));
  for (const image of lists.flat()) folder.put(new Blob([new Uint8Array(300_000)], { type: 'image/jpeg' }), image);
  for (const [row, images] of lists.entries()) {
    const data = {
      plan_id,
      location_id: 1,
      issue_setting_id: 1,
      position_x: row,
      position_y: row,
      comment: 'Beside the handle, on the inner side',
      os: 'AND',
      action: 'Add_Issue' as const,
      ref_code: `101_${row}`,
    };
    await phone.queue.addIssue_Offline(data, true, images);
  }
}

/** Runs in the page: the server answers at once and pauses take no time, so that only the app's own work is left. */
async function upload(): Promise<number[]> {
  const { fetch: realFetch, setTimeout: realTimeout } = window;
  const arrivals: number[] = [];
  window.fetch = async (address, options) => {
    if (!String(address).includes('/issue/addIssue')) return realFetch(address, options);
    arrivals.push(performance.now());
    return new Response(JSON.stringify({ AppData: { status: 'success' }, Data: { issue_id: 1000 + arrivals.length } }));
  };
  const atOnce = (run: () => void) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = run;
    port2.postMessage('');
  };
  window.setTimeout = ((run: () => void, time?: number, ...more: unknown[]) =>
    time === 500 ? atOnce(run) : realTimeout(run, time, ...more)) as typeof setTimeout;
  await window.phone.sync.start({ upload: true, done: '' });
  return arrivals;
}

/** The upload of 100 defects with three photos each, under the progress that the user sees. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  const browser = await openBrowser();
  const page = await newPage(browser);
  await new App(page, server).startAtHome();
  const unit = server.world.project(101).units[0]!;
  await page.evaluate(queue, { count: rows, names: photos, plan_id: unit.id });
  await page.evaluate(({ id, name }) => window.phone.open('IssueListScreen', { unit_id: id, unit_name: name }), unit);
  await page.getByText('Issue(s)').first().waitFor();
  const arrivals = await page.evaluate(upload);
  await browser.close();
  await server.close();
  if (arrivals.length !== rows) throw new Error(`${arrivals.length} of ${rows} rows were sent`);
  const time = median(arrivals.slice(1).map((arrival, index) => arrival - (arrivals[index] ?? 0)));
  return [
    { name: 'Row of the upload', ratio: time / 20, meaning: 'of the time it may take', aim: 'at most 1', times: [time, 20] },
  ];
}
