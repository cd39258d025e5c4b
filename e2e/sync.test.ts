import { expect, test, type App } from './app';
import { reads, says } from './hand';
import { addPhoto, choose, openForm, submit } from './onForm';
import { connect, startInUnit, unit } from './onPlan';

/** Uploads the queue and closes the alert that tells how it went. */
async function upload(app: App, told: string) {
  await app.phone(({ phone }) => void phone.sync.startSyncData({ upload: true, done: 'All sent.' }));
  await reads(app, told);
}

test('a defect of a common area arrives once with its photo, though the app was closed and an answer got lost', async ({
  app,
  page,
  server,
}) => {
  const { world } = server;
  const site = world.plans.find(({ name }) => name.includes('Site'))!;
  const common = { ...unit, type: 'commonarea', backPage: undefined };
  const arrived = () => world.issues.filter(({ remarks }) => remarks === 'The swing is loose');
  await startInUnit(app);
  await openForm(app, site, 'Playground', common);
  await connect(app, false);
  await openForm(app, site, 'Playground', common);
  await choose(app, 'Common Facilities', 'Equipment', 'Damaged');
  await page.getByLabel('Remark(s)').fill('The swing is loose');
  await addPhoto(app);
  await submit(app, 'Are you sure to add this issue?');
  await says(app, 'Issue created successfully');

  await connect(app, true);
  await app.startAtHome();
  server.faults.push({ path: '/owner/issue/addIssue', kind: 'drop reply' });
  await upload(app, 'All sent.');
  expect(arrived()).toHaveLength(1);
  const [photo, ...others] = arrived()[0]!.before;
  expect(others).toEqual([]);
  expect(world.files.get(photo!.image)!.content.subarray(1, 4).toString()).toBe('PNG');
  expect(await app.phone(({ phone }) => phone.queue.pendingRows())).toEqual([]);
});
