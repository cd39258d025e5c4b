import type { ProjectEntry, UnitEntry } from '@/core/records';
import { unitFacts } from '@/core/unit/chosen';
import { shownOf } from '../unitSelection';

const project: ProjectEntry = { id: 7, project_name: 'Cendana', logo: 'logo.png' };

const choose = (unit: Partial<UnitEntry>) => ({
  global: unitFacts(project, { id: 1, ...unit }),
  state: shownOf({ id: 1, ...unit }),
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
  expect(global.UNIT_NAME).toBe('A-3-05');
  expect(state).toMatchObject({ strPropertyUnitName: 'A-3-05', blnReminderEotForm: true, arrayEOTForm: [pending] });
  expect(choose({ block: 'A' }).state.strPropertyUnitName).toBe('A-');
});
