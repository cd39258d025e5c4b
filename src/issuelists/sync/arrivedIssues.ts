import { Global } from '@/core/Global';
import { asList, sameId, type Id, type IssueRecord } from '@/core/records';
import { callServer } from '@/core/server/call';
import type { QueuedRow } from '@/core/storage/queue';
import { endIfHopeless, requestPolicy } from './run';

/**
 * The server may have a new issue although its answer never came: then it stands in the unit's list. Its
 * pin is where a finger was, to a fraction of a pixel, which no other issue shares. Whatever is not
 * found goes out again: twice is better than never.
 */
export class ArrivedIssues {
  /** What the server said of a unit when the run first asked. */
  private readonly lists = new Map<Id, IssueRecord[]>();

  /** The server's id of a queued issue that it has. */
  async find({ data }: QueuedRow): Promise<Id | undefined> {
    const near = (a: Id | undefined, b: Id) => Math.abs(Number(a) - Number(b)) <= 0.5;
    const words = (text?: string) => (text ?? '').trim();
    // An issue of a common area stands in the list of the chosen unit.
    for (const unit of [data.plan_id, Global.UNIT_ID]) {
      const found = (await this.issuesOf(unit)).find(
        ({ issue_id, pos_x, pos_y, remarks }) =>
          sameId(issue_id, data.issue_setting_id) &&
          near(pos_x, data.position_x) &&
          near(pos_y, data.position_y) &&
          words(remarks) === words(data.comment),
      );
      if (found) return found.issue_reference_id || found.id;
    }
    return undefined;
  }

  private async issuesOf(unit: Id): Promise<IssueRecord[]> {
    const known = this.lists.get(unit);
    if (known || !unit) return known ?? [];
    const fields = { drawing_plan_id: unit };
    const outcome = await callServer<IssueRecord[]>({ path: Global.GET_ISSUES, fields, policy: requestPolicy });
    endIfHopeless(outcome);
    const issues = asList(outcome.ok ? outcome.data : []);
    if (outcome.ok) this.lists.set(unit, issues);
    return issues;
  }
}
