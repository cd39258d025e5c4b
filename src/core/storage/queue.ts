import type { Database, SqlValue } from '@/platform/database';
import { openDatabase } from '@/platform/expoDatabase';
import { getCreatedDate, getDateTimeForSyncData } from '../helpers/dates';
import { Global } from '../Global';
import { onFirstUse } from '../helpers/onFirstUse';
import {
  sameId,
  type CommonAreaPlans,
  type Id,
  type IssueRecord,
  type OfflineQueueRow,
  type QueuedImageChange,
  type QueuedIssueData,
} from '../records';
import { readRecord } from './store';

/**
 * The offline queue: what the user lodged or edited without a connection, one row for each action,
 * until the server has it. A row leaves the queue only when the server took it or the user removed it.
 * The same database keeps the settings trees of locations.
 */

/** "OK", or "FAIL:-:" and a reason that can be shown. */
export type QueueResult = 'OK' | `FAIL:-:${string}`;

/** A row that waits for the server, with its texts read. */
export interface QueuedRow extends Omit<OfflineQueueRow, 'data' | 'image'> {
  data: QueuedIssueData;
  /** The photos of a new issue; of an edit, all that the issue has after it. */
  photos: string[];
  /** How an edit changes the photos. */
  change?: QueuedImageChange;
}

// --- The database ---

const tables = {
  offline: Global.CREATE_TABLE_OFFLINE,
  general_settings: Global.CREATE_TABLE_GENERAL_SETTINGS,
};

const database = onFirstUse(async () => {
  const db = await openDatabase('ALV.db');
  for (const [table, statement] of Object.entries(tables)) {
    await db.exec(statement);
    await addNewColumns(db, table, statement);
  }
  return db;
});

/**
 * A table outlives updates of the app. Columns that its statement has gained since the table was made
 * are added to it, and its rows stay. So a new column needs a default value or none, never NOT NULL.
 */
async function addNewColumns(db: Database, table: string, statement: string): Promise<void> {
  const present = await db.all<{ name: string }>(`PRAGMA table_info(${table})`);
  for (const [definition, name] of statement.matchAll(/^ +`(\w+)` [^,\n]+/gm))
    if (!present.some((column) => column.name === name)) await db.exec(`ALTER TABLE ${table} ADD COLUMN ${definition}`);
}

/** Opens the database at the start of the app, which goes on without it. */
export async function OpenDatabase(): Promise<void> {
  try {
    await database();
  } catch (error) {
    console.error('The database could not be opened', error);
  }
}

const reason = (error: unknown) => JSON.stringify(error instanceof Error ? error.message : String(error));

/** Runs a writing operation and puts its outcome into words. */
async function write(work: (db: Database) => Promise<unknown>): Promise<QueueResult> {
  const db = await database().catch(() => undefined);
  if (!db) return 'FAIL:-:Databse Error';
  try {
    await work(db);
    return 'OK';
  } catch (error) {
    return `FAIL:-:${reason(error)}`;
  }
}

/** The rows of a read query; "ERROR:-:" and the error when it fails; none without a database. */
export async function selectTable<T extends object>(query: string, values: SqlValue[] = []): Promise<T[] | `ERROR:-:${string}`> {
  const db = await database().catch(() => undefined);
  if (!db || !query) return [];
  try {
    return await db.all<T>(query, values);
  } catch (error) {
    return `ERROR:-:${reason(error)}`;
  }
}

// --- Reading the queue ---

/**
 * The signed-in user's rows that still wait for the server, refused ones included, of all projects and
 * in the order in which they were queued. Fails when the queue can't be read.
 */
export async function pendingRows(): Promise<QueuedRow[]> {
  const db = await database();
  const rows = await db.all<OfflineQueueRow>('SELECT * FROM offline WHERE server_id <> 1 ORDER BY id');
  return rows.map(parseRow).filter((row): row is QueuedRow => !!row && isMine(row));
}

/** Users may change their e-mail address while something waits; their id stays. */
const isMine = (row: QueuedRow) =>
  row.email === Global.SIDEMENU_EMAIL || (!!Global.USER_ID && sameId(row.data.created_by?.id as Id | undefined, Global.USER_ID));

function parseRow({ data, image, ...row }: OfflineQueueRow): QueuedRow | undefined {
  try {
    const images = JSON.parse(image ?? '[]') as Images;
    const change = images.find((one) => typeof one === 'object');
    return { ...row, data: JSON.parse(data) as QueuedIssueData, photos: photosOf(images), change };
  } catch {
    return undefined;
  }
}

/** The issue of a row, as lists name it: by the server's id or, before it has one, by its queue reference. */
const issueOf = (row: QueuedRow): Id => row.issue_id || (row.reference ?? '');

/** The paths of a new issue's photos, or one record of what an edit changes. */
type Images = (string | QueuedImageChange)[];

const photosOf = (images: Images): string[] => images.flatMap((one) => (typeof one === 'string' ? one : (one.image_full ?? [])));

// --- Queueing ---

const handedOut = new Set<string>();

/**
 * The reference under which a new issue is queued: the project and the time. Where the stamp of this
 * second is taken (the twelve-hour clock repeats it in the afternoon), the next free one serves.
 */
export async function newQueueReference(): Promise<string> {
  const rows = await selectTable<{ reference: string }>("SELECT reference FROM offline WHERE action = 'Add_Issue'");
  const taken = new Set(typeof rows === 'string' ? [] : rows.map((row) => row.reference));
  const time = new Date();
  for (;;) {
    const reference = `${Global.PROJECT_ID}_${getDateTimeForSyncData(time)}`;
    if (!taken.has(reference) && !handedOut.has(reference)) {
      handedOut.add(reference);
      return reference;
    }
    time.setSeconds(time.getSeconds() + 1);
  }
}

function missing(fields: unknown[], has_images: boolean, images: Images | undefined): QueueResult | undefined {
  if (fields.some((field) => field == null)) return 'FAIL:-:Field are required';
  return has_images && !images?.length ? 'FAIL:-:Image are required' : undefined;
}

function insert(db: Database, row: Partial<OfflineQueueRow>) {
  const columns = Object.entries({
    project_id: Global.PROJECT_ID,
    email: Global.SIDEMENU_EMAIL,
    createddate: getCreatedDate(),
    ...row,
  });
  const names = columns.map(([name]) => name).join(', ');
  const marks = columns.map(() => '?').join(', ');
  return db.run(
    `INSERT INTO offline (${names}) VALUES (${marks})`,
    columns.map(([, value]) => value),
  );
}

/** Queues a new issue under its `ref_code` (see `newQueueReference`). */
export async function addIssue_Offline(data: QueuedIssueData, has_images: boolean, images?: string[]): Promise<QueueResult> {
  const refusal = missing([data, has_images], has_images, images);
  if (refusal) return refusal;
  const reference = data.ref_code || (await newQueueReference());
  return write((db) =>
    insert(db, {
      action: 'Add_Issue',
      reference,
      image: has_images ? JSON.stringify(images) : null,
      data: JSON.stringify({ ...data, ref_code: reference }),
    }),
  );
}

/** What an edit of an issue that is itself still queued may change in its row. */
const editable = [
  'on_behalf_owner',
  'location_id',
  'location_display',
  'issue_setting_id',
  'issue_id',
  'issue_display',
  'contractor_id',
  'contractor_display',
  'category_id',
  'category_display',
  'priority_id',
  'priority_display',
  'type_id',
  'type_display',
  'due_by',
  'comment',
];

/** Queues an edit. The id is the server's, or the queue reference of an issue that is still queued itself. */
export async function editIssue_Offline(
  edit_reference: string,
  issue_id: Id,
  data: QueuedIssueData,
  has_images: boolean,
  images?: Images,
): Promise<QueueResult> {
  const refusal = missing([edit_reference, issue_id, data, has_images], has_images, images);
  if (refusal) return refusal;
  return write(async (db) => {
    const [added] = await db.all<OfflineQueueRow>("SELECT * FROM offline WHERE action = 'Add_Issue' AND reference = ?", [
      String(issue_id),
    ]);
    if (added && added.server_id !== 1) {
      const changes = Object.fromEntries(editable.map((member) => [member, data[member]]));
      const image = has_images ? JSON.stringify(photosOf(images ?? [])) : added.image;
      await updateRow(db, added.id, { ...(JSON.parse(added.data) as QueuedIssueData), ...changes }, image);
      return;
    }
    await insert(db, {
      action: 'Edit_Issue',
      reference: edit_reference,
      // An issue that was uploaded since its form was opened goes by the server's id now.
      issue_id: added?.issue_id || issue_id,
      image: has_images ? JSON.stringify(images) : null,
      data: JSON.stringify(data),
    });
  });
}

function updateRow(db: Database, id: number, data: QueuedIssueData, image: string | null) {
  return db.run('UPDATE offline SET createddate = ?, data = ?, image = ?, unanswered = 0 WHERE id = ?', [
    getCreatedDate(),
    JSON.stringify(data),
    image,
    id,
  ]);
}

// --- What became of a row ---

/** The row goes out now. Until an answer is noted, nobody knows whether the server has it. */
export function markUnanswered(row: QueuedRow): Promise<QueueResult> {
  return write((db) => db.run('UPDATE offline SET unanswered = 1 WHERE id = ?', [row.id]));
}

/**
 * The server took the row. With the id of a new issue, the row and those linked to it go by that id
 * from now on. Other rows of the issue stay as they are.
 */
export function updateServerID(row: QueuedRow, issue_id?: Id): Promise<QueueResult> {
  const linked = row.action === 'Add_Issue' ? row.reference : null;
  return write((db) =>
    db.run(
      `UPDATE offline SET issue_id = COALESCE(?, issue_id), server_id = CASE id WHEN ? THEN 1 ELSE server_id END
        WHERE id = ? OR link_reference = ?`,
      [issue_id ?? null, row.id, row.id, linked],
    ),
  );
}

/** The server refused the row. It stays in the lists and goes out again with the next upload. */
export function updateServerID_Fail(row: QueuedRow): Promise<QueueResult> {
  return write((db) => db.run('UPDATE offline SET server_id = 2, unanswered = 0 WHERE id = ?', [row.id]));
}

/** Takes away what the user queued for an issue, which goes by the server's id or by its queue reference. */
export async function RemoveOfflineIssues(key: Id): Promise<QueueResult> {
  if (!key) return 'FAIL:-:Field are required';
  return write(async (db) => {
    for (const row of await pendingRows())
      if (sameId(issueOf(row), key)) await db.run('DELETE FROM offline WHERE id = ?', [row.id]);
  });
}

// --- Queued issues in lists ---

const offlineStatus = 'New *Offline';

/**
 * Lays what waits for the server over a unit's issues: new ones follow the list, edits change their
 * issue. The list itself is changed, its records are not: a copy of the list stays as it was.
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
    if (!sameId(row.project_id, Global.PROJECT_ID)) continue;
    if (row.action === 'Add_Issue' && plans(row.data.plan_id)) issues.push(newIssue(row));
    const place = places.get(String(issueOf(row))) ?? issues.length;
    const issue = issues[place];
    if (row.action === 'Edit_Issue' && issue) issues[place] = editedIssue(issue, row);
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

function newIssue(row: QueuedRow): IssueRecord {
  const { data, photos } = row;
  const reference = row.reference ?? '';
  return {
    ...described(row),
    id: reference,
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
    status_external: data.issue_status,
    status_internal: data.issue_status,
    status_in_color: Global.COLOR_OFFLINE,
    created_at: data.created_at,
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

// --- Settings trees of locations ---

/** Keeps the settings tree of a location, one for each. */
export function saveLocationSettings(project_id: Id, unit_id: Id, location_id: Id, data: string): Promise<QueueResult> {
  const location = Number(location_id);
  return write(async (db) => {
    const { changes } = await db.run(
      `INSERT INTO general_settings (project_id, unit_id, location_id, data)
        SELECT ?, ?, ?, ? WHERE NOT EXISTS (SELECT 1 FROM general_settings WHERE location_id = ?)`,
      [Number(project_id), Number(unit_id), location, data, location],
    );
    if (!changes) await db.run('UPDATE general_settings SET data = ? WHERE location_id = ?', [data, location]);
  });
}

export async function getLocationSettings(location_id: Id): Promise<{ data: string }[] | 'NODATA' | `FAIL:-:${string}`> {
  let rows: { data: string }[] = [];
  const result = await write(async (db) => {
    rows = await db.all('SELECT * FROM general_settings WHERE location_id = ?', [Number(location_id)]);
  });
  if (result !== 'OK') return result;
  return rows.length ? rows : 'NODATA';
}

/** A logout empties the settings trees. The queue outlives it. */
export async function deleteLogoutData(): Promise<void> {
  const result = await write((db) => db.run('DELETE FROM general_settings'));
  if (result !== 'OK') console.warn('The stored location settings were not deleted', result);
}
