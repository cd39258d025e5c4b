import { Global, resetGlobal } from '@/core/Global';
import type { ProjectEntry, PushPayload } from '@/core/records';
import { readRecord, storeRecord } from '@/core/storage/store';
import { checkNotification } from '../unitOfTappedMessage';

describe('a tapped push message', () => {
  const projects: ProjectEntry[] = [
    { id: 1, unit: [{ id: 10 }] },
    { id: 2, unit: [{ id: 20 }, { id: 21 }] },
  ];
  const message: PushPayload = { type: 'redo', project_id: '2', plan_id: '21' };
  beforeEach(resetGlobal);

  test('selects its unit once, and stays stored', () => {
    storeRecord('PUSH_NOTIFICATION', message);
    Global.INAPP_NOTIFICATION = true;
    expect(checkNotification(projects)?.unit.id).toBe(21);
    expect(Global.INAPP_NOTIFICATION).toBe(false);
    expect(checkNotification(projects)).toBeUndefined();
    expect(readRecord('PUSH_NOTIFICATION')).toMatchObject(message);
  });

  test.each<[string, PushPayload, ProjectEntry[]]>([
    ['of another kind', { ...message, type: 'intercom' }, projects],
    ['without a unit', { ...message, plan_id: '' }, projects],
    ['for a unit that is not on the list', { ...message, plan_id: '10' }, projects],
    ['to a user with a single project', message, projects.slice(1)],
  ])('%s selects nothing', (_case, payload, list) => {
    storeRecord('PUSH_NOTIFICATION', payload);
    expect(checkNotification(list)).toBeUndefined();
  });
});
