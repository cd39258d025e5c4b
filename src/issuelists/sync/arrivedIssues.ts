import { Global } from '@/core/Global';
import { asList, type Id, type IssueRecord } from '@/core/records';
import { callServer } from '@/core/server/call';
import { findArrived } from '@/core/server/lostAnswers';
import type { QueuedRow } from '@/core/storage/queue';
import { endIfHopeless, requestPolicy } from './run';

/** Finds the queued issues that the server has although its answer never came. */
export class ArrivedIssues {
  /** What the server said of a unit when the run first asked. */
  private readonly lists = new Map<Id, IssueRecord[]>();

  /** The server's id of a queued issue that it has. */
  find({ data }: QueuedRow): Promise<Id | undefined> {
    return findArrived(data, (unit) => this.issuesOf(unit));
  }

  private async issuesOf(unit: Id): Promise<IssueRecord[]> {
    const known = this.lists.get(unit);
    if (known) return known;
    const fields = { drawing_plan_id: unit };
    const outcome = await callServer<IssueRecord[]>({ path: Global.GET_ISSUES, fields, policy: requestPolicy });
    endIfHopeless(outcome);
    const issues = asList(outcome.ok ? outcome.data : []);
    if (outcome.ok) this.lists.set(unit, issues);
    return issues;
  }
}
