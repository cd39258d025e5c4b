import { expect, test, type App } from './app';
import { reads, says } from './hand';
import { addPhoto, choose, openForm, submit } from './onForm';
import { connect, startInUnit, unitId } from './onPlan';

const defect = {
  plan_id: 7,
  location_id: 1,
  issue_setting_id: 1,
  position_x: 1,
  position_y: 1,
  comment: 'Cracked tile',
  os: 'AND',
  action: 'Add_Issue' as const,
  ref_code: '',
};

const queue = (app: App, comment = defect.comment) =>
  app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), { ...defect, comment });
const waiting = (app: App) => app.phone(async ({ phone }) => (await phone.queue.pendingRows()).map(({ data }) => data.comment));

async function restart({ page }: App) {
  await page.reload();
  await page.waitForFunction(() => 'phone' in window);
}

/** Leaves the page so many bytes of storage; without a number as much as there is. */
async function leaveRoom({ page, server }: App, room?: number) {
  const used = await page.evaluate(async () => (await navigator.storage.estimate()).usage ?? 0);
  const line = await page.context().newCDPSession(page);
  await line.send('Storage.overrideQuotaForOrigin', {
    origin: server.origin,
    quotaSize: room === undefined ? undefined : used + room,
  });
}

test('what was queued outlives a reload, even in the middle of a write', async ({ app }) => {
  await app.start();
  for (let count = 1; count <= 5; count++) {
    expect(await queue(app)).toBe('OK');
    await app.phone(
      ({ phone }) => void phone.queue.saveLocationSettings(1, 1, [{ location_id: 1, data: 'x'.repeat(2_000_000) }]),
    );
    await restart(app);
    expect(await waiting(app)).toHaveLength(count);
  }
});

test('full storage is named, and nothing that was promised is missing once there is room', async ({ app, page, server }) => {
  const full = 'The storage of this phone is full.';
  // Even the first start finds no room.
  await page.goto(`${server.origin}/settings.json`);
  await leaveRoom(app, 1000);
  await app.start();
  expect(await queue(app)).toContain(full);
  await leaveRoom(app);
  expect(await queue(app, 'first')).toBe('OK');

  await leaveRoom(app, 30_000);
  const kept = ['first'];
  for (const comment of ['x'.repeat(100_000), 'second', 'y'.repeat(20_000), 'third'])
    if ((await queue(app, comment)) === 'OK') kept.push(comment);
  await restart(app);
  expect(await waiting(app)).toEqual(kept);
});

test('a photo that could not be kept is missed at once', async ({ app, page }) => {
  await startInUnit(app);
  await openForm(app, { id: unitId }, 'Kitchen');
  // As on a full disk: the request succeeds, its transaction doesn't.
  await page.evaluate(() => {
    const put = Reflect.get(IDBObjectStore.prototype, 'put') as IDBObjectStore['add'];
    IDBObjectStore.prototype.put = function (this: IDBObjectStore, ...values) {
      const request = put.apply(this, values);
      request.addEventListener('success', () => this.transaction.abort());
      return request;
    };
  });
  await addPhoto(app).catch(() => undefined);
  await says(app, 'The picture could not be saved.');
});

test('a defect that was changed after its answer was lost arrives once, as it is now, from the form and from the queue', async ({
  app,
  page,
  server,
}) => {
  const { world } = server;
  const before = world.issues.length;
  const lodgeInVain = async (remark: string) => {
    await openForm(app, { id: unitId }, 'Kitchen');
    await choose(app, 'Electrical', 'Power Point', 'No power');
    await page.getByLabel('Remark(s)').fill(remark);
    await addPhoto(app);
    server.faults.push({ path: '/owner/issue/addIssue', kind: 'code', late: true });
    await submit(app, 'Are you sure');
    await reads(app, 'Something went wrong');
    await page.getByLabel('Remark(s)').fill(`${remark}, all of them`);
    await addPhoto(app);
  };
  await startInUnit(app);
  await lodgeInVain('Loose sockets');
  await submit(app, 'Are you sure');
  await reads(app, 'Issue created successfully.');

  await lodgeInVain('Dead sockets');
  await connect(app, false);
  await submit(app, 'Are you sure');
  await app.answer('OK');
  await connect(app, true);
  await app.phone(({ phone }) => void phone.sync.startSyncData({ upload: true, done: 'All sent.' }));
  await says(app, 'All sent.');
  expect(world.issues.slice(before)).toMatchObject([
    { remarks: 'Loose sockets, all of them', before: [{}, {}] },
    { remarks: 'Dead sockets, all of them', before: [{}, {}] },
  ]);
});

test('what waits for a unit that the owner no longer has stands under Pending, where it can be removed', async ({
  app,
  page,
}) => {
  await app.startAtHome();
  const sold = { ...defect, location_name: 'Kitchen', unit_name: { plan: '', unit_name: 'B-3-1' } };
  await app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), sold);
  await page.getByRole('button', { name: 'My Issue List' }).click();
  await page.getByRole('tab', { name: 'Pending' }).click();
  await app.shot('sold');
  await page.getByTestId('issue').click();
  await page.getByRole('button', { name: 'Remove Offline Data' }).click();
  await app.answer('YES');
  await says(app, 'Deleted successfully.');
  expect(await waiting(app)).toEqual([]);

  // Nor does it stand among the items of another project.
  for (const project_id of [101, 999])
    await app.phone(({ phone }, [data, origin]) => phone.queue.addIssue_Offline(data, false, undefined, origin), [
      defect,
      { project_id },
    ] as const);
  await app.open('SyncPendingActionScreen');
  await expect(page.getByRole('heading', { name: '-', exact: true })).toBeVisible();
});
