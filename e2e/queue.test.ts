import { expect, test } from './app';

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

test('what was queued outlives a reload, and a second tab says once that it cannot queue', async ({ app, page }) => {
  await app.start();
  expect(await app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), defect)).toBe('OK');
  await page.reload();
  await page.waitForFunction(() => 'phone' in window);
  const rows = await app.phone(({ phone }) => phone.queue.pendingRows());
  expect(rows.map((row) => row.data.comment)).toEqual(['Cracked tile']);

  const other = await page.context().newPage();
  await other.goto(app.server.origin);
  await other.waitForFunction(() => 'phone' in window);
  const add = (tab: typeof other) =>
    tab.evaluate(`window.phone.queue.addIssue_Offline(${JSON.stringify(defect)}, false)`) as Promise<string>;
  await other.evaluate('window.phone.queue.OpenDatabase()');
  await expect(other.getByRole('alertdialog')).toContainText('already open in another tab');
  expect(await add(other)).toBe('FAIL:-:Databse Error');
  await page.close();
  await expect.poll(() => add(other)).toBe('OK');
});
