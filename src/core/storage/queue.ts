import type { Database } from '@/platform/database';
import { Global } from '../Global';
import { getCreatedDate, getDateTimeForSyncData } from '../helpers/dates';
import { sameId, type Id, type OfflineQueueRow, type QueuedImageChange, type QueuedIssueData } from '../records';
import { database, selectTable, write, type WriteResult } from './database';

/**
 * The offline queue: what the user lodged or edited without a connection, one row for each action,
 * until the server has it. A row leaves the queue only when the server took it or the user removed it.
 */

/** A row that waits for the server, with its texts read. */
export interface QueuedRow extends Omit<OfflineQueueRow, 'data' | 'image'> {
  data: QueuedIssueData;
  /** The photos of a new issue; of an edit, all that the issue has after it. */
  photos: string[];
  /** How an edit changes the photos. */
  change?: QueuedImageChange;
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

/** Users may change their e-mail address while something waits; their id stays. Having none in common makes nobody the same. */
function isMine({ email, data }: QueuedRow): boolean {
  const creator = data.created_by?.id as Id | undefined;
  if (creator && sameId(creator, Global.USER_ID)) return true;
  return email === Global.SIDEMENU_EMAIL && (!!email || !creator);
}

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
export const issueOf = (row: QueuedRow): Id => row.issue_id || (row.reference ?? '');

/** The paths of a new issue's photos, or one record of what an edit changes. */
export type Images = (string | QueuedImageChange)[];

export const photosOf = (images: Images): string[] =>
  images.flatMap((one) => (typeof one === 'string' ? one : (one.image_full ?? [])));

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

function missing(fields: unknown[], has_images: boolean, images: Images | undefined): WriteResult | undefined {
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

/**
 * Queues a new issue under its `ref_code` (see `newQueueReference`). When it went out before without an
 * answer, the upload first looks whether the server has it.
 */
export async function addIssue_Offline(
  data: QueuedIssueData,
  has_images: boolean,
  images?: string[],
  unanswered = false,
): Promise<WriteResult> {
  const refusal = missing([data, has_images], has_images, images);
  if (refusal) return refusal;
  const reference = data.ref_code || (await newQueueReference());
  return write((db) =>
    insert(db, {
      action: 'Add_Issue',
      reference,
      image: has_images ? JSON.stringify(images) : null,
      data: JSON.stringify({ ...data, ref_code: reference }),
      unanswered: Number(unanswered),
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
): Promise<WriteResult> {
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
export function markUnanswered(row: QueuedRow): Promise<WriteResult> {
  return write((db) => db.run('UPDATE offline SET unanswered = 1 WHERE id = ?', [row.id]));
}

/**
 * The server took the row. With the id of a new issue, the row and those linked to it go by that id
 * from now on. Other rows of the issue stay as they are.
 */
export function updateServerID(row: QueuedRow, issue_id?: Id): Promise<WriteResult> {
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
export function updateServerID_Fail(row: QueuedRow): Promise<WriteResult> {
  return write((db) => db.run('UPDATE offline SET server_id = 2, unanswered = 0 WHERE id = ?', [row.id]));
}

/** Takes away what the user queued for an issue, which goes by the server's id or by its queue reference. */
export async function RemoveOfflineIssues(key: Id): Promise<WriteResult> {
  if (!key) return 'FAIL:-:Field are required';
  return write(async (db) => {
    for (const row of await pendingRows())
      if (sameId(issueOf(row), key)) await db.run('DELETE FROM offline WHERE id = ?', [row.id]);
  });
}
