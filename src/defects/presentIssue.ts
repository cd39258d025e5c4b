import { sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import { policies } from '@/core/server/policies';
import { fetchData, keptData } from '@/core/unit/data';
import { unitOfIssue } from './unitOfIssue';

/** Among the issues of its unit. The dashboard's news know it by its first id only. */
const findIssue = (issues: IssueRecord[] | undefined, issue: Partial<IssueRecord>): IssueRecord | undefined =>
  issues?.find((each) => sameId(serverId(each), serverId(issue)) || (!issue.issue_reference_id && sameId(each.id, issue.id)));

/** An issue as the phone has it in the list of its unit. */
export const keptIssue = (issue: Partial<IssueRecord>, unit: Id): IssueRecord | undefined =>
  findIssue(keptData('issues', unit), issue);

/** An issue as the server has it now: 'gone' when it isn't there any more, and nothing when nobody can tell. */
export async function presentIssue(
  issue: Partial<IssueRecord>,
  unit = unitOfIssue(issue).UNIT_ID,
): Promise<IssueRecord | 'gone' | undefined> {
  const outcome = await fetchData('issues', unit, { policy: policies.background });
  const issues = outcome.ok ? outcome.data : undefined;
  return issues && (findIssue(issues, issue) ?? 'gone');
}
