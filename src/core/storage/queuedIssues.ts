import { Global } from '../Global';
import { sameId, type CommonAreaPlans, type Id, type IssueRecord } from '../records';
import { issueOf, pendingRows, type QueuedRow } from './queue';
import { readRecord } from './store';

const offlineStatus = 'New *Offline';

/**
 * Lays what waits for the server over a unit's issues: new ones follow the list, edits change their
 * issue. An edit whose issue the list lacks, because the server has deleted it, follows as an issue of
 * its own: nothing else would show it, and nobody could remove it. The list itself is changed, its
 * records are not: a copy of the list stays as it was.
 */
export async function checkOfflineData(issues: IssueRecord[], unit_id: Id): Promise<IssueRecord[]> {
  const rows = await pendingRows().catch(() => []);
  const plans = plansOfUnit(unit_id);
  const places = new Map<string, number>();
  issues.forEach((issue, place) => {
    const id = String(issue.issue_reference_id || issue.id);
    if (!places.has(id)) places.set(id, place);
  });
  for (const row of rows) {
    if (row.action === 'Add_Info' || !sameId(row.project_id, Global.PROJECT_ID)) continue;
    const id = String(issueOf(row));
    const place = places.get(id) ?? issues.length;
    const issue = issues[place];
    if (issue && row.action === 'Edit_Issue') issues[place] = editedIssue(issue, row);
    else if (plans(row.data.plan_id)) {
      places.set(id, place);
      issues.push(queuedIssue(row));
    }
  }
  return issues;
}

/** A unit's lists show its own plan and the common areas of its project, which belong to no unit. */
function plansOfUnit(unit_id: Id): (plan: Id | undefined) => boolean {
  let common: Set<string> | undefined;
  return (plan) => {
    if (sameId(plan, unit_id)) return true;
    if (!common) {
      const areas = readRecord<CommonAreaPlans>(`COMMONAREA_${Global.PROJECT_ID}`);
      const all = [...(areas?.common_area_with_drill ?? []), ...(areas?.common_area_without_drill ?? [])];
      common = new Set(all.map((area) => String(area.id)));
    }
    return common.has(String(plan));
  };
}

const photoRecords = (photos: string[]) => photos.map((photo) => ({ image: photo, thumb_image: photo }));

/** The members that both kinds of rows take from what the form held. */
const described = ({ data }: QueuedRow) => ({
  category: data.category_display,
  category_id: data.category_id,
  type: data.type_display,
  type_id: data.type_id,
  issue: data.issue_display,
  issue_id: data.issue_id,
  remarks: data.comment,
  offline_status: offlineStatus,
  status_ex_color: Global.COLOR_OFFLINE,
});

function queuedIssue(row: QueuedRow): IssueRecord {
  const { data, photos } = row;
  const id = issueOf(row);
  const reference = row.reference || String(id);
  // Only lodged issues can be edited.
  const status = data.issue_status ?? 'Lodged';
  return {
    ...described(row),
    id,
    temp_reference: reference,
    reference: `${reference} (Offline)`,
    image: photos,
    thumb_image: photos,
    first: photoRecords(photos),
    last: [],
    join_id: '',
    status_id: '',
    pos_x: data.position_x,
    pos_y: data.position_y,
    status_external: status,
    status_internal: status,
    status_in_color: Global.COLOR_OFFLINE,
    created_at: data.created_at ?? row.createddate ?? '',
    location_name: data.location_name ?? '',
    creted_by: data.created_by,
    plan_image: data.plan_image ?? '',
    plan_image_thumb: data.plan_image ?? '',
  };
}

function editedIssue(issue: IssueRecord, row: QueuedRow): IssueRecord {
  const { position_x, position_y, location_name } = row.data;
  return {
    ...issue,
    ...described(row),
    reference: `${issue.reference ?? ''} (Offline)`,
    first: photoRecords(row.photos),
    location_name: location_name || issue.location_name,
    pos_x: position_x === '' ? issue.pos_x : position_x,
    pos_y: position_y === '' ? issue.pos_y : position_y,
    created_at: row.createddate ?? issue.created_at,
  };
}
