import { Global } from '@/core/Global';
import { asList, type IssueRecord } from '@/core/records';
import { callServer, type Outcome, type ServerCall } from '@/core/server/call';
import { getDeviceInfo, picturePart } from '@/core/server/request';
import type { IssuesOf, IssueToSend } from './lostAnswers';

/** What the outbox says to the server, and what it asks. */

/** The photos are given as they lie now. The queue calls an edit's photos otherwise than the form, and wants short replies. */
export function requestFor({ action, issue_id, data, change }: IssueToSend, paths: string[], isQueued: boolean): ServerCall {
  const photos = (name: string) => paths.map((uri) => picturePart(uri, name));
  const brief = isQueued && { full_response: 'false' };
  if (action === 'Add_Info') {
    const image = paths.length ? photos('AddInfo.jpg') : undefined;
    const fields = { issue_id: String(issue_id), remarks: data.remarks ?? '', ...brief, image };
    return { path: Global.ADDINFO, form: image ? 'multipart' : 'json', fields };
  }
  const isEdit = action === 'Edit_Issue';
  const path = isEdit ? Global.UPDATEISSUE : Global.ADDISSUE;
  const { plan_id, location_id, issue_setting_id, position_x, position_y, comment, os } = data;
  const fields = {
    plan_id,
    location_id,
    ...(isEdit && { issue_id: String(issue_id) }),
    issue_setting_id,
    position_x,
    position_y,
    comment,
    os,
    ...brief,
  };
  if (isEdit && !change) return { path, fields };
  return {
    path,
    form: 'multipart',
    os: false,
    information: false,
    fields: {
      ...fields,
      ...(isQueued && !isEdit && { information: getDeviceInfo() }),
      remove: change?.image_remove,
      [isQueued && isEdit ? 'new' : 'image']: photos('issue.jpg'),
    },
  };
}

/** Asks for the issues of each unit once. */
export function askForIssues(call: Partial<ServerCall>, judge?: (outcome: Outcome<IssueRecord[]>) => void): IssuesOf {
  const lists = new Map<string, IssueRecord[] | undefined>();
  let failed = false;
  return async (unit) => {
    const key = String(unit);
    // Whoever waits on a screen is told of one failure, and kept no longer.
    if (lists.has(key) || (failed && call.screen)) return lists.get(key);
    const outcome = await callServer<IssueRecord[]>({
      path: Global.GET_ISSUES,
      lists: 'Data',
      fields: { drawing_plan_id: unit },
      ...call,
    });
    judge?.(outcome);
    lists.set(key, issuesIn(outcome));
    failed ||= !lists.get(key);
    return lists.get(key);
  };
}

/** What a request for a unit's issues tells of them. Servers refuse a list that is empty, or leave it out. */
function issuesIn(outcome: Outcome<IssueRecord[]>): IssueRecord[] | undefined {
  if (outcome.ok) return asList(outcome.data);
  return outcome.why === 'refused' ? [] : undefined;
}
