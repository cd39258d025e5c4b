import { expect, test, type App } from './app';
import { reads, says, stopDatabase } from './hand';
import { addPhoto, choose, openForm, submit } from './onForm';
import { connect, middleOf, projectId, startInUnit, unit, unitId } from './onPlan';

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

test('a defect that a slow server still stores when the app is closed is not sent again', async ({ app, server }) => {
  const path = '/owner/issue/addIssue';
  const sent = () => server.received.filter((each) => each.path === path).length;
  const arrived = () => server.world.issues.filter(({ remarks }) => remarks === 'Dripping tap').length;
  const defect = {
    plan_id: unitId,
    location_id: middleOf(app, unitId, 'Kitchen').id,
    issue_setting_id: 50101,
    position_x: 10,
    position_y: 10,
    comment: 'Dripping tap',
    os: 'AND',
    action: 'Add_Issue' as const,
    ref_code: '',
  };
  await startInUnit(app);
  await app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), defect);
  server.faults.push({ path, kind: 'slow', milliseconds: 12_000 });
  await app.phone(({ phone }) => void phone.sync.startSyncData({ upload: true, done: 'All sent.' }));
  await expect.poll(sent).toBe(1);
  await startInUnit(app);
  await upload(app, '1 item was not submitted.');
  expect(arrived()).toBe(0);
  await expect.poll(arrived, { timeout: 20_000 }).toBe(1);
  await upload(app, 'All sent.');
  expect([sent(), arrived()]).toEqual([1, 1]);
});

for (const end of ['the app was closed', 'the form was closed by the end of the session'])
  test(`an issue that arrived as ${end} is not told as one that was never submitted`, async ({ app, page, server }) => {
    const arrived = () => server.world.issues.filter(({ remarks }) => remarks === 'Dripping tap').length;
    const list = { ...unit, project_id: projectId };
    await startInUnit(app);
    await openForm(app, { id: unitId }, 'Kitchen');
    await choose(app, 'Plumbing & Sanitary', 'Basin', 'Slow drainage');
    await page.getByLabel('Remark(s)').fill('Dripping tap');
    await addPhoto(app);
    let fail = (): void => undefined;
    const failed = new Promise<void>((resolve) => (fail = resolve));
    await page.route(/addIssue/, async (route) => {
      await route.fetch();
      await failed;
      await route.abort().catch(() => undefined);
    });
    await submit(app, 'Are you sure to add this issue?');
    await expect.poll(arrived).toBe(1);
    if (end.startsWith('the app')) await startInUnit(app);
    else await app.open('HomeScreen');
    // Nor as submitted, where there is no reception.
    await connect(app, false);
    await app.open('IssueListScreen', list);
    await expect(page.getByText("We don't know if your last submission arrived.")).toBeVisible();
    await connect(app, true);
    await openForm(app, { id: unitId }, 'Kitchen');
    await expect(page.getByText('The issue that you sent last has arrived.')).toBeVisible();
    // What the phone learns of that try only now is old.
    fail();
    // Nor while a slow phone still reads its database.
    await stopDatabase(app);
    await app.open('IssueListScreen', list);
    await expect(page.getByRole('button', { name: 'Add Issue' })).toBeVisible();
    await expect(page.getByText("We don't know")).toHaveCount(0);
    await startInUnit(app);
    await openForm(app, { id: unitId }, 'Kitchen');
    await choose(app, 'Plumbing & Sanitary', 'Basin', 'Slow drainage');
  });
