import type { Locator } from '@playwright/test';
import { expect, type App } from './app';

/** A hand on the plans of the sample unit and its common areas. */

export const projectId = 101;
export const unitId = 1001;
export const width = 390;
export const unit = { type: 'internal', unit_id: unitId, unit_name: 'A-12-05', backPage: 'Home' };

export async function startInUnit(app: App) {
  await app.signIn();
  await app.start();
  await app.sees('HomeScreen');
  const names = { PROJECT_ID: projectId, PROJECT_NAME: 'Residensi', UNIT_ID: unitId, UNIT_NAME: 'A-12-05' };
  await app.phone(({ phone }, state) => Object.assign(phone.Global, state), names);
}

export async function connect(app: App, online: boolean) {
  await app.cutConnection(!online);
  await expect.poll(() => app.phone(({ phone }) => phone.Global.INTERNET)).toBe(online);
}

/** Where something lies once it moves no more: a screen slides in, and a new plan takes its place. */
export async function atRest(thing: Locator) {
  let before = await thing.boundingBox();
  for (;;) {
    await thing.page().waitForTimeout(100);
    const box = await thing.boundingBox();
    if (box && before && box.x === before.x && box.y === before.y && box.width === before.width) return box;
    before = box;
  }
}

/** Where a point of the plan picture lies on the page, at any zoom; the picture begins 28 points below the upper edge. */
export async function onPage({ page, server }: App, planId: number, point: { x: number; y: number }) {
  const plan = server.world.plan(planId);
  const frame = await atRest(page.getByTestId('plan'));
  const strip = (28 * frame.width) / width;
  return {
    x: frame.x + (frame.width * point.x) / plan.width,
    y: frame.y + strip + ((frame.height - strip) * point.y) / plan.height,
  };
}

export const middleOf = ({ server }: App, planId: number, room: string) => {
  const { pos_x, pos_y, id } = server.world.plan(planId).locations.find(({ name }) => name === room)!;
  return { id, x: pos_x, y: pos_y };
};

/** Taps the middle of a room, or beside it by some plan pixels. */
export async function tapRoom(app: App, planId: number, room: string, beside = 0) {
  const middle = middleOf(app, planId, room);
  const at = await onPage(app, planId, { x: middle.x + beside, y: middle.y });
  await app.page.touchscreen.tap(at.x, at.y);
  return at;
}
