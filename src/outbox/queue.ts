import type { Database } from '@/platform/sqlite';
import { Global } from '@/core/Global';
import { getCreatedDate, getDateTimeForSyncData } from '@/core/helpers/dates';
import { sameId, type Id, type UserProfile } from '@/core/records';
import type { Try } from './lostAnswers';
import { inDatabase, selectTable, write, type WriteResult } from '@/core/storage/database';
import { insertRow } from '@/core/storage/insertRow';
import type { OfflineQueueRow, QueueAction } from '@/core/storage/tables';

/**
 * The offline queue: what the user lodged or edited without a connection, one row for each action,
 * until the server has it. A row leaves the queue only when the server took it or the user removed it.
 */

export interface QueuedIssueData {
  plan_id: Id;
  location_id: Id;
  issue_setting_id: Id;
  position_x: Id;
  position_y: Id;
  comment: string;
  os: string;
  action: QueueAction;
  ref_code: string;
  category_display?: string;
  type_display?: string;
  issue_display?: string;
  category_id?: Id;
  type_id?: Id;
  issue_id?: Id;
  location_display?: string;
  location_name?: string;
  created_by?: Partial<Pick<UserProfile, 'id' | 'name' | 'email'>>;
  unit_name?: { plan: string; unit_name: string };
  issue_status?: string;
  status_from?: string;
  created_at?: string;
  plan_image?: string;
  /** Of added information. */
  remarks?: string;
  user?: { name?: string };
}

/** The photo change of a queued edit. */
export interface QueuedImageChange {
  image_remove: Id[];
  image_add: string[];
  image_full: string[];
  /** The ids of the server's photos that stay. */
  image_keep?: Id[];
}

/** A row that waits for the server, with its texts read. */
export interface QueuedRow extends Omit<OfflineQueueRow, 'data' | 'image' | 'unanswered'> {
  data: QueuedIssueData;
  /** The issue as it went out last, while nobody knows whether the server has it. */
  unanswered?: Try;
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
export const pendingRows = (): Promise<QueuedRow[]> => inDatabase(readPending);

async function readPending(db: Database): Promise<QueuedRow[]> {
  const rows = await db.all<OfflineQueueRow>('SELECT * FROM offline WHERE server_id <> 1 ORDER BY id');
  return rows.map(parseRow).filter((row): row is QueuedRow => !!row && isMine(row));
}

/** Users may change their e-mail address while something waits; their id stays. Having none in common makes nobody the same. */
function isMine({ email, data }: QueuedRow): boolean {
  const creator = data.created_by?.id as Id | undefined;
  if (creator && sameId(creator, Global.USER_ID)) return true;
  return email === Global.SIDEMENU_EMAIL && (!!email || !creator);
}

function parseRow({ data, image, unanswered, ...row }: OfflineQueueRow): QueuedRow | undefined {
  try {
    const images = JSON.parse(image ?? '[]') as Images;
    return {
      ...row,
      data: JSON.parse(data) as QueuedIssueData,
      photos: photosOf(images),
      change: images.find((one) => typeof one === 'object'),
      unanswered: unanswered ? (JSON.parse(unanswered) as Try) : undefined,
    };
  } catch {
    return undefined;
  }
}

/** The issue of a row, as lists name it: by the server's id or, before it has one, by its queue reference. */
export const issueOf = (row: QueuedRow): Id => row.issue_id || (row.reference ?? '');

/** The server said no. */
export const wasRefused = ({ server_id }: QueuedRow): boolean => server_id === 2;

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
export async function newQueueReference(project_id = Global.PROJECT_ID): Promise<string> {
  const rows = await selectTable<{ reference: string }>("SELECT reference FROM offline WHERE action = 'Add_Issue'");
  const taken = new Set(typeof rows === 'string' ? [] : rows.map((row) => row.reference));
  const time = new Date();
  for (;;) {
    const reference = `${project_id}_${getDateTimeForSyncData(time)}`;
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

/** Where a queued issue comes from. */
interface Origin {
  /** The project of the issue. Without it the chosen one. */
  project_id?: Id;
  /** Its draft, which ends with the queueing. */
  draft?: string;
  /** The issue as the form sent it without an answer. The upload looks first whether the server has it. */
  unanswered?: Try;
}

const insert = (db: Database, row: Partial<OfflineQueueRow>, { project_id, draft, unanswered }: Origin) =>
  insertRow(db, {
    project_id: project_id ?? Global.PROJECT_ID,
    email: Global.SIDEMENU_EMAIL,
    createddate: getCreatedDate(),
    issue_id: unanswered?.issue_id ?? 0,
    ...row,
    unanswered: unanswered ? JSON.stringify(unanswered) : null,
    draft: draft ?? null,
  });

/** Queues a new issue under its `ref_code` (see `newQueueReference`). */
export async function addIssue_Offline(
  data: QueuedIssueData,
  has_images: boolean,
  images?: string[],
  origin: Origin = {},
): Promise<WriteResult> {
  const refusal = missing([data, has_images], has_images, images);
  if (refusal) return refusal;
  const reference = data.ref_code || (await newQueueReference());
  const row = {
    action: 'Add_Issue',
    reference,
    image: has_images ? JSON.stringify(images) : null,
    data: JSON.stringify({ ...data, ref_code: reference }),
  } as const;
  return write((db) => insert(db, row, origin));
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
  origin: Origin = {},
): Promise<WriteResult> {
  const refusal = missing([edit_reference, issue_id, data, has_images], has_images, images);
  if (refusal) return refusal;
  return write(async (db) => {
    const [added] = await db.all<OfflineQueueRow>("SELECT * FROM offline WHERE action = 'Add_Issue' AND reference = ?", [
      String(issue_id),
    ]);
    if (added && added.server_id !== 1) {
      const entered = new Map<string, unknown>(Object.entries(data));
      const changes = Object.fromEntries(editable.map((member) => [member, entered.get(member)]));
      const image = has_images ? JSON.stringify(photosOf(images ?? [])) : added.image;
      await updateRow(db, added.id, { ...(JSON.parse(added.data) as QueuedIssueData), ...changes }, image);
      return;
    }
    const row = {
      action: 'Edit_Issue',
      reference: edit_reference,
      // An issue that was uploaded since its form was opened goes by the server's id now.
      issue_id: added?.issue_id || issue_id,
      image: has_images ? JSON.stringify(images) : null,
      data: JSON.stringify(data),
    } as const;
    await insert(db, row, origin);
  });
}

function updateRow(db: Database, id: number, data: QueuedIssueData, image: string | null) {
  return db.run('UPDATE offline SET createddate = ?, data = ?, image = ? WHERE id = ?', [
    getCreatedDate(),
    JSON.stringify(data),
    image,
    id,
  ]);
}

/** Whether a draft was queued before the app could drop it. */
export async function isQueued(draft: string): Promise<boolean> {
  const rows = await inDatabase((db) => db.all('SELECT id FROM offline WHERE draft = ?', [draft]));
  return rows.length > 0;
}

// --- What became of a row ---

/**
 * What is known of a row that went out: until an answer is noted, nobody knows whether the server has it. A row may be
 * gone meanwhile: a list has shown that the server has it, or the user has removed it.
 */
export async function noteSent(row: QueuedRow, sent?: Try): Promise<WriteResult | 'GONE'> {
  let changes = 0;
  const written = await write(async (db) => {
    ({ changes } = await db.run(
      `UPDATE offline SET server_id = 0, unanswered = ?, issue_id = COALESCE(?, issue_id) WHERE id = ? AND server_id <> 1`,
      [sent ? JSON.stringify(sent) : null, sent?.issue_id ?? null, row.id],
    ));
  });
  return written === 'OK' && !changes ? 'GONE' : written;
}

/**
 * The server took the row. With the id of a new issue, the row and those linked to it go by that id
 * from now on. Nothing of what the user wrote stays in a row that was taken, unless the server may have it
 * `twice`: then what went out is still needed to tell others from it.
 */
export function updateServerID(row: QueuedRow, issue_id: Id | null = null, twice = false): Promise<WriteResult> {
  return write(async (db) => {
    if (issue_id && row.action === 'Add_Issue')
      await db.run('UPDATE offline SET issue_id = ? WHERE link_reference = ?', [issue_id, row.reference]);
    await db.run(
      `UPDATE offline SET server_id = 1, issue_id = COALESCE(?, issue_id), data = '{}', image = NULL, email = NULL,
        unanswered = CASE ? WHEN 1 THEN unanswered END WHERE id = ?`,
      [issue_id, Number(twice), row.id],
    );
  });
}

/** The server refused the row. It stays in the lists and goes out again with the next upload. */
export function updateServerID_Fail(row: QueuedRow): Promise<WriteResult> {
  return write((db) => db.run('UPDATE offline SET server_id = 2 WHERE id = ? AND server_id <> 1', [row.id]));
}

/** The issue form lodged an issue without the queue. */
export const noteLodged = (issue_id: Id): Promise<WriteResult> =>
  write((db) => insertRow(db, { action: 'Add_Issue', issue_id, server_id: 1, data: '{}' }));

/** What this phone knows of the other new issues that it has sent, whoever lodged them. */
export interface Traces {
  /** The server's ids of those that have become issues. */
  ids: Set<string>;
  /** Those that the server may have besides. */
  unanswered: Try[];
}

export async function readTraces(row?: QueuedRow): Promise<Traces> {
  const rows = await inDatabase((db) =>
    db.all<Pick<OfflineQueueRow, 'issue_id' | 'unanswered'>>(
      "SELECT issue_id, unanswered FROM offline WHERE action = 'Add_Issue' AND id IS NOT ?",
      [row?.id ?? null],
    ),
  );
  return {
    ids: new Set(rows.flatMap(({ issue_id }) => (issue_id ? String(issue_id) : []))),
    unanswered: rows.flatMap(({ unanswered }) => {
      const sent = unanswered ? (JSON.parse(unanswered) as Try) : undefined;
      return sent ? [sent, ...(sent.earlier ?? [])] : [];
    }),
  };
}

/**
 * Takes away what the user queued for an issue, which goes by the server's id or by its queue reference. `removed` gets the
 * rows as they were at that moment: an upload may be under way.
 */
export async function RemoveOfflineIssues(key: Id, removed: QueuedRow[] = []): Promise<WriteResult> {
  if (!key) return 'FAIL:-:Field are required';
  return write(async (db) => {
    for (const row of await readPending(db)) {
      if (!sameId(issueOf(row), key)) continue;
      await db.run('DELETE FROM offline WHERE id = ?', [row.id]);
      removed.push(row);
    }
  });
}
