import { Global } from '@/core/Global';
import {
  asList,
  offlineStatus,
  sameId,
  serverId,
  waitsOnPhone,
  type CommonAreaPlans,
  type Id,
  type IssueRecord,
} from '@/core/records';
import { factsOf } from '@/core/unit/chosen';
import { ownProjects } from '@/core/unit/ownUnits';
import { issueOf, pendingRows, type QueuedRow } from './queue';
import { readRecord } from '@/core/storage/store';

/**
 * Lays what waits for the server over a unit's issues: new ones follow the list, edits change their
 * issue. An edit whose issue the list lacks, because the server has deleted it, follows as an issue of
 * its own: nothing else would show it, and nobody could remove it.
 */
export async function checkOfflineData(issues: IssueRecord[], unit_id: Id): Promise<IssueRecord[]> {
  const rows = await pendingRows().catch(() => []);
  const { PROJECT_ID } = factsOf(unit_id, Global.PROJECT_ID);
  let common: Set<string> | undefined;
  // A unit's lists show its own plan and the common areas of its project, which belong to no unit.
  const isShown = (plan: Id) => sameId(plan, unit_id) || (common ??= commonAreas(PROJECT_ID)).has(String(plan));
  return layOver(
    issues,
    rows.filter(({ project_id }) => sameId(project_id, PROJECT_ID)),
    ({ data }) => isShown(data.plan_id),
  );
}

/** An issue as it will be once all that waits for it has gone out, wherever its record comes from. */
export async function withWaiting(issue: IssueRecord): Promise<IssueRecord> {
  if (waitsOnPhone(issue)) return issue;
  const rows = await pendingRows().catch(() => []);
  return rows.filter((row) => row.action !== 'Add_Info' && sameId(issueOf(row), serverId(issue))).reduce(editedIssue, issue);
}

/** What waits for places where the user has no unit any more. The server takes none of it. */
export async function homelessRows(): Promise<QueuedRow[]> {
  const projects = ownProjects();
  if (!projects) return [];
  const places = new Set(projects.flatMap(({ unit }) => asList(unit).map(({ id }) => String(id))));
  const isHomeless = ({ data }: QueuedRow) => !!data.plan_id && !places.has(String(data.plan_id));
  const rows = (await pendingRows().catch(() => [])).filter(isHomeless);
  if (rows.length) for (const { id } of projects) commonAreas(id).forEach((area) => places.add(area));
  return rows.filter(isHomeless);
}

/** What waits for places where the user has no unit any more, as issues: no unit's list shows them, and yet they have to be removed somewhere. */
export async function homelessIssues(): Promise<IssueRecord[]> {
  const issues = layOver([], await homelessRows(), () => true);
  return issues.map((issue) => ({ ...issue, location_name: [issue.plan_name, issue.location_name].filter(Boolean).join(', ') }));
}

function commonAreas(project_id?: Id): Set<string> {
  const areas = readRecord<CommonAreaPlans>(`COMMONAREA_${project_id}`);
  const all = [...asList(areas?.common_area_with_drill), ...asList(areas?.common_area_without_drill)];
  return new Set(all.map((area) => String(area.id)));
}

function layOver(listed: IssueRecord[], rows: QueuedRow[], isShown: (row: QueuedRow) => boolean): IssueRecord[] {
  const issues = [...listed];
  const places = new Map<string, number>();
  issues.forEach((issue, place) => {
    const id = String(serverId(issue));
    if (!places.has(id)) places.set(id, place);
  });
  for (const row of rows) {
    if (row.action === 'Add_Info') continue;
    const id = String(issueOf(row));
    const place = places.get(id) ?? issues.length;
    const issue = issues[place];
    if (issue) issues[place] = editedIssue(issue, row);
    else if (isShown(row)) {
      places.set(id, place);
      issues.push(queuedIssue(row));
    }
  }
  return issues;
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
    plan_name: data.unit_name?.unit_name,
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
