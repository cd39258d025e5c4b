import type { Upload } from '../server/frame';
import type { IssueFormParams } from '../src/defects/AddIssueScreen';
import type { IssueRecord } from '../src/core/records';
import { brands, expect, test } from './app';
import { press, reads, says, slowDatabase, stopDatabase } from './hand';
import { addPhoto, choose, openForm, record, submit } from './onForm';
import { connect, middleOf, projectId, startInUnit, tapRoom, unit, unitId } from './onPlan';
import { addPicture } from './pictures';

/** Width and height of a PNG. */
const sizeOf = ({ content }: Upload) => [content.readUInt32BE(16), content.readUInt32BE(20)];

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('a defect is lodged, edited and deleted', async ({ app, page, server }) => {
      const { world } = server;
      const lastSent = (path: string) => server.received.filter((each) => each.path === path).at(-1)!.fields;
      await startInUnit(app);
      const plan = world.plan(unitId);
      await openForm(app, plan, 'Kitchen');
      await app.shot('form-empty');
      await page.getByRole('button', { name: /^Issue - Select/ }).click();
      await reads(app, '- Select Type -');
      await choose(app, 'Built-in Cabinet', 'Kitchen Cabinet');
      await page.getByTestId('layer-ground').click({ position: { x: 5, y: 5 } });
      await page.getByLabel('Remark(s)').fill("The door's hinge is loose");
      await addPhoto(app);
      await addPhoto(app, 'Take Photo');
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, 'Please do not leave the issue empty.');
      await app.shot('form-issue-missing');
      await page.getByRole('button', { name: /^Issue - Select/ }).click();
      await page.getByRole('button', { name: 'Door misaligned' }).click();
      await app.shot('form-full');
      await submit(app, 'Are you sure to add this issue?');
      await says(app, 'Issue created successfully.\n\nOur team looks at new issues');

      const issue = world.issues.at(-1)!;
      const { id: location_id } = middleOf(app, unitId, 'Kitchen');
      const lodged = lastSent('/owner/issue/addIssue');
      expect(issue).toMatchObject({
        plan_id: unitId,
        location_id,
        setting_id: 50101,
        pos_x: lodged.position_x as string,
        remarks: "The door's hinge is loose",
        status: 'Lodged',
      });
      expect(Object.keys(lodged)).toEqual([
        'plan_id',
        'location_id',
        'issue_setting_id',
        'position_x',
        'position_y',
        'comment',
        'os',
        'image',
        'imei',
      ]);
      const [photo] = lodged.image as Upload[];
      expect([photo?.name, photo?.type, Math.max(...sizeOf(photo!))]).toEqual(['issue.jpg', 'image/jpeg', 700]);
      expect(issue.before).toHaveLength(2);
      await app.answer('OK');
      await app.sees('IssueListScreen');

      await app.phone(({ phone }) => void (phone.Global.CLEARANCE_LETTER = true));
      await app.open('IssueDetailsScreen', { data: record(app, issue) });
      await expect(page.getByTestId('page Issue Details').getByText('Door misaligned')).toBeVisible();
      await app.shot('details');
      await page.getByRole('button', { name: 'Issue photo 1' }).click();
      await app.sees('ZoomView');
      await page.getByRole('button', { name: 'Close' }).last().click();
      await app.sees('IssueDetailsScreen');
      await page.getByRole('button', { name: 'Edit Issue' }).click();
      await page.getByRole('button', { name: 'Next', exact: true }).click();
      await expect(page.getByText('Edit Details')).toBeVisible();
      await app.shot('form-edit');
      const [removed, kept] = issue.before.map(({ id }) => id);
      await page.getByRole('button', { name: 'Photo 1' }).click();
      await page.getByRole('button', { name: 'Remove Image' }).click();
      await addPhoto(app);
      // The new place of the defect offers no cabinets: it has to be described anew.
      await page.getByRole('button', { name: 'Reselect' }).click();
      await expect(page.getByTestId('page Edit Details')).toHaveCount(0);
      await tapRoom(app, unitId, 'Yard');
      await page.getByRole('button', { name: 'Next', exact: true }).click();
      await expect(page.getByRole('button', { name: 'Category - Select Category -' })).toBeVisible();
      await expect(page.getByRole('button', { name: /^Photo \d/ })).toHaveCount(2);
      await choose(app, 'Plumbing & Sanitary', 'Floor Trap', 'Choked');
      await submit(app, 'Are you sure to edit this issue?');
      await says(app, 'Issue edited successfully');
      expect(lastSent('/owner/issue/updateIssue')).toMatchObject({
        issue_id: String(issue.id),
        remove: [String(removed)],
        image: [expect.objectContaining({ name: 'issue.jpg' })],
      });
      expect(issue).toMatchObject({
        location_id: middleOf(app, unitId, 'Yard').id,
        setting_id: 40402,
        remarks: "The door's hinge is loose",
        before: [{ id: kept }, {}],
      });
      await app.answer('OK');

      await app.open('IssueDetailsScreen', { data: record(app, issue) });
      await page.getByRole('button', { name: 'Delete Issue' }).click();
      await app.answer('YES');
      await page.getByRole('button', { name: 'Submit' }).click();
      await reads(app, 'Please fill up the required fields before submitting.');
      await page.getByLabel('Reason').fill('Mended by myself');
      await app.shot('delete');
      await submit(app, 'Confirm to submit?');
      await says(app, 'Issue deleted successfully');
      expect(world.issues).not.toContain(issue);
      expect(lastSent('/owner/issue/deleteIssue').remarks).toBe('Mended by myself');
      await app.answer('OK');
      await app.sees('IssueListScreen');
    });

    test('what a location offers is fetched again, and under the second brand reported', async ({ app, page, server }) => {
      await startInUnit(app);
      const isLedge = ({ kind }: { kind: string }) => kind === 'ledge';
      const plan = server.world.plans.find(({ project_id, locations }) => project_id === projectId && locations.some(isLedge))!;
      const { id, name } = plan.locations.find(isLedge)!;
      await app.open('AddIssueScreen', { plan_id: plan.id, location_id: id, location_name: name, title: 'Add Issue Details' });
      const refresh = page.getByRole('button', { name: 'Refresh' });
      await refresh.click();
      await reads(app, 'Issue Matrix Completed');
      // There is only one category: it is chosen by itself.
      await expect(page.getByRole('button', { name: 'Category External Works' })).toBeEnabled({ enabled: brand === 'lumo' });
      await refresh.click({ delay: 3300 });
      await says(app, brand === 'lumo' ? 'Thank you to submit your report!' : 'Issue Matrix Completed');
      const reports = server.received.filter(({ path }) => path === '/debug/defect_matrix');
      const tree = { category: [expect.objectContaining({ cat_name: 'External Works' })] };
      const report = {
        user_name: server.world.user('owner').name,
        from_api: tree,
        from_retrieve: { category: [...tree.category, {}] },
      };
      expect(reports.map(({ fields }) => fields)).toMatchObject(brand === 'lumo' ? [report] : []);
    });
  });
}

test('without a connection a defect and an edit wait in the queue', async ({ app, page, server }) => {
  const { world } = server;
  const site = world.plans.find(({ name }) => name.includes('Site'))!;
  const common = { ...unit, type: 'commonarea', backPage: undefined };
  await startInUnit(app);
  await openForm(app, site, 'Playground', common);
  await connect(app, false);
  await openForm(app, site, 'Playground', common);
  await choose(app, 'Common Facilities', 'Equipment', 'Damaged');
  await page.getByLabel('Remark(s)').fill('"Swing" isn\'t safe');
  await addPhoto(app);
  await submit(app, 'Are you sure to add this issue?');
  await reads(app, 'Issue created successfully');

  const issue = world.issues.find(({ plan_id, status }) => plan_id === unitId && status === 'Lodged')!;
  await app.phone(({ phone }) => void (phone.Global.CLEARANCE_LETTER = true));
  await connect(app, true);
  await app.open('PlanScreen', unit);
  await expect(page.getByTestId('plan')).toBeVisible();
  await connect(app, false);
  await app.open('IssueDetailsScreen', { data: record(app, issue) });
  await page.getByRole('button', { name: 'Edit Issue' }).click();
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await page.getByLabel('Remark(s)').fill('Longer now');
  await submit(app, 'Are you sure to edit this issue?');
  await says(app, 'Issue edited successfully');

  const rows = await app.phone(({ phone }) => phone.queue.pendingRows());
  const photos = issue.before.map(({ image }) => server.origin + image);
  expect(rows).toMatchObject([
    {
      action: 'Add_Issue',
      project_id: 101,
      reference: expect.stringMatching(/^101_\d{14}$/) as unknown,
      photos: [expect.stringContaining('.png')],
      data: {
        plan_id: site.id,
        location_id: middleOf(app, site.id, 'Playground').id,
        location_name: 'Playground',
        issue_setting_id: '70301',
        category_display: 'Common Facilities',
        type_display: 'Equipment',
        issue_display: 'Damaged',
        comment: '"Swing" isn\'t safe',
        issue_status: 'Lodged',
        created_by: { name: world.user('owner').name },
      },
    },
    {
      action: 'Edit_Issue',
      issue_id: issue.id,
      change: { image_remove: [], image_add: [], image_full: photos },
      data: {
        plan_id: unitId,
        location_id: issue.location_id,
        issue_setting_id: String(issue.setting_id),
        position_x: issue.pos_x,
        comment: 'Longer now',
      },
    },
  ]);
  const { ic_passport } = world.user('owner');
  for (const secret of ['token', ic_passport]) expect(JSON.stringify(rows)).not.toContain(secret);

  await app.answer('OK');
  const merge = () => app.phone(({ phone }, plan) => phone.queue.checkOfflineData([], plan), unitId);
  const [queued] = await merge();
  await app.open('IssueDetailsScreen', { data: queued });
  await expect(page.getByText('(Offline)')).toBeVisible();
  await app.shot('details-offline');
  await page.getByRole('button', { name: 'Remove Offline Data' }).click();
  await app.answer('YES');
  await says(app, 'Deleted successfully.');
  expect((await merge()).map(({ id }) => id)).toEqual([issue.id]);
});

test('while the phone is busy nothing is chosen, typed or called off too early', async ({ app, page, server }) => {
  const plan = server.world.plan(unitId);
  const fails = (act: Promise<void>) => expect(act).rejects.toThrow('Timeout');
  await startInUnit(app);
  await slowDatabase(app);
  await openForm(app, plan, 'Kitchen');
  await choose(app, 'Electrical', 'Power Point', 'No power');
  await addPhoto(app);

  await startInUnit(app);
  await slowDatabase(app);
  await openForm(app, plan, 'Kitchen');
  await fails(page.getByLabel('Remark(s)').fill('In place of the draft', { timeout: 300 }));
  await reads(app, 'Continue it here?', 'YES');
  await connect(app, false);
  await submit(app, 'Are you sure to add this issue?');
  await fails(page.getByRole('button', { name: 'Close' }).click({ timeout: 300 }));
  await says(app, 'Issue created successfully');
});

test('a photo that comes slowly is not lost on the way to another location, and not in the way out', async ({
  app,
  page,
  server,
}) => {
  await startInUnit(app);
  await openForm(app, server.world.plan(unitId), 'Kitchen');
  await page.evaluate(() => {
    const write = Reflect.get(HTMLCanvasElement.prototype, 'toBlob') as HTMLCanvasElement['toBlob'];
    HTMLCanvasElement.prototype.toBlob = function (...values) {
      setTimeout(() => write.apply(this, values), 1000);
    };
  });
  await addPicture(app, 'Upload Image', 'Choose From Library');
  await press(app, 'Reselect');
  await app.sees('ImageCanvas');
  await press(app, 'Back');
  await reads(app, 'Leave without this photo?', 'YES');

  await addPicture(app, 'Upload Image', 'Choose From Library');
  await press(app, 'Close');
  await expect(page.getByLabel('Upload Image')).toHaveAttribute('aria-busy', 'false');
  await reads(app, 'Cancel add issue?', 'YES');
  await app.sees('HomeScreen');
});

test('what was entered outlives a closed app, a broken line and the end of the session', async ({ app, page, server }) => {
  const path = '/owner/issue/addIssue';
  const plan = server.world.plan(unitId);
  const isWhole = async () => {
    await expect(page.getByLabel('Remark(s)')).toHaveValue('Behind the fridge');
    await expect(page.getByRole('button', { name: 'Issue No power' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Photo 1' })).toBeVisible();
  };
  const continueIt = async () => {
    await startInUnit(app);
    await openForm(app, plan, 'Kitchen');
    await says(app, 'You have an issue that was not submitted:');
    await reads(app, 'Behind the fridge', 'YES');
    await isWhole();
  };
  await startInUnit(app);
  await openForm(app, plan, 'Kitchen');
  await choose(app, 'Electrical', 'Power Point', 'No power');
  await addPhoto(app);
  await page.getByLabel('Remark(s)').fill('Behind the fridge');
  await page.waitForTimeout(500);
  await startInUnit(app);
  await app.open('IssueListScreen', unit);
  await expect(page.getByText('You have an issue that was not submitted.')).toBeVisible();
  await app.shot('begun');
  await continueIt();

  server.faults.push({ path, kind: 'expired' });
  await submit(app, 'Are you sure');
  await reads(app, 'Token has expired');
  await continueIt();
  server.faults.push({ path, kind: 'refuse', message: 'user_not_found' });
  await submit(app, 'Are you sure');
  await reads(app, 'Session Expired.');
  await app.sees('LoginScreen');
  await continueIt();
  server.faults.push({ path, kind: 'drop request' });
  await submit(app, 'Are you sure');
  await reads(app, 'Server cannot be reached.');
  await isWhole();

  await submit(app, 'Are you sure');
  await says(app, 'Issue created successfully.');
  expect(server.world.issues.at(-1)).toMatchObject({ remarks: 'Behind the fridge', before: [{}] });
  await app.answer('OK');
  await openForm(app, plan, 'Kitchen');
  await expect(page.getByLabel('Remark(s)')).toHaveValue('');
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

test('a draft keeps its room and its pin, and is gone on with there', async ({ app, page, server }) => {
  const plan = server.world.plan(unitId);
  const remarks = page.getByLabel('Remark(s)');
  const closeAndOpen = async (room: string) => {
    await startInUnit(app);
    // The plan is fetched anew.
    await app.phone(({ phone }, id) => phone.store.removeData(`PLAN_UNIT_${id}`), unitId);
    await openForm(app, plan, room);
  };
  await startInUnit(app);
  await openForm(app, plan, 'Kitchen');
  await choose(app, 'Plumbing & Sanitary', 'Floor Trap', 'Choked');
  await addPhoto(app);
  await remarks.fill('Beside the door');
  await page.getByRole('button', { name: 'Reselect' }).click();
  await expect(page.getByTestId('page Add Issue Details')).toHaveCount(0);
  await tapRoom(app, unitId, 'Yard', 20);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await app.sees('AddIssueScreen');
  const { location_id, position_x, position_y } = await app.phone(({ phone }) => phone.paramsInFront() as IssueFormParams);

  // A new picture changes nothing. A bedroom has no floor trap.
  plan.image = '/media/plans/type-b.png';
  await closeAndOpen('Master Bedroom');
  await says(app, 'Continue it in Yard? NO deletes it and its photos.');
  await app.shot('draft-elsewhere');
  await app.answer('YES');
  await expect(remarks).toHaveValue('Beside the door');
  await expect(page.getByTestId('page Add Issue Details')).toContainText('Yard');
  await submit(app, 'Are you sure');
  await reads(app, 'Issue created successfully.');
  expect(server.world.issues.at(-1)).toMatchObject({ location_id, pos_x: position_x, pos_y: position_y });

  // In its own room the new pin counts, and so it does on a plan that was drawn anew.
  await openForm(app, plan, 'Kitchen');
  await remarks.fill('Under the sink');
  await closeAndOpen('Kitchen');
  await reads(app, 'Continue it here?', 'YES');
  await expect(remarks).toHaveValue('Under the sink');
  plan.width += 50;
  await closeAndOpen('Balcony');
  await reads(app, 'Continue it here?', 'NO');
  await expect(remarks).toHaveValue('');
});

test('an issue whose answer was lost is lodged once', async ({ app, page, server }) => {
  const path = '/owner/issue/addIssue';
  const plan = server.world.plan(unitId);
  const before = server.world.issues.length;
  const sentTimes = () => server.received.filter((each) => each.path === path).length;
  const lodgeInVain = async (remark: string) => {
    await openForm(app, plan, 'Kitchen');
    await choose(app, 'Electrical', 'Power Point', 'No power');
    await page.getByLabel('Remark(s)').fill(remark);
    await addPhoto(app);
    server.faults.push({ path, kind: 'drop reply' });
    await submit(app, 'Are you sure');
    await reads(app, 'Server cannot be reached.');
  };
  await startInUnit(app);
  await lodgeInVain('Submitted again');
  // The server can't be asked whether it has the issue: nothing is sent.
  server.faults.push({ path: '/owner/issue/getIssue', kind: 'drop request' });
  await submit(app, 'Are you sure');
  await reads(app, 'Server cannot be reached.');
  expect(sentTimes()).toBe(1);
  await submit(app, 'Are you sure');
  await reads(app, 'Issue created successfully.');

  await lodgeInVain('The app was closed');
  await startInUnit(app);
  await page.route('**/owner/issue/getIssue*', (route) => route.abort());
  await openForm(app, plan, 'Kitchen');
  await says(app, 'You have an issue that may not have arrived:');
  await page.unrouteAll();
  await startInUnit(app);
  await openForm(app, plan, 'Kitchen');
  await expect(page.getByLabel('Remark(s)')).toHaveValue('');
  await expect(page.getByRole('alertdialog')).toBeHidden();

  // Whoever calls it off is led to where it shows as soon as the line is back, before it is lodged anew.
  await lodgeInVain('Called off');
  await connect(app, false);
  await press(app, 'Close');
  await reads(app, "We don't know if your last submission arrived.", 'YES');
  await app.sees('IssueListScreen');
  await app.shot('may-have-arrived');
  await connect(app, true);
  await expect(page.getByRole('button', { name: /^Lodged.*7 Issue/ })).toBeVisible();

  await lodgeInVain('The line was gone');
  await connect(app, false);
  const drafts = await app.phone(({ phone }) => phone.store.readData('ISSUE_DRAFTS'));
  await submit(app, 'Are you sure');
  await says(app, 'Issue created successfully');
  expect(await app.phone(({ phone }) => phone.queue.pendingRows())).toMatchObject([
    { unanswered: { comment: 'The line was gone' } },
  ]);
  expect([sentTimes(), server.world.issues.length - before]).toEqual([4, 4]);

  // The app was closed before it could drop the draft.
  await connect(app, true);
  await app.phone(({ phone }, text) => phone.store.storeData('ISSUE_DRAFTS', text), drafts);
  await startInUnit(app);
  await openForm(app, plan, 'Kitchen');
  await page.waitForTimeout(500);
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

test('an edit that waits is no longer open to another, and goes out before a form that was', async ({ app, page, server }) => {
  const issue = server.world.issues.find(({ plan_id, status }) => plan_id === unitId && status === 'Lodged')!;
  const data = record(app, issue);
  const edits = () => server.received.filter(({ path }) => path === '/owner/issue/updateIssue').map(({ fields }) => fields);
  const openEdit = async () => {
    await app.open('IssueDetailsScreen', { data, backPage: 'Inbox' });
    await page.getByRole('button', { name: 'Edit Issue' }).click();
    await page.getByRole('button', { name: 'Next', exact: true }).click();
    await page.getByLabel('Remark(s)').fill('Newest');
  };
  await startInUnit(app);
  await app.phone(({ phone }) => void (phone.Global.CLEARANCE_LETTER = true));
  await openEdit();
  await addPhoto(app);
  await connect(app, false);
  await submit(app, 'Are you sure to edit this issue?');
  await reads(app, 'Issue edited successfully');
  await connect(app, true);
  await app.open('IssueDetailsScreen', { data, backPage: 'Inbox' });
  await expect(page.getByRole('button', { name: 'Remove Offline Data' })).toBeVisible();
  await expect(page.getByText('Newest')).toBeVisible();
  await expect(page.getByRole('button', { name: /(Edit|Delete) Issue/ })).toHaveCount(0);
  await app.shot('details-waiting');

  // The form stood open before something was queued.
  const [row] = await app.phone(({ phone }) => phone.queue.pendingRows());
  await app.phone(({ phone }, id) => phone.queue.RemoveOfflineIssues(id), issue.id);
  await openEdit();
  await app.phone(
    ({ phone }, { reference, issue_id, data: earlier, change }) =>
      phone.queue.editIssue_Offline(reference ?? '', issue_id, { ...earlier, comment: 'Older' }, true, [change!]),
    row!,
  );
  await submit(app, 'Are you sure to edit this issue?');
  await says(app, 'Issue edited successfully');
  expect(edits().map(({ comment, image, new: added }) => [comment, !!image, !!added])).toEqual([
    ['Older', false, true],
    ['Newest', false, false],
  ]);
  expect([issue.remarks, await app.phone(({ phone }) => phone.queue.pendingRows())]).toEqual(['Newest', []]);
});

test('an issue that an old message names shows its present state, with the actions that fit it', async ({
  app,
  page,
  server,
}) => {
  const issue = server.world.issues.find(({ plan_id, status }) => plan_id === unitId && status === 'Lodged')!;
  const data = record(app, issue);
  issue.status = 'Completed';
  await startInUnit(app);
  await app.phone(({ phone }) => void (phone.Global.CLEARANCE_LETTER = true));
  await app.open('IssueDetailsScreen', { data, backPage: 'Inbox' });
  await expect(page.getByText('Completed')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Edit Issue' })).toBeHidden();
});

test('the guards call while a defect is on its way: the call goes on, and the form waits behind it', async ({
  app,
  page,
  server,
}) => {
  const call = { type: 'intercom', uuid: 'call-1', caller_name: 'Guard House', session_id: 'audio-1', project_id: '101' };
  await startInUnit(app);
  await openForm(app, server.world.plan(unitId), 'Kitchen');
  await choose(app, 'Electrical', 'Power Point', 'No power');
  await addPhoto(app);
  server.faults.push({ path: '/owner/issue/addIssue', kind: 'slow', milliseconds: 3000 });
  const before = server.world.issues.length;
  await submit(app, 'Are you sure to add this issue?');
  await app.phone(({ phone }, data) => phone.push.deliver({ data }, 'foreground'), { ...call, drawing_plan_id: String(unitId) });
  await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
  await expect.poll(() => server.world.issues.length).toBe(before + 1);
  await page.waitForTimeout(500);
  await app.sees('IntercomAnswerScreen');
  await expect(page.getByText('Issue created successfully')).toBeHidden();
  await page.getByText('End Call').click();
  await reads(app, 'Issue created successfully');
  await app.sees('IssueListScreen');
  await page.getByRole('button', { name: 'Back' }).click();
  await app.sees('HomeScreen');
});

test('whoever taps a message while a defect is on its way learns what became of it, and is led there then', async ({
  app,
  server,
}) => {
  const data = { type: 'redo', project_id: '101', plan_id: String(unitId) };
  await startInUnit(app);
  await openForm(app, server.world.plan(unitId), 'Kitchen');
  await choose(app, 'Electrical', 'Power Point', 'No power');
  await addPhoto(app);
  server.faults.push({ path: '/owner/issue/addIssue', kind: 'slow', milliseconds: 1500 });
  await submit(app, 'Are you sure to add this issue?');
  await app.phone(({ phone }, message) => phone.push.deliver({ data: message }, 'opened'), data);
  await reads(app, 'Issue created successfully');
  await app.sees('HomeScreen');
});

test('an issue of another project than the chosen one keeps its own', async ({ app, page, server }) => {
  const { world } = server;
  const issue = world.issues.find(({ plan_id, status }) => plan_id === unitId && status === 'Lodged')!;
  const own = world.project(projectId);
  const other = world.projects.find(({ id, units }) => id !== projectId && units.length)!;
  await startInUnit(app);
  const chosen = { PROJECT_ID: other.id, PROJECT_NAME: other.project_name, UNIT_ID: other.units[0]!.id, CLEARANCE_LETTER: false };
  await app.phone(({ phone }, state) => void Object.assign(phone.Global, state), chosen);
  await app.open('IssueDetailsScreen', { data: record(app, issue), backPage: 'Inbox' });
  await page.getByRole('button', { name: 'Edit Issue' }).click();
  await expect(page.getByTestId('page Edit Issue').getByText(own.project_name)).toBeVisible();
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(page.getByTestId('page Edit Details').getByText(own.project_name)).toBeVisible();
  const asked = server.received.filter(({ path }) => path === '/issue/getGeneralSettingByLocation');
  expect(asked.map(({ fields }) => fields.project_id)).toEqual([String(projectId)]);
  await connect(app, false);
  await submit(app, 'Are you sure to edit this issue?');
  await says(app, 'Issue edited successfully');
  expect(await app.phone(({ phone }) => phone.queue.pendingRows())).toMatchObject([
    { project_id: projectId, issue_id: issue.id },
  ]);
});

test('what is called off on the plan, after the way back for another location, is not offered again', async ({
  app,
  page,
  server,
}) => {
  const plan = server.world.plan(unitId);
  await startInUnit(app);
  await openForm(app, plan, 'Kitchen');
  await page.getByLabel('Remark(s)').fill('A mistake');
  await page.getByRole('button', { name: 'Reselect' }).click();
  await expect(page.getByTestId('page Add Issue Details')).toHaveCount(0);
  await tapRoom(app, unitId, 'Yard');
  await page.getByRole('button', { name: 'Close' }).click();
  await app.answer('YES');
  await openForm(app, plan, 'Kitchen');
  await expect(page.getByLabel('Remark(s)')).toHaveValue('');
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

test('what a location offers comes with the connection when the phone does not have it yet', async ({ app, page, server }) => {
  await startInUnit(app);
  await app.open('PlanScreen', unit);
  await page.getByTestId('plan').waitFor();
  await connect(app, false);
  await tapRoom(app, unitId, 'Kitchen');
  await app.phone(({ phone }, id) => phone.store.removeData(`SETTINGS_${id}`), projectId);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await app.sees('AddIssueScreen');
  await page.getByLabel('Remark(s)').fill('Slow since Monday');
  await connect(app, true);
  await expect.poll(() => server.received.some(({ path }) => path === '/issue/getGeneralSettingByLocation')).toBe(true);
  await choose(app, 'Plumbing & Sanitary', 'Basin', 'Slow drainage');
  await expect(page.getByLabel('Remark(s)')).toHaveValue('Slow since Monday');
});

test('on a slow line or phone a list never shows what was before: neither none after the first issue, nor one that was deleted', async ({
  app,
  page,
  server,
}) => {
  const [settings, issues] = ['/issue/getGeneralSettingByLocation', '/owner/issue/getIssue'];
  const slowly = () => server.faults.push({ path: issues, kind: 'slow', milliseconds: 2500 });
  server.world.issues = [];
  await startInUnit(app);
  await expect.poll(() => app.phone(({ phone }, id) => phone.store.readData(`ISSUES_${id}`), unitId)).toBeTruthy();
  await app.open('IssueListScreen', unit);
  await expect(page.getByText('There is no issue')).toBeVisible();
  await openForm(app, server.world.plan(unitId), 'Kitchen');
  // The tap had asked for what the room offers.
  expect(server.received.filter(({ path }) => path === settings)).toHaveLength(1);
  await choose(app, 'Plumbing & Sanitary', 'Basin', 'Slow drainage');
  await addPhoto(app);
  await stopDatabase(app);
  await submit(app, 'Are you sure');
  slowly();
  await reads(app, 'Issue created successfully');
  await app.sees('IssueListScreen');
  await expect(page.getByText('Showing category(s) : - of -')).toBeVisible();
  // The app is closed before the list comes, and then the line is gone.
  await page.route(`**${issues}*`, (route) => route.abort());
  await app.start();
  await app.open('IssueListScreen', unit);
  await reads(app, 'Server cannot be reached.');
  await expect(page.getByText('Showing category(s) : - of -')).toBeVisible();
  await page.unrouteAll();
  await press(app, 'Try again');
  await page.getByRole('button', { name: /^Lodged.*1 Issue/ }).click();

  await page.getByTestId('issue').click();
  await page.getByRole('button', { name: 'Delete Issue' }).click();
  await app.answer('YES');
  await page.getByLabel('Reason').fill('A mistake');
  await submit(app, 'Confirm to submit?');
  slowly();
  await reads(app, 'Issue deleted successfully');
  await expect(page.getByRole('button', { name: /^VOID.*1 Issue/ })).toBeVisible({ timeout: 1500 });
});

test('an issue shows as the server has it now, and its pages close once it is gone', async ({ app, page, server }) => {
  const { world } = server;
  const issue = world.issues.find(({ id }) => id === 7001)!;
  const room = world.plan(issue.plan_id).locations.find(({ id }) => id === issue.location_id)!;
  const data = record(app, issue) as IssueRecord;
  await app.startAtHome();
  await expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');

  // The dashboard's news tell no more of it than this.
  const { id, status_external, reference: issue_reference, created_at, first, last } = data;
  await app.open('IssueDetailsScreen', { data: { id, status_external, issue_reference, created_at, image: '', first, last } });
  await expect(page.getByText(room.name, { exact: true })).toBeVisible();
  await app.shot('details');
  await press(app, 'Edit Issue');
  await expect(page.getByTestId('pin')).toBeVisible();
  await press(app, 'Close');
  await reads(app, 'Cancel edit issue?', 'YES');

  const remove = async () => {
    await press(app, 'Delete Issue');
    await app.answer('YES');
    await page.getByLabel('Reason').fill('Mended by myself');
  };
  await remove();
  issue.status = 'W.I.P';
  await submit(app, 'Confirm to submit?');
  await reads(app, 'This issue can no longer be deleted.');
  await expect(page.getByLabel('Reason')).toHaveValue('Mended by myself');
  await press(app, 'Back');
  await reads(app, 'Confirm to cancel?', 'YES');
  await expect(page.getByText('W.I.P')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Edit Issue' })).toBeHidden();

  issue.status = 'Lodged';
  await app.open('HomeScreen');
  await app.open('IssueDetailsScreen', { data });
  await remove();
  world.issues.splice(world.issues.indexOf(issue), 1);
  await submit(app, 'Confirm to submit?');
  await reads(app, 'Issue not found.');
  await app.sees('IssueListScreen');

  await app.open('InboxScreen');
  await app.open('IssueDetailsScreen', { data, backPage: 'Inbox' });
  await reads(app, 'No issue found.');
  await app.sees('InboxScreen');
});
