import { sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import { keepData, keptData } from '@/core/unit/data';
import { unitOfIssue } from './unitOfIssue';

/** What the server has just taken shows in the lists at once: they begin with the issues that the phone keeps. */
export function noteChange({ id, plan_id }: { id?: Id; plan_id?: Id }, change: Partial<IssueRecord>): void {
  const unit = unitOfIssue({ id, plan_id }).UNIT_ID;
  const kept = keptData('issues', unit);
  if (kept)
    keepData(
      'issues',
      unit,
      kept.map((issue) => (sameId(serverId(issue), id) ? { ...issue, ...change } : issue)),
    );
}
