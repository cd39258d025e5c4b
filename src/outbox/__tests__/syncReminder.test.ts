import { clearReminder, setReminder } from '@/platform/localNotifications';
import { Global } from '@/core/Global';
import {
  addIssue_Offline,
  pendingRows,
  updateServerID,
  updateServerID_Fail,
  type QueuedRow,
  type QueuedIssueData,
} from '../queue';
import { checkOfflineData_For_LocalNotification } from '../syncReminder';
import { removeData, storeRecord } from '@/core/storage/store';

/** Whether leaving the app sets a reminder or clears it. */
async function leave(): Promise<'set' | 'cleared'> {
  jest.clearAllMocks();
  await checkOfflineData_For_LocalNotification();
  expect(jest.mocked(setReminder).mock.calls.length + jest.mocked(clearReminder).mock.calls.length).toBe(1);
  return jest.mocked(setReminder).mock.calls.length ? 'set' : 'cleared';
}

test('a signed-in user is reminded while something of theirs waits, refused rows included', async () => {
  Global.SIDEMENU_EMAIL = 'owner@example.com';
  storeRecord('PROFILE', { token: 'abc' });
  expect(await leave()).toBe('cleared');
  await addIssue_Offline({ plan_id: 7 } as QueuedIssueData, false);
  expect(await leave()).toBe('set');
  expect(setReminder).toHaveBeenCalledWith(expect.objectContaining({ title: 'Sync Reminder', hour: 10 }));

  Global.SIDEMENU_EMAIL = 'tenant@example.com';
  expect(await leave()).toBe('cleared');
  Global.SIDEMENU_EMAIL = 'owner@example.com';
  removeData('PROFILE');
  expect(await leave()).toBe('cleared');
  storeRecord('PROFILE', { token: 'abc' });

  // The unit was sold: nothing can be sent there.
  storeRecord('PROJECT_LIST', []);
  expect(await leave()).toBe('cleared');
  storeRecord('PROJECT_LIST', [{ id: 1, unit: [{ id: 7 }] }]);

  const [row] = (await pendingRows()) as [QueuedRow];
  await updateServerID_Fail(row);
  expect(await leave()).toBe('set');
  await updateServerID(row);
  expect(await leave()).toBe('cleared');
});
