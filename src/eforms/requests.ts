import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import { callServer, type CallingScreen, type Outcome, type ServerCall } from '@/core/server/call';
import type { Policy } from '@/core/server/policies';
import type { EformSubmissionRecord } from './records';

const common = { tokenExpired: 'session', userNotFound: 'message', versions: 'never' } satisfies Partial<Policy>;

/** Lists and forms: a failure is no alert, the page says that nothing came. */
export const loading = {
  os: false,
  information: false,
  rules: { ...common, refusal: 'silent', network: 'log' },
} satisfies Partial<ServerCall>;

/** What the resident sends and waits for: every failure is said. */
export const sendingForm = {
  os: false,
  information: false,
  rules: { ...common, empty: 'refusal' },
  overlay: 'show',
} satisfies Partial<ServerCall>;

/** One page of what was handed in for a unit; the first is 1. */
export const requestSubmitionList = (
  screen: CallingScreen,
  unit: Id,
  page: number,
  how: Partial<ServerCall> = loading,
): Promise<Outcome<EformSubmissionRecord[]>> =>
  callServer<EformSubmissionRecord[]>({
    lists: 'Data',
    path: Global.EFORM_SUBMITIONLISTV2,
    fields: { project_id: Global.PROJECT_ID, drawing_plan_id: unit, page_number: page },
    ...how,
    screen,
  });
