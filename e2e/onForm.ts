import { issueRecord } from '../server/defects';
import { toJson } from '../server/frame';
import type { Issue } from '../server/world';
import { expect, type App } from './app';
import { reads } from './hand';
import { tapRoom, unit } from './onPlan';

/** A hand on the issue form. */

const picture = 'server/media/plans/type-a.png';

/** The issue as the lists hand it to its details. */
export const record = ({ server }: App, issue: Issue) =>
  JSON.parse(toJson(issueRecord(server.world, issue), server.origin)) as object;

/** Opens the form for a room of a plan. */
export async function openForm(app: App, plan: { id: number }, room: string, params: object = unit) {
  await app.open('PlanScreen', params);
  await tapRoom(app, plan.id, room);
  await app.page.getByRole('button', { name: 'Next', exact: true }).click();
  await app.sees('AddIssueScreen');
}

/** Chooses category, type and issue; each list follows by itself. */
export async function choose({ page }: App, ...names: string[]) {
  await page.getByRole('button', { name: /^Category/ }).click();
  for (const name of names) await page.getByRole('button', { name, exact: true }).click();
}

/** Adds a photo, with a line drawn on it. */
export async function addPhoto(app: App, source = 'Choose From Library') {
  const { page } = app;
  const photos = await page.getByRole('button', { name: /^Photo \d/ }).count();
  await page.getByRole('button', { name: 'Upload Image' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: source }).click();
  await (await chooser).setFiles(picture);
  const pad = (await page.getByLabel('Drawing').boundingBox())!;
  await page.mouse.move(pad.x + pad.width / 4, pad.y + pad.height / 2);
  await page.mouse.down();
  await page.mouse.move(pad.x + pad.width / 2, pad.y + pad.height / 2, { steps: 5 });
  await page.mouse.up();
  await page.getByRole('button', { name: 'SAVE' }).click();
  await expect(page.getByRole('button', { name: /^Photo \d/ })).toHaveCount(photos + 1);
}

export async function submit(app: App, question: string) {
  await app.page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, question, 'YES');
}
