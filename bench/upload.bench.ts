import { App } from '../e2e/app';
import { newPage, openBrowser, servePage } from './browser';
import { median, rounds, type Figure } from './figures';

const rows = rounds(40);
const pause = 500;
const photos = ['1.jpg', '2.jpg', '3.jpg'];

/** Runs in the page: queues the defects with their photos. */
async function queue({ count, names, plan_id }: { count: number; names: string[]; plan_id: number }) {
  const { phone } = window;
  const database = await new Promise<IDBDatabase>((resolve) => {
    const request = indexedDB.open('files', 1);
    request.addEventListener('upgradeneeded', () => request.result.createObjectStore('photos'));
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

/** Runs in the page: uploads the queue to a server that answers at once, and tells when each row reached it. */
async function upload(): Promise<number[]> {
  const realFetch = window.fetch.bind(window);
  const arrivals: number[] = [];
  window.fetch = async (address, options) => {
    if (typeof address !== 'string' || !address.includes('/issue/addIssue')) return realFetch(address, options);
    arrivals.push(performance.now());
    return new Response(JSON.stringify({ AppData: { status: 'success' }, Data: { issue_id: 1000 + arrivals.length } }));
  };
  await window.phone.sync.startSyncData({ upload: true, done: '' });
  return arrivals;
}

/** Defects with three photos each: what a row takes beyond the server's answer and the pause before it. */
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
  const time = median(arrivals.slice(1).map((arrival, index) => arrival - (arrivals[index] ?? 0) - pause));
  return [
    {
      name: 'Work for a row of the upload',
      ratio: time / 20,
      meaning: 'of the time it may take',
      aim: 'at most 1',
      times: [time, 20],
    },
  ];
}
