import { sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import type { CallingScreen } from '@/core/server/call';
import { fetchData } from '@/core/unit/data';
import { unitOfIssue } from './unitOfIssue';

/**
 * For `sendOnce`: whether what was done to an issue has arrived, by how the server has the issue now. It may
 * have it no more. Nothing when it couldn't be asked, which was said.
 */
export async function changeHasArrived(
  screen: CallingScreen,
  { id, plan_id }: { id?: Id; plan_id?: Id },
  shows: (issue?: IssueRecord) => boolean,
): Promise<boolean | undefined> {
  const rules = { refusal: 'silent' } as const;
  const outcome = await fetchData('issues', unitOfIssue({ id, plan_id }).UNIT_ID, { screen, overlay: 'show', rules });
  // A refused list tells nothing of a single issue: what was sent goes out again.
  if (!outcome.ok) return outcome.why === 'refused' ? false : undefined;
  return shows(outcome.data?.find((issue) => sameId(serverId(issue), id)));
}
