import type { Issue } from '../server/world';
import { brands, expect, test, type App } from './app';
import { press, reads, slowDatabase } from './hand';
import { connect, middleOf, unitId } from './onPlan';

const group = ({ page }: App, name: string) => page.getByRole('button', { name: new RegExp(`^${name}\\b.*Issue\\(s\\)`) });
const row = ({ page }: App, text: string) => page.getByTestId('issue').filter({ hasText: text });
const tab = ({ page }: App, name: string) => page.getByRole('tab', { name });

async function openList(app: App) {
  await app.page.getByRole('button', { name: 'My Issue List' }).click();
  await app.sees('IssueListScreen');
}

async function submit(app: App) {
  await app.page.getByRole('button', { name: 'Submit Pending Issues' }).click();
}

/** Queues a new issue in the kitchen, and an edit of another. */
async function queueTwo(app: App, { id, location_id }: Issue) {
  const data = {
    plan_id: unitId,
    location_id: middleOf(app, unitId, 'Kitchen').id,
    issue_setting_id: 40402,
    position_x: 20,
    position_y: 30,
    comment: 'Behind the sink',
    os: 'AND',
    action: 'Add_Issue' as const,
    ref_code: '',
    category_display: 'Plumbing',
    type_display: 'Floor Trap',
    issue_display: 'Choked',
    issue_status: 'Lodged',
    location_name: 'Kitchen',
    created_at: '05/06/2023',
  };
  const results = await app.phone(
    async ({ phone }, { added, issue }) => [
      await phone.queue.addIssue_Offline(added, false),
      await phone.queue.editIssue_Offline('', issue.id, { ...added, ...issue, comment: 'Longer now' }, false),
    ],
    { added: data, issue: { id, location_id, location_name: 'Living Room', type_display: 'Wall', issue_display: 'Long crack' } },
  );
  expect(results).toEqual(['OK', 'OK']);
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('an owner finds every issue in its group and submits what waits on the phone', async ({ app, page, server }) => {
      const { issues } = server.world;
      const edited = issues.find(({ unit_id, status }) => unit_id === unitId && status === 'Lodged')!;
      await app.startAtHome();
      await openList(app);
      await expect(group(app, 'Lodged')).toContainText('4 Issue(s)');
      await expect(page.getByTestId('issue')).toHaveCount(0);
      await expect(page.getByText('Rejected')).toBeHidden();

      // Without a connection: the new issue and the edit show among the issues of the server.
      await connect(app, false);
      await queueTwo(app, edited);
      await page.getByRole('button', { name: 'Back' }).click();
      await openList(app);
      await group(app, 'Lodged').click();
      await expect(page.getByTestId('issue').filter({ hasText: 'Not submitted yet' })).toHaveCount(2);
      await app.shot('all');
      await row(app, 'Long crack').click();
      await expect(page.getByRole('button', { name: 'Remove Offline Data' })).toBeVisible();
      await page.getByRole('button', { name: 'Back' }).click();
      await expect(row(app, 'Long crack')).toBeVisible();

      await page.getByRole('button', { name: 'By Status' }).click();
      await app.shot('filter');
      await page.getByRole('radio', { name: 'Location' }).click();
      await expect(page.getByTestId('issue')).toHaveCount(0);
      await expect(page.getByRole('button', { name: 'Issue(s)' }).first()).toContainText('Balcony');
      const inKitchen = issues.filter(({ location_id }) => location_id === middleOf(app, unitId, 'Kitchen').id);
      await expect(group(app, 'Kitchen')).toContainText(`${inKitchen.length + 1} Issue(s)`);

      await tab(app, 'Pending').click();
      await expect(page.getByText('Showing defect(s) : 1 of 1')).toBeVisible();
      await expect(row(app, 'Plumbing > Floor Trap > Choked')).toContainText('05 Jun 2023');
      await app.shot('pending');
      await submit(app);
      await reads(app, 'No internet connection was detected.');
      await connect(app, true);
      server.faults.push({ path: '/owner/issue/addIssue', kind: 'refuse', message: 'The plan is locked.' });
      await submit(app);
      await reads(app, 'Proceed to submit all issues pending submission?', 'YES');
      await expect(page.getByText('Synchronizing 1 of 8')).toBeVisible();
      await app.shot('progress');
      await reads(app, '1 item was not submitted.');
      await expect(row(app, 'Choked')).toBeVisible();
      // The line goes before the list is renewed.
      server.faults.push({ path: '/owner/issue/getIssue', kind: 'drop reply' });
      await submit(app);
      await reads(app, 'Proceed to submit all issues pending submission?', 'YES');
      await reads(app, 'Pending Issues submitted.');
      await expect.poll(() => server.faults.length).toBe(0);
      await connect(app, false);
      await connect(app, true);
      await expect(page.getByText('There is no issue for offline')).toBeVisible();
      await app.shot('nothing-pending');
      await submit(app);
      await reads(app, 'Currently has empty pending issues.');
      expect(edited.remarks).toBe('Longer now');
      expect(issues.at(-1)).toMatchObject({ remarks: 'Behind the sink' });

      // What was submitted shows as the server has it now.
      await tab(app, 'All').click();
      await group(app, 'Kitchen').click();
      await expect(row(app, 'Choked')).toBeVisible();
      await expect(page.getByText('Not submitted yet')).toBeHidden();
      issues.at(-1)!.status = 'W.I.P';
      // Opening the group may have moved the list: the first pull then only brings it back to its top.
      await group(app, 'Balcony').hover();
      await expect(async () => {
        await app.pull(group(app, 'Balcony'));
        await expect(row(app, 'Choked')).toContainText('W.I.P', { timeout: 3000 });
      }).toPass();
      await page.getByRole('button', { name: 'Back' }).click();
      await app.sees('HomeScreen');
    });

    test('a unit that was downloaded lists its issues without a connection', async ({ app, page, server }) => {
      await app.startAtHome();
      await openList(app);
      const units = [{ project_id: 102, plan_id: 1012, name: 'No. 29' }];
      await app.phone(
        ({ phone }, chosen) =>
          void phone.sync.startSyncData({ from: 'IssueListScreen', upload: false, units: chosen, done: 'All is here.' }),
        units,
      );
      await expect(page.getByText('Synchronizing 2 of 5')).toBeVisible();
      await expect(page.getByText('Synchronizing 8 of 8')).toBeVisible({ timeout: 30_000 });
      await reads(app, 'All is here.');
      await connect(app, false);
      const before = server.received.length;
      await app.open('IssueListScreen', { unit_id: 1012, unit_name: 'No. 29' });
      await expect(page.getByText('Showing category(s) : 3 of 3')).toBeVisible();
      await group(app, 'W.I.P').click();
      await expect(row(app, 'Cracked tile')).toBeVisible();
      expect(server.received).toHaveLength(before);
    });
  });
}

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  test('a group that is opened near the lower edge comes into view', async ({ app, page }) => {
    await app.startAtHome();
    await openList(app);
    await page
      .getByRole('button', { name: /Issue\(s\)/ })
      .nth(5)
      .click();
    await expect(page.getByTestId('issue').first()).toBeInViewport({ ratio: 1 });
  });
});

test('a long list stays where it jumps to, also when an issue is pressed before its rows are there', async ({
  app,
  page,
  server,
}) => {
  const { issues } = server.world;
  const lodged = issues.find(({ unit_id, status }) => unit_id === unitId && status === 'Lodged')!;
  for (let id = 90_001; id < 90_200; id++) issues.push({ ...lodged, id });
  await app.startAtHome();
  await openList(app);
  await group(app, 'Lodged').click();
  const first = page.getByTestId('issue').first();
  const list = await first.evaluateHandle((row) => {
    let place = row;
    while (!/auto|scroll/.test(getComputedStyle(place).overflowY)) place = place.parentElement!;
    return place;
  });
  const showsRows = () =>
    expect
      .poll(() => page.evaluate(() => [440, 460].some((y) => document.elementFromPoint(195, y)?.closest('[data-testid=issue]'))))
      .toBe(true);

  await list.evaluate((place) => (place.scrollTop = 2000));
  await showsRows();
  await page.waitForTimeout(500);
  expect(await list.evaluate((place) => place.scrollTop)).toBe(2000);

  await first.evaluate((row, place) => {
    place.scrollTop = 9000;
    (row as HTMLElement).click();
  }, list);
  await app.sees('IssueDetailsScreen');
  // The list has come to rest behind it.
  await page.waitForTimeout(500);
  await page.getByRole('button', { name: 'Back' }).click();
  await showsRows();
});

test('a slow server hides nothing that waits on the phone, and no list says that there is nothing after the first submit', async ({
  app,
  page,
  server,
}) => {
  const { issues } = server.world;
  const [edited] = issues.splice(0, issues.length);
  await app.startAtHome();
  await queueTwo(app, edited!);
  await openList(app);
  await expect(group(app, 'Lodged')).toContainText('2 Issue(s)');
  let answer = (): void => undefined;
  const answered = new Promise<void>((resolve) => (answer = resolve));
  const json = { AppData: { status: 'failed', message: 'Too many requests.' } };
  await page.route('**/owner/issue/getIssue*', (route) => answered.then(() => route.fulfill({ json })));
  await tab(app, 'Pending').click();
  await submit(app);
  await reads(app, 'Proceed to submit all issues pending submission?', 'YES');
  await reads(app, '1 item was not submitted.');
  await tab(app, 'All').click();
  await expect(page.getByText('Showing category(s) : - of -')).toBeVisible();
  await expect(page.getByText('There is no issue')).toBeHidden();

  await page.getByRole('button', { name: 'Back' }).click();
  await openList(app);
  await tab(app, 'Pending').click();
  await expect(row(app, 'Long crack')).toBeVisible();
  await tab(app, 'All').click();
  answer();
  await reads(app, 'Too many requests.');
  await expect(page.getByText("The issues at the server couldn't be loaded.")).toBeVisible();
  await expect(page.getByText('There is no issue')).toBeHidden();
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(group(app, 'Lodged')).toContainText('2 Issue(s)');
});

test('the list says what stands in the way of loading, lodging and submitting', async ({ app, page, server }) => {
  const edited = server.world.issues.find(({ unit_id }) => unit_id === unitId)!;
  await app.startAtHome();
  await queueTwo(app, edited);
  await connect(app, false);
  await app.phone(({ phone }) => {
    phone.store.removeData('ISSUES_1001');
    phone.store.storeRecord('ISSUE_DRAFTS', { [`${phone.Global.USER_ID} plan 1001`]: { strComment: 'Begun' } });
  });
  await openList(app);
  await reads(app, 'No internet connection was detected.');
  await expect(group(app, 'Lodged')).toContainText('2 Issue(s)');
  await expect(page.getByText("The issues at the server couldn't be loaded.")).toBeVisible();
  await app.shot('issues-not-known');

  // With the connection the rest comes by itself.
  await connect(app, true);
  await expect(group(app, 'W.I.P')).toBeVisible();
  const begun = page.getByText('You have an issue that was not submitted.');
  await expect(begun).toBeVisible();
  await app.phone(({ phone }) => void (phone.Global.BLN_DLP = false));
  await tab(app, 'All').click();
  await page.getByRole('button', { name: 'Add Issue' }).click();
  await reads(app, 'You are not allowed to do this action as DLP is expired.');
  await app.open('IssueListScreen', { unit_id: unitId });
  await expect(begun).toBeHidden();
  // What was lodged in time may still go out.
  await tab(app, 'Pending').click();
  await page.getByRole('button', { name: 'Submit Pending Issues' }).click();
  await reads(app, 'Proceed to submit all issues pending submission?', 'NO');

  // Opened for another grouping, and with a unit that isn't handed over any more.
  await app.phone(({ phone }) => void (phone.Global.HANDED_OVER = 'not handed over'));
  await app.open('IssueListScreen', { unit_id: unitId, filter: 'Date', refreshing: true });
  await tab(app, 'All').click();
  await expect(page.getByRole('button', { name: 'Add Issue' })).toBeHidden();
  await page.getByRole('button', { name: 'By Date' }).click();
  await page.getByRole('radio', { name: 'Status' }).click();
  await group(app, 'New').click();
  await page.getByTestId('issue').first().click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: 'By Status' })).toBeVisible();
});

test('a submit that was left goes on when the list is opened again; an edit of a deleted issue can be removed', async ({
  app,
  page,
  server,
}) => {
  const { issues } = server.world;
  const place = issues.findIndex(({ unit_id, status }) => unit_id === unitId && status === 'Lodged');
  const [deleted] = issues.splice(place, 1);
  await app.startAtHome();
  await queueTwo(app, deleted!);
  await openList(app);
  await tab(app, 'Pending').click();
  await expect(page.getByTestId('issue')).toHaveCount(2);
  server.faults.push({ path: '/owner/issue/addIssue', kind: 'slow', milliseconds: 4000 });
  await submit(app);
  await app.answer('YES');
  await expect(page.getByText('0/2')).toBeVisible();
  await expect.poll(() => server.received.some(({ path }) => path === '/owner/issue/addIssue')).toBe(true);
  await page.getByRole('button', { name: 'Back' }).click();
  await app.sees('HomeScreen');
  await openList(app);
  await expect(page.getByText('1/2')).toBeVisible();
  await reads(app, 'Issue not found.');

  await tab(app, 'Pending').click();
  await row(app, 'Long crack').click();
  await page.getByRole('button', { name: 'Remove Offline Data' }).click();
  await app.answer('YES');
  await reads(app, 'Deleted successfully.');
  await expect(page.getByText('There is no issue for offline')).toBeVisible();
});

test('what was or is being submitted while its details are open is not simply told as deleted', async ({ app, page, server }) => {
  const path = '/owner/issue/addIssue';
  const issue = server.world.issues.find(({ unit_id, status }) => unit_id === unitId && status === 'Lodged');
  const sentTimes = () => server.received.filter((each) => each.path === path).length;
  const openDetails = async () => {
    await queueTwo(app, issue!);
    await openList(app);
    await tab(app, 'Pending').click();
    await row(app, 'Choked').click();
  };
  const submitBehind = () => app.phone(({ phone }) => void phone.sync.startSyncData({ upload: true, done: 'All sent.' }));
  const remove = async () => {
    const button = page.getByRole('button', { name: 'Remove Offline Data', includeHidden: true });
    await button.click();
    // The phone is slow, and its owner presses again.
    await app.phone(({ phone }) => {
      for (let read = 0; read < 500; read++) void phone.queue.pendingRows();
    });
    await app.answer('YES');
    await button.dispatchEvent('click');
  };

  // What is told as simply deleted goes out no more.
  await app.startAtHome();
  await openDetails();
  await press(app, 'Remove Offline Data');
  await slowDatabase(app);
  await submitBehind();
  await app.answer('YES');
  await reads(app, 'Deleted successfully.OK');
  await reads(app, 'All sent.');
  expect(sentTimes()).toBe(0);

  await app.startAtHome();
  await openDetails();
  await submitBehind();
  await reads(app, 'All sent.');
  await remove();
  await reads(app, 'It has been submitted meanwhile.');

  await app.startAtHome();
  server.faults.push({ path, kind: 'slow', milliseconds: 4000 });
  await openDetails();
  await submitBehind();
  await expect.poll(sentTimes).toBe(2);
  await remove();
  await reads(app, 'It may have been submitted before.');
});
