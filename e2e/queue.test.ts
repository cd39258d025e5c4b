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

test('what was queued outlives a reload, even in the middle of a write', async ({ app, page }) => {
  await app.start();
  for (let count = 1; count <= 5; count++) {
    expect(await app.phone(({ phone }, data) => phone.queue.addIssue_Offline(data, false), defect)).toBe('OK');
    await app.phone(({ phone }) => void phone.queue.saveLocationSettings(1, 1, 1, 'x'.repeat(2_000_000)));
    await page.reload();
    await page.waitForFunction(() => 'phone' in window);
    expect(await app.phone(({ phone }) => phone.queue.pendingRows())).toHaveLength(count);
  }
});
