import type { Id, IssueRecord } from '@/core/records';
import { changeKeptIssue } from '@/core/unit/data';
import { unitOfIssue } from './unitOfIssue';

/** What the server has just taken shows in the lists at once: they begin with the issues that the phone keeps. */
export const noteChange = ({ id, plan_id }: { id?: Id; plan_id?: Id }, change: Partial<IssueRecord>): void =>
  changeKeptIssue(unitOfIssue({ id, plan_id }).UNIT_ID, id, (issue) => ({ ...issue, ...change }));
