import { Global } from '@/core/Global';
import { dayText } from '@/core/helpers/dates';
import { asList, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { readPlain, removeData } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';
import { policies } from '@/core/server/policies';
import { fetchProjectList } from '@/core/unit/projects';
import type { AsReceived, VisitorEntry } from './records';
import { sendingVisitor } from './VisitorFields';

/** The road that both registrations share. */

/** The unit for which a visit is registered. */
export interface UnitParams {
  refreshing: boolean;
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

interface Visit extends Partial<UnitParams> {
  remarks: string;
  day: Date;
  visitors: AsReceived<VisitorEntry>[];
  expected_arrival_time?: string;
}

const drafts = (unit: Id) => `ADD_NEW_VISITOR${unit}`;

/** Visitors that an earlier version of the app has left for the unit's next visit. */
export const storedVisitors = (unit: Id): VisitorEntry[] => asList(readPlain<VisitorEntry[]>(drafts(unit)));

/** Asks, sends the visit and returns to the lists. After a failure the form stays as it is. */
export async function registerVisit(screen: Screen, visit: Visit): Promise<void> {
  if (!(await screen.askYesNo({ message: 'Are you sure to register the visitor?' }))) return;
  const { unit_id = '', project_id = '', remarks, day, visitors, expected_arrival_time } = visit;
  const fields = {
    client_id: Global.CLIENT_ID,
    project_id,
    drawing_plan_id: unit_id,
    remarks,
    expected_arrival_date: dayText(day),
    expected_arrival_time,
    visitors,
  };
  const send = () => screen.call({ ...sendingVisitor, path: Global.ADD_NEW_VISITOR, fields });
  if (!(await screen.sendEntry({ entry: fields, send }))) return;
  removeData(drafts(unit_id));
  await screen.tell('Success', 'You have successfully submitted your visitor registration.', getLanguage('OK'));
  screen.open('VisitorManagementScreen', { refreshing: true });
}

/** Keeps the user's projects fresh while a visit is entered. It goes out whatever the phone thinks of its connection. */
export const refreshProjects = (screen: Screen) =>
  fetchProjectList({ screen, policy: policies.sessionData, rules: { offline: 'send' } });
