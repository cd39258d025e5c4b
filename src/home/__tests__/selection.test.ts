import { Global, resetGlobal } from '@/core/Global';
import type { ProjectEntry, PushPayload, UnitEntry } from '@/core/records';
import { readRecord, storeRecord } from '@/core/storage/store';
import { checkNotification } from '../push';
import { unitFacts } from '../selection';

const project: ProjectEntry = { id: 7, project_name: 'Cendana', logo: 'logo.png' };
const noon = Date.parse('2024-06-15T12:00:00Z');

/** A unit whose defect-liability period runs until the end of the year. */
const liable: UnitEntry = {
  id: 1,
  dlp_status: 1,
  dlp_start_date: '2024-01-01',
  dlp_expiry_date: '2024-12-31',
  dlp_extend_date: '',
  dlp_post_end_date: '',
  owner_add_issue_dlp: 0,
  owner_add_issue_post_dlp: 0,
};
const over: UnitEntry = { ...liable, dlp_expiry_date: '2024-06-14' };

const choose = (unit: Partial<UnitEntry>) => unitFacts(project, { id: 1, ...unit }, noon);

test.each<[string, Partial<UnitEntry>, boolean]>([
  ['runs', liable, true],
  ['is switched off', { ...liable, dlp_status: '0' }, false],
  ['begins tomorrow', { ...liable, dlp_start_date: '2024-06-16' }, false],
  ['ends today, at midnight UTC', { ...liable, dlp_expiry_date: '2024-06-15' }, false],
  ['is over', over, false],
  ['was extended, but not for this owner', { ...over, dlp_extend_date: '2024-07-15' }, false],
  ['was extended for this owner', { ...over, dlp_extend_date: '2024-07-15', owner_add_issue_dlp: '1' }, true],
  ['has a period after it', { ...over, dlp_post_end_date: '2024-07-15 10:00:00', owner_add_issue_post_dlp: 1 }, true],
  ['has no readable dates', { ...liable, dlp_expiry_date: 'soon' }, false],
  ['lacks a date', { ...liable, dlp_extend_date: undefined }, false],
])('issues can be added while the defect-liability period allows it: it %s', (_case, unit, allowed) => {
  expect(choose(unit).global.BLN_DLP).toBe(allowed);
});

test.each<[Partial<UnitEntry>, string, boolean, boolean]>([
  [{ clearance_letter: 1, handover_status: 'handed over' }, 'handed over', true, false],
  [{ clearance_letter: '1', handover_status: 'ready' }, 'not handed over', true, true],
  [{ clearance_letter: '1' }, 'not handed over', true, true],
  [{ clearance_letter: '0', handover_status: 'not handed over' }, 'not handed over', false, false],
  [{ clearance_letter: 2 }, '', false, false],
])('clearance letter and handover decide on the gated tiles: %p', (unit, HANDED_OVER, letter, gated) => {
  const { global, state } = choose(unit);
  expect(global).toMatchObject({ HANDED_OVER, CLEARANCE_LETTER: letter });
  expect(state).toMatchObject({ bln_Clearance_Letter: letter, blnAddIssue: gated, blnBillings: gated });
});

test('a unit without a name is shown by its place, and only pending extension requests count', () => {
  const pending = { id: 3, status: 'Pending' };
  const { global, state } = choose({
    block: 'A',
    level: '3',
    unit: '05',
    pending_EOT_forms: [{ id: 2, status: 'Accepted' }, pending],
  });
  expect(global.UNIT_NAME).toBe('');
  expect(state).toMatchObject({ strPropertyUnitName: 'A-3-05', blnReminderEotForm: true, arrayEOTForm: [pending] });
  expect(choose({ block: 'A' }).state.strPropertyUnitName).toBe('A-');
});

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
