import { sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { policies } from '@/core/server/policies';
import { fetchData } from '@/core/unit/data';
import { unitOfIssue } from './unitOfIssue';

/**
 * An issue as the server has it now, after it has refused to change it: 'gone' when it isn't there any more, and nothing
 * when nobody can tell.
 */
export async function presentIssue(
  screen: Pick<Screen, 'firstAnswer'>,
  issue: { id?: Id; plan_id?: Id },
): Promise<IssueRecord | 'gone' | undefined> {
  const asked = fetchData('issues', unitOfIssue(issue).UNIT_ID, { policy: policies.background });
  const outcome = await screen.firstAnswer([asked]);
  const issues = outcome?.ok ? outcome.data : undefined;
  const found = issues?.find((each) => sameId(serverId(each), issue.id));
  return issues && (!found || found.status_external === 'VOID' ? 'gone' : found);
}
