import { App } from '../e2e/app';
import { newPage, openBrowser, servePage } from './browser';
import { rounds, type Figure } from './figures';

/** The frames of the tap game while somebody plays it, on a processor that is slowed four times. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench', 'lumo');
  const browser = await openBrowser();
  const page = await newPage(browser);
  const app = new App(page, server);
  await app.startAtHome();
  await app.open('GamePlayScreen', { reward_id: 1, current_step: 1, rewardItem: { id: 1, task_score: 100 } });
  await page.getByRole('button', { name: 'Alien' }).waitFor();
  const line = await page.context().newCDPSession(page);
  await line.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const frames = await page.evaluate(
    (count) =>
      new Promise<number[]>((resolve) => {
        const times: number[] = [];
        const tap = (cell: Element | null) => {
          for (const kind of ['mousedown', 'mouseup', 'click'])
            cell?.dispatchEvent(new MouseEvent(kind, { bubbles: true, cancelable: true, button: 0 }));
        };
        const next = (time: number) => {
          times.push(time);
          // Four taps in a second.
          if (times.length % 15 === 0) tap(document.querySelector('[aria-label^="Alien"]'));
          if (times.length <= count) requestAnimationFrame(next);
          else resolve(times.slice(1).map((each, index) => each - (times[index] ?? 0)));
        };
        requestAnimationFrame(next);
      }),
    rounds(1200),
  );
  const score = await page.getByText(/^Score: /).textContent();
  await Promise.all([browser, server].map((each) => each.close()));
  if (score === 'Score: 0' && frames.length > 100) throw new Error('Nobody has played');
  frames.sort((a, b) => a - b);
  const figure = (name: string, share: number, limit: number): Figure => {
    const time = frames[Math.floor((frames.length - 1) * share)] ?? 0;
    return { name, ratio: time / limit, meaning: 'of what it may take', aim: 'at most 1', times: [time, limit] };
  };
  return [figure('Frame of the tap game', 0.5, 17), figure('The 99th of a hundred', 0.99, 34)];
}
