import { openDatabase } from '@/platform/expoDatabase';
import { Global, resetGlobal } from '../Global';
import {
  addIssue_Offline,
  checkOfflineData,
  editIssue_Offline,
  newQueueReference,
  pendingRows,
  RemoveOfflineIssues,
  updateServerID,
  updateServerID_Fail,
} from '../queue';
import type { QueuedIssueData } from '../records';

const defect: QueuedIssueData = {
  plan_id: 7,
  location_id: 31,
  issue_setting_id: 5,
  position_x: 100,
  position_y: 200,
  comment: "The door's frame",
  os: 'AND',
  action: 'Add_Issue',
  ref_code: '',
  category_display: 'Doors',
  issue_status: 'Lodged',
  created_at: '05/03/2024',
};

async function lodge(changes: Partial<QueuedIssueData> = {}, photos = ['file:///a.jpg']) {
  const ref_code = await newQueueReference();
  expect(await addIssue_Offline({ ...defect, ref_code, ...changes }, photos.length > 0, photos)).toBe('OK');
  return ref_code;
}

beforeEach(async () => {
  resetGlobal();
  Object.assign(Global, { PROJECT_ID: 12, SIDEMENU_EMAIL: 'owner@example.com', USER_ID: 1 });
  for (const row of await pendingRows('everybody')) await updateServerID(row);
});

test('a queued issue shows in the lists of its unit until the server has it', async () => {
  const reference = await lodge();
  const [issue, ...others] = await checkOfflineData([], '7');
  expect(others).toEqual([]);
  expect(issue).toMatchObject({ id: reference, reference: `${reference} (Offline)`, remarks: "The door's frame" });
});
