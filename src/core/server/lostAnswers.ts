import { Global } from '../Global';
import { sameId, type Id, type IssueRecord, type QueuedIssueData } from '../records';

/** What tells an issue that was sent from all others. */
export type LodgedIssue = Pick<QueuedIssueData, 'plan_id' | 'issue_setting_id' | 'position_x' | 'position_y' | 'comment'>;

/**
 * The server may have an issue although its answer never came: then it stands in the unit's list, and its
 * id is given. Its pin is where a finger was, to a fraction of a pixel, which no other issue shares. An
 * issue of a common area stands in the list of the chosen unit. When in doubt it has to go out again:
 * twice is better than never.
 */
export async function findArrived(
  sent: LodgedIssue,
  issuesOf: (unit: Id) => Promise<IssueRecord[]>,
  isIt: (issue: IssueRecord) => boolean = () => true,
): Promise<Id | undefined> {
  const near = (a: Id | undefined, b: Id) => Math.abs(Number(a) - Number(b)) <= 0.5;
  const words = (text?: string) => (text ?? '').trim();
  for (const unit of new Set([sent.plan_id, Global.UNIT_ID].map(String).filter(Boolean))) {
    const found = (await issuesOf(unit)).find(
      (issue) =>
        sameId(issue.issue_id, sent.issue_setting_id) &&
        near(issue.pos_x, sent.position_x) &&
        near(issue.pos_y, sent.position_y) &&
        words(issue.remarks) === words(sent.comment) &&
        isIt(issue),
    );
    if (found) return found.issue_reference_id || found.id;
  }
  return undefined;
}
