import type { Page } from '@playwright/test';
import type { PlanLocation } from '../src/core/records';
import { fitPlan, locationAt } from '../src/defects/planGeometry';
import { newPage, openBrowser, servePage } from './browser';
import { median, type Figure } from './figures';

/** A plan of 200 rooms, each an L with six corners. */
const side = 100;
const columns = 20;
const rooms: PlanLocation[] = Array.from({ length: 200 }, (_, index) => {
  const [left, top] = [(index % columns) * side, Math.floor(index / columns) * side];
  const corners = [
    [0, 0],
    [90, 0],
    [90, 40],
    [40, 40],
    [40, 90],
    [0, 90],
  ];
  return {
    id: index + 1,
    name: `Room ${index + 1}`,
    pos_x: left + 20,
    pos_y: top + 20,
    points: corners.map(([x = 0, y = 0]) => ({ x: left + x, y: top + y })),
  };
});
const plan = { width: columns * side, height: 10 * side, location: rooms };

function timeOfTap(): number {
  const fit = fitPlan(plan, { width: 390, height: 601 })!;
  const times = Array.from({ length: 2000 }, (_, round) => {
    const start = performance.now();
    // The first room is looked at last.
    locationAt(fit, rooms, { x: 2 + (round % 10), y: 30 });
    return performance.now() - start;
  });
  return median(times);
}

/** The time from frame to frame while something goes on. */
async function timeOfFrame(page: Page, go: () => Promise<void>): Promise<number> {
  await page.evaluate(() => {
    const frames: number[] = [];
    Object.assign(window, { frames });
    const count = (now: number) => {
      frames.push(now);
      requestAnimationFrame(count);
    };
    requestAnimationFrame(count);
  });
  await go();
  const frames = await page.evaluate(() => (window as unknown as { frames: number[] }).frames);
  return median(frames.slice(1).map((now, index) => now - (frames[index] ?? 0)));
}

async function timeOfPanningAndZooming(): Promise<number> {
  const server = await servePage('.', 'dist-bench');
  const browser = await openBrowser();
  const page = await newPage(browser);
  await page.goto(server.origin);
  await page.waitForFunction(() => window.phone?.routeInFront() === 'LoginScreen');
  await page.evaluate(
    (stored) => {
      const { phone } = window;
      phone.store.storeRecord('PLAN_UNIT_1', stored);
      phone.cutConnection(true);
      phone.open('PlanScreen', { type: 'internal', unit_id: 1 });
    },
    { ...plan, image: server.world.plan(1001).image.replace('/media', `${server.origin}/media`) },
  );
  await page.getByTestId('plan').waitFor();
  const time = await timeOfFrame(page, async () => {
    await page.mouse.move(195, 400);
    for (let turn = 0; turn < 40; turn++) await page.mouse.wheel(0, turn < 20 ? -60 : 50);
    await page.mouse.down();
    for (let step = 0; step < 120; step++) await page.mouse.move(195 + 90 * Math.sin(step / 8), 400 + 90 * Math.cos(step / 6));
    await page.mouse.up();
  });
  await browser.close();
  await server.close();
  return time;
}

/** A plan with 200 locations under the finger. */
export async function measure(): Promise<Figure[]> {
  const tap = timeOfTap();
  const frame = await timeOfPanningAndZooming();
  return [
    { name: 'Tap finds its location', ratio: tap, meaning: 'of the time it may take', aim: 'at most 1', times: [tap, 1] },
    {
      name: 'Frame of a moving plan',
      ratio: frame / 20,
      meaning: 'of the time it may take',
      aim: 'at most 1',
      times: [frame, 20],
    },
  ];
}
