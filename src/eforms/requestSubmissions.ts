import { Global } from '@/core/Global';
import { asList } from '@/core/records';
import { callServer, type CallingScreen, type Outcome, type ServerCall } from '@/core/server/call';
import { policies, type Policy } from '@/core/server/policies';
import type { UnitFacts } from '@/core/unit/chosen';
import type { EformSubmissionRecord } from './records';

const common = { tokenExpired: 'session', userNotFound: 'message', versions: 'never' } satisfies Partial<Policy>;

/** Lists and forms: a failure is no alert, the page says that nothing came. */
export const loading = {
  os: false,
  information: false,
  rules: { ...common, refusal: 'silent', network: 'log' },
} satisfies Partial<ServerCall>;

/** For what nobody has asked for: a failure is no news. */
export const silently = { os: false, information: false, policy: policies.background } satisfies Partial<ServerCall>;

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
  { PROJECT_ID, UNIT_ID }: Pick<UnitFacts, 'PROJECT_ID' | 'UNIT_ID'>,
  page: number,
  how: Partial<ServerCall> = loading,
): Promise<Outcome<EformSubmissionRecord[]>> =>
  callServer<EformSubmissionRecord[]>({
    lists: 'Data',
    path: Global.EFORM_SUBMITIONLISTV2,
    fields: { project_id: PROJECT_ID, drawing_plan_id: UNIT_ID, page_number: page },
    ...how,
    rules: { ...how.rules, refusal: 'empty' },
    screen,
  });

/** All pages of it. Nothing when the server doesn't tell. */
export async function requestAllSubmissions(
  screen: CallingScreen,
  unit: UnitFacts,
  how?: Partial<ServerCall>,
): Promise<EformSubmissionRecord[] | undefined> {
  const all = new Map<string, EformSubmissionRecord>();
  for (let page = 1; ; page++) {
    const outcome = await requestSubmitionList(screen, unit, page, how);
    if (!outcome.ok) return undefined;
    const before = all.size;
    for (const record of asList(outcome.data)) all.set(String(record.id), record);
    // Behind the last page comes nothing, or the last one again.
    if (all.size === before) return [...all.values()];
  }
}
